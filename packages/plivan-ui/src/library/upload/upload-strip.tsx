import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { useFailedFiles } from '../../kit/media/failed-files.ts'
import { LazyVideo } from '../../kit/media/lazy-video.tsx'
import { cn } from '../../lib/cn.ts'
import { UPLOAD_COPY as COPY } from './upload-copy.ts'

/** The maximum number of pictures in the row; the others are only counted. */
const UPLOAD_STRIP_MAX = 8

/** The selected creatives in one row. */
export function UploadStrip({ items }: { items: readonly LibraryItem[] }) {
  const files = useFailedFiles()
  const rest = items.length - UPLOAD_STRIP_MAX
  return (
    <ul aria-label={COPY.picked(items.length)} className="flex items-end gap-2">
      {items.slice(0, UPLOAD_STRIP_MAX).map(({ id, name, media, url, posterUrl }) => {
        const picture = media === 'video' ? posterUrl : url
        return (
          <li
            key={id}
            title={name}
            className={cn(
              'w-11 shrink-0 overflow-hidden rounded-6 bg-glass-2',
              media === 'video' ? 'h-19.5' : 'h-11',
            )}
          >
            <span className="sr-only">{name}</span>
            {picture && !files.hasFailed(picture) ? (
              <CdnImg
                src={picture}
                alt=""
                drawn={44}
                onError={() => files.fail(picture)}
                className="size-full object-cover"
              />
            ) : (
              media === 'video' && (
                <LazyVideo src={url} tabIndex={-1} className="size-full object-cover" />
              )
            )}
          </li>
        )
      })}
      {rest > 0 && (
        <li className="flex size-11 shrink-0 items-center justify-center rounded-6 bg-glass-2 text-13 text-ink-2">
          <span aria-hidden>{COPY.more(rest)}</span>
          <span className="sr-only">{COPY.moreLabel(rest)}</span>
        </li>
      )}
    </ul>
  )
}
