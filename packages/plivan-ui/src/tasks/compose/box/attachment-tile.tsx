import type { UploadRole } from '@plivan/contract/records/upload.ts'
import { useState } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import { LazyVideo } from '../../../kit/media/lazy-video.tsx'
import { GlassLabel } from '../../../kit/player/glass-label.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { TilePicture } from '../../../kit/tiles/tile-picture.tsx'
import { cn } from '../../../lib/cn.ts'
import { formatLength } from '../../../lib/format-time.ts'
import { attachmentIcon } from '../../model/messages/attachments.ts'
import { COMPOSER_COPY as COPY } from '../composer-copy.ts'
import { type AttachmentDraft, isUnderWay, mediaAddress } from '../drafts/attachment-draft.ts'
import { PRODUCT_PLACE } from './attach-files.ts'
import { RoleField } from './role-field.tsx'

/** As wide as the dashed tile for a product that is still missing. */
export const TILE_WIDTH = 'w-[158px] shrink-0'
export const TILE_PICTURE = 'h-26 w-full rounded-md'

interface AttachmentTileProps {
  draft: AttachmentDraft
  isProduct: boolean
  disabled: boolean
  onRemove: () => void
  onRole: (role: UploadRole | null) => void
  onRoleText: (text: string) => void
}

/** Shows a file of a new chat and its role. */
export function AttachmentTile({
  draft,
  isProduct,
  disabled,
  onRemove,
  onRole,
  onRoleText,
}: AttachmentTileProps) {
  const name = draft.label ?? draft.name
  return (
    <li
      data-state={draft.status}
      data-drop={isProduct ? PRODUCT_PLACE : undefined}
      className={cn('flex flex-col gap-1', TILE_WIDTH)}
    >
      <div
        title={name}
        className={cn(
          'relative overflow-hidden bg-glass-2',
          TILE_PICTURE,
          isProduct &&
            'shadow-ring-select group-data-[over=product]:ring-3 group-data-[over=product]:ring-blue',
        )}
      >
        <DraftPicture draft={draft} name={name} />
        <DraftState draft={draft} />
        <button
          type="button"
          data-remove
          aria-label={COPY.remove(name)}
          title={COPY.remove(name)}
          disabled={disabled}
          onClick={onRemove}
          className="absolute top-1.5 right-1.5 flex size-5 items-center justify-center rounded-pill bg-black/60 text-white transition-colors duration-micro hover:bg-black/80"
        >
          <Icon name="x" size={12} />
        </button>
      </div>
      {isProduct ? (
        <span className="flex h-[30px] items-center gap-1.5 px-2 text-12 text-ink-2">
          <Icon name="package" size={13} className="text-blue-text" />
          <span className="truncate">{COPY.role.product}</span>
        </span>
      ) : (
        <RoleField draft={draft} disabled={disabled} onRole={onRole} onText={onRoleText} />
      )}
    </li>
  )
}

function DraftPicture({ draft, name }: { draft: AttachmentDraft; name: string }) {
  const [seconds, setSeconds] = useState<number>()
  const url = mediaAddress(draft)
  const faded = cn('size-full', draft.status !== 'done' && 'opacity-35')
  if (!url) {
    return (
      <span className={cn('flex flex-col items-center justify-center gap-1.5 px-3', faded)}>
        <Icon name={attachmentIcon(draft.kind, draft.upload?.url)} className="text-ink-3" />
        <span className="max-w-full truncate text-12 text-ink-2">{name}</span>
      </span>
    )
  }
  if (draft.kind !== 'video') {
    return (
      <div className={faded}>
        <TilePicture src={url} alt={name} />
      </div>
    )
  }
  return (
    <>
      <LazyVideo
        src={url}
        hoverPlay
        tabIndex={-1}
        aria-label={name}
        className={cn('object-cover', faded)}
        onDuration={setSeconds}
      />
      <GlassLabel className="pointer-events-none absolute bottom-1.5 left-1.5">
        <Icon name="play" filled />
        {seconds !== undefined && formatLength(seconds)}
      </GlassLabel>
    </>
  )
}

/** Shows the progress of an upload, or why it failed. */
function DraftState({ draft }: { draft: AttachmentDraft }) {
  if (isUnderWay(draft)) {
    return (
      <GlassLabel
        role="status"
        className="absolute inset-x-0 top-1/2 mx-auto w-fit -translate-y-1/2"
      >
        <Spinner size="sm" tone="current" />
        {COPY.uploadingFile(draft.progress)}
      </GlassLabel>
    )
  }
  if (draft.status !== 'error') return null
  return (
    <span
      role="alert"
      title={draft.error ?? undefined}
      className="absolute inset-x-0 bottom-0 bg-bg-4/90 px-2 py-1 text-12 text-red-text"
    >
      <span className="line-clamp-5 break-words">{draft.error}</span>
    </span>
  )
}
