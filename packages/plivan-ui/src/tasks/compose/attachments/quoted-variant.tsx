import { Icon } from '../../../kit/look/icon.tsx'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { cn } from '../../../lib/cn.ts'
import { ATTACHMENT_COPY } from './attachment-copy.ts'

/** A result that the operator's message asks to change. */
export interface Quoted {
  variantId: string
  name: string | null
  /** Null if unknown. */
  version: number | null
  picture: string | null
  /** Whether the result is upright, as videos are. */
  portrait: boolean
}

/** "Morning light, version 2" */
export const quoteTarget = ({
  name,
  version,
  portrait,
}: Pick<Quoted, 'name' | 'version' | 'portrait'>) =>
  (name?.trim() || (portrait ? 'Video' : 'Picture')) + (version ? `, version ${version}` : '')

export function QuotedVariant({ quoted }: { quoted: Quoted }) {
  const { variantId, version, picture, portrait } = quoted
  const shape = cn('w-7 shrink-0 rounded-6 bg-glass-2', portrait ? 'aspect-9/16' : 'aspect-square')
  return (
    <span
      data-slot="quoted-variant"
      data-variant={variantId}
      data-version={version}
      className="flex min-w-0 items-center gap-2.5"
    >
      {picture ? (
        <CdnImg src={picture} alt="" drawn={28} className={cn(shape, 'object-cover')} />
      ) : (
        <span className={cn(shape, 'flex items-center justify-center text-ink-3')}>
          <Icon name={portrait ? 'video' : 'image'} size={14} />
        </span>
      )}
      <span className="flex min-w-0 flex-col">
        <span className="flex items-center gap-1 text-12 text-ink-3">
          <Icon name="edit" size={12} />
          {ATTACHMENT_COPY.edit}
        </span>
        <span className="truncate text-13 text-ink-1">{quoteTarget(quoted)}</span>
      </span>
    </span>
  )
}
