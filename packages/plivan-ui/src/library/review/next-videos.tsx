import { CdnImg } from '../../kit/media/cdn-img.tsx'
import type { ReviewVideo } from '../../work/results/review-queue.ts'
import { REVIEW_COPY as COPY } from './review-copy.ts'

const SHOWN = 2

interface NextVideosProps {
  videos: readonly ReviewVideo[]
  onShow: (video: ReviewVideo) => void
}

/** The number of videos after this one, and the first few of them. */
export const NextVideos = ({ videos, onShow }: NextVideosProps) => (
  <div className="flex flex-col gap-2">
    <p className="text-12 text-ink-3">{COPY.after(videos.length)}</p>
    {videos.slice(0, SHOWN).map((video) => (
      <button
        key={video.variantId}
        type="button"
        onClick={() => onShow(video)}
        className="-mx-2 flex items-center gap-2.5 rounded-sm px-2 py-1 text-left -outline-offset-2 transition-colors duration-micro hover:bg-glass-1"
      >
        <span className="h-11 w-8 shrink-0 overflow-hidden rounded-4 bg-glass-2">
          {video.poster && (
            <CdnImg src={video.poster} drawn={32} alt="" className="size-full object-cover" />
          )}
        </span>
        <span className="min-w-0">
          <span className="block truncate text-13 font-medium text-ink-1">{video.name}</span>
          <span className="block truncate text-12 text-ink-3">{video.product}</span>
        </span>
      </button>
    ))}
  </div>
)
