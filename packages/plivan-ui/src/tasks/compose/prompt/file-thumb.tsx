import type { UploadRole } from '@plivan/contract/records/upload.ts'
import { Popover, PopoverContent, PopoverTrigger } from '../../../kit/layers/popover.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { TilePicture } from '../../../kit/tiles/tile-picture.tsx'
import { cn } from '../../../lib/cn.ts'
import { attachmentIcon } from '../../model/messages/attachments.ts'
import { PRODUCT_PLACE } from '../box/attach-files.ts'
import { RoleField } from '../box/role-field.tsx'
import { COMPOSER_COPY as COPY } from '../composer-copy.ts'
import { type AttachmentDraft, isUnderWay, mediaAddress } from '../drafts/attachment-draft.ts'
import { Thumb } from './thumb.tsx'

interface FileThumbProps {
  draft: AttachmentDraft
  isProduct: boolean
  disabled: boolean
  onRemove: () => void
  onRole: (role: UploadRole | null) => void
  onRoleText: (text: string) => void
}

/** A file of a new chat. When pressed, asks what the file is. */
export function FileThumb({
  draft,
  isProduct,
  disabled,
  onRemove,
  onRole,
  onRoleText,
}: FileThumbProps) {
  const name = draft.label ?? draft.name
  const isAsked = !isProduct && draft.status !== 'error' && draft.role === null
  return (
    <li data-state={draft.status} data-drop={isProduct ? PRODUCT_PLACE : undefined}>
      <Thumb
        title={draft.error ?? name}
        removeLabel={COPY.remove(name)}
        disabled={disabled}
        onRemove={onRemove}
        className={cn(isProduct && 'shadow-ring-select')}
      >
        <Popover>
          <PopoverTrigger
            aria-label={isProduct ? COPY.role.product : COPY.role.label(name)}
            disabled={disabled}
            className="relative block size-full overflow-hidden rounded-md"
          >
            <Picture draft={draft} name={name} />
            <span
              className={cn(
                'absolute bottom-1 left-1 flex size-5 items-center justify-center rounded-6 bg-black/60 text-white',
                isAsked && 'bg-amber text-on-amber',
                !isProduct && !isAsked && 'hidden',
              )}
            >
              {isProduct ? <Icon name="package" size={12} /> : <Icon name="help" size={13} />}
            </span>
          </PopoverTrigger>
          <PopoverContent align="start" className="flex w-64 flex-col gap-2">
            <span className="truncate text-13 font-medium" title={name}>
              {name}
            </span>
            {draft.error && <p className="text-12 text-red-text">{draft.error}</p>}
            {isProduct ? (
              <p className="text-12 text-ink-3">{COPY.role.product}</p>
            ) : (
              <RoleField draft={draft} disabled={disabled} onRole={onRole} onText={onRoleText} />
            )}
          </PopoverContent>
        </Popover>
      </Thumb>
    </li>
  )
}

function Picture({ draft, name }: { draft: AttachmentDraft; name: string }) {
  const { kind, status, upload } = draft
  const url = mediaAddress(draft)
  const className = cn('size-full object-cover', status !== 'done' && 'opacity-35')
  return (
    <>
      {url && kind === 'video' ? (
        <video src={url} muted preload="metadata" tabIndex={-1} aria-hidden className={className} />
      ) : url ? (
        // Some pictures, such as HEIC files, can be sent although most browsers cannot show them.
        <span className={cn('block size-full', status !== 'done' && 'opacity-35')}>
          <TilePicture src={url} alt={name} />
        </span>
      ) : (
        <span className="flex size-full items-center justify-center text-ink-3">
          <Icon name={attachmentIcon(kind, upload?.url)} />
        </span>
      )}
      {isUnderWay(draft) && (
        <span
          role="status"
          aria-label={COPY.uploadingFile(draft.progress)}
          className="absolute inset-0 flex items-center justify-center"
        >
          <Spinner />
        </span>
      )}
      {status === 'error' && (
        <span
          aria-hidden
          className="absolute inset-0 flex items-center justify-center bg-red-tint text-red-text"
        >
          <Icon name="alert" />
        </span>
      )}
    </>
  )
}
