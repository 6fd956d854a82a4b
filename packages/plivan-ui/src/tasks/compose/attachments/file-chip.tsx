import { LIGHTBOX_COPY } from '../../../kit/copy/lightbox-copy.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { LazyVideo } from '../../../kit/media/lazy-video.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { cn } from '../../../lib/cn.ts'
import { formatBytes } from '../../../lib/format-size.ts'
import { attachmentIcon } from '../../model/messages/attachments.ts'
import { ATTACHMENT_COPY as COPY } from './attachment-copy.ts'
import type { AttachmentRow } from './attachment-row.ts'
import { type FileAnswers, fileAnswerLine } from './file-answer-line.ts'

interface FileChipProps {
  item: AttachmentRow
  answers: FileAnswers
  /** True if the file's picture or video could not be loaded. */
  gone: boolean
  onOpen: (media: LightboxMedia) => void
  onError: () => void
}

const ANSWER_TONES = { unset: 'text-amber-text', said: 'text-ink-3', guessed: 'text-ink-3 italic' }

/** Shows a file, its role and whether the planner has read it. */
export function FileChip({ item, answers, gone, onOpen, onError }: FileChipProps) {
  const { name, kind, size, receipt } = item
  const media = gone ? null : mediaOf(item)
  const line = fileAnswerLine(item, answers)
  return (
    <div className="flex min-w-0 items-center gap-2.5 text-13">
      {media ? (
        <button
          type="button"
          aria-label={LIGHTBOX_COPY.open(name)}
          title={LIGHTBOX_COPY.open(name)}
          onClick={() => onOpen(media)}
          className="size-9 shrink-0 cursor-zoom-in overflow-hidden rounded-sm bg-glass-2"
        >
          {media.kind === 'video' ? (
            <LazyVideo
              src={media.url}
              tabIndex={-1}
              aria-label={name}
              className="pointer-events-none size-full object-cover"
              onError={onError}
            />
          ) : (
            <CdnImg
              src={media.url}
              alt=""
              drawn={36}
              className="size-full object-cover"
              onError={onError}
            />
          )}
        </button>
      ) : (
        <FileSquare kind={kind} url={item.url} className="size-9" />
      )}
      <div className="min-w-0">
        <div className="flex min-w-0 items-baseline gap-2">
          <span className="truncate text-ink-1" title={name}>
            {name}
          </span>
          {size !== null && (
            <span className="shrink-0 text-12 text-ink-3">{formatBytes(size)}</span>
          )}
          {gone ? (
            <span className="shrink-0 text-12 text-red-text">{COPY.missing}</span>
          ) : (
            !media && item.url && <OpenLink url={item.url} />
          )}
        </div>
        {line && (
          <div
            data-tone={line.tone}
            className={cn('flex items-center gap-1 text-12', ANSWER_TONES[line.tone])}
          >
            {line.locked && <Icon name="lock" size={11} />}
            {line.text}
          </div>
        )}
        {receipt && <div className="text-12 text-ink-3">{receipt}</div>}
      </div>
    </div>
  )
}

const mediaOf = ({ kind, url, name }: AttachmentRow): LightboxMedia | null =>
  url && (kind === 'image' || kind === 'video') ? { kind, url, name } : null

interface FileSquareProps {
  kind: AttachmentRow['kind']
  url?: string | null
  className?: string
}

/** Shown in place of a picture for files without one. */
export const FileSquare = ({ kind, url, className }: FileSquareProps) => (
  <span
    className={cn(
      'flex shrink-0 items-center justify-center rounded-sm bg-glass-2 text-ink-3',
      className,
    )}
  >
    <Icon name={attachmentIcon(kind, url)} size={16} />
  </span>
)

/** Undefined for an address that cannot be opened in a browser, such as a blob URL. */
export const webAddress = (url: string) => (/^https?:/i.test(url) ? url : undefined)

export const OpenLink = ({ url }: { url: string }) =>
  webAddress(url) && (
    <a
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      className="shrink-0 rounded-4 text-12 font-medium text-blue-text hover:underline"
    >
      {COPY.open}
    </a>
  )
