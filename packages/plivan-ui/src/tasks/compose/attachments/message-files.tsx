import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { cn } from '../../../lib/cn.ts'
import { ATTACHMENT_COPY as COPY } from './attachment-copy.ts'
import { FileSquare, OpenLink, webAddress } from './file-chip.tsx'
import type { Thumb } from './message-thumbs.ts'

interface AttachmentsProps {
  thumbs: readonly Thumb[]
  align?: 'start' | 'end'
}

/** The files below a message. */
export function Attachments({ thumbs, align = 'end' }: AttachmentsProps) {
  if (thumbs.length === 0) return null
  return (
    <ul
      aria-label={COPY.attachments}
      className={cn('flex flex-wrap gap-2', align === 'end' && 'justify-end')}
    >
      {thumbs.map((thumb) => (
        <li key={thumb.key} data-kind={thumb.kind} className="min-w-0">
          {thumb.kind === 'image' && thumb.url ? (
            <a
              href={webAddress(thumb.url)}
              target="_blank"
              rel="noopener noreferrer"
              title={thumb.name}
              className="block rounded-10"
            >
              <CdnImg
                src={thumb.url}
                alt={thumb.name}
                drawn={64}
                className="size-16 rounded-10 object-cover"
              />
            </a>
          ) : (
            <span className="flex h-9 items-center gap-2 rounded-10 bg-glass-2 pr-3 pl-1 text-13">
              <FileSquare kind={thumb.kind} url={thumb.url} className="size-7 bg-transparent" />
              <span className="max-w-40 truncate" title={thumb.name}>
                {thumb.name}
              </span>
              {thumb.url && <OpenLink url={thumb.url} />}
            </span>
          )}
        </li>
      ))}
    </ul>
  )
}

export const AnswerFile = ({ thumb: { kind, url, name } }: { thumb: Thumb }) => (
  <span className="flex min-w-0 items-center gap-2 text-13" title={name}>
    {kind === 'image' && url ? (
      <CdnImg src={url} alt="" drawn={36} className="size-9 shrink-0 rounded-sm object-cover" />
    ) : (
      <FileSquare kind={kind} url={url} className="size-9" />
    )}
    <span className="truncate">{name}</span>
  </span>
)
