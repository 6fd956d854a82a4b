import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { PANEL_PARTS } from '../../frame/ui/generating-ui.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { TilePicture } from '../../kit/tiles/tile-picture.tsx'
import { cn } from '../../lib/cn.ts'
import { GENERATING_COPY } from '../../work/jobs/generating-copy.ts'
import { useGeneratingCounts } from '../../work/jobs/generating-counts.ts'
import { GENERATING_FOLD_ID } from '../../work/jobs/generating-ids.ts'
import type { ReviewQueue, ReviewVideo } from '../../work/results/review-queue.ts'
import { foldGeneratingToPill } from './fold-panel.ts'
import { partMark } from './shown-part.ts'

const COPY = GENERATING_COPY.note
const POSTERS_MAX = 3

/** Shows the finished videos that wait for review. */
export function GeneratingNote({ queue: { videos } }: { queue: ReviewQueue }) {
  const fresh = useUiStore((ui) => ui.generatingFresh)
  const tickets = usePlivan((state) => state.tickets)
  const { generating, toAnswer } = useGeneratingCounts()
  const [first] = videos
  if (!first) return null
  const freshCount = videos.filter(({ ticketId }) => fresh.includes(ticketId)).length
  const nameOf = ({ product, ticketId }: ReviewVideo) => product ?? tickets[ticketId]?.title ?? ''

  function review() {
    useUiStore.getState().resetGeneratingNote()
    foldGeneratingToPill()
  }
  function later() {
    useUiStore.getState().hideGeneratingNote()
    if (generating + toAnswer === 0) foldGeneratingToPill()
    else requestAnimationFrame(() => document.getElementById(GENERATING_FOLD_ID)?.focus())
  }

  return (
    <section
      aria-label={COPY.count(videos.length)}
      {...partMark(PANEL_PARTS.videos)}
      className={cn(
        'mb-2 ml-2 flex items-center gap-3.5 rounded-md p-2.5',
        freshCount > 0 ? 'bg-blue-tint' : 'bg-glass-1',
      )}
    >
      <PosterStack posters={videos.map(({ poster }) => poster)} />
      <div className="min-w-0 flex-1">
        {freshCount > 0 && (
          <p className="text-11 font-medium text-blue-text">{COPY.fresh(freshCount)}</p>
        )}
        <p className="text-14 font-semibold">{COPY.count(videos.length)}</p>
        <p className="truncate text-12 text-ink-3">{COPY.sub([...new Set(videos.map(nameOf))])}</p>
        <div className={cn('flex gap-1.5', freshCount > 0 ? 'mt-1' : 'mt-2')}>
          <Button asChild size="sm" variant="primary">
            <Link to={ROUTES.libraryReviewOf(first.variantId)} onClick={review}>
              <Icon name="play" />
              {COPY.review}
            </Link>
          </Button>
          <Button size="sm" onClick={later}>
            {COPY.later}
          </Button>
        </div>
      </div>
    </section>
  )
}

/** The first posters, each partly behind the one before it. */
function PosterStack({ posters }: { posters: readonly (string | null)[] }) {
  const shown = [...new Set(posters.flatMap((poster) => sanitizeUrl(poster) ?? []))].slice(
    0,
    POSTERS_MAX,
  )
  if (shown.length === 0) {
    return (
      <span className="flex h-[78px] w-13 shrink-0 items-center justify-center rounded-6 bg-glass-2 text-ink-3">
        <Icon name="video" size={18} />
      </span>
    )
  }
  return (
    <span aria-hidden className="isolate flex shrink-0 items-center">
      {shown.map((poster, place) => (
        <span
          key={poster}
          className="h-[78px] w-13 origin-right overflow-hidden rounded-6 bg-bg-5 shadow-edge-strong not-first:-ml-9"
          style={{ scale: 1 - place * 0.14, zIndex: POSTERS_MAX - place }}
        >
          <TilePicture src={poster} alt="" className="size-full object-cover" />
        </span>
      ))}
    </span>
  )
}
