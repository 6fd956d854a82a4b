import { Icon } from '../../kit/look/icon.tsx'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { TilePicture } from '../../kit/tiles/tile-picture.tsx'
import type { Job } from '../../work/jobs/job.ts'

/** A frame of the work, or else its product. */
export function JobPicture({ job: { thumbUrl, kind } }: { job: Job }) {
  const picture = sanitizeUrl(thumbUrl)
  return (
    <span className="flex h-10 w-8 shrink-0 items-center justify-center overflow-hidden rounded-6 bg-glass-2 text-ink-3">
      {picture ? (
        <TilePicture key={picture} src={picture} alt="" className="size-full object-cover" />
      ) : (
        <Icon name={kind === 'video' ? 'video' : 'image'} size={16} />
      )}
    </span>
  )
}
