import { useEffect, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Dialog } from '../../kit/layers/dialog.tsx'
import { ViewLayout } from '../../kit/layout/view-frame.tsx'
import { reviewQueue, useReviewQueue } from '../../work/results/review-queue.ts'
import { deepLinkOf } from './deep-link.ts'
import { ReviewContent } from './review-content.tsx'
import { useAddText } from './use-add-text.ts'
import { useGoneNotice } from './use-gone-notice.ts'

/**
 * The window in which finished videos are judged one after another. It stands over the Library as
 * long as the address says so.
 */
export function LibraryReview() {
  const { pathname, search } = useLocation()
  const navigate = useNavigate()
  const boardLoaded = usePlivan((state) => state.boardLoaded)
  const { videos } = useReviewQueue()
  const link = deepLinkOf(pathname)
  const isWanted = link?.kind === 'review'
  const addText = useAddText(isWanted)
  const named = isWanted && videos.findIndex(({ variantId }) => variantId === link.variantId)
  const place = typeof named === 'number' && named > 0 ? named : 0
  const video = isWanted ? videos[place] : undefined
  // What was shown last stays in sight while the window closes.
  const [shown, setShown] = useState(video)
  if (video && video !== shown) setShown(video)

  // Going back does not return to a video that was decided.
  const goTo = (path: string) => void navigate(path + search, { replace: true })
  const close = () => goTo(ROUTES.library)

  const isEmpty = isWanted && boardLoaded && !video
  useEffect(() => {
    if (isEmpty) void navigate(ROUTES.library + search, { replace: true })
  }, [isEmpty, navigate, search])

  const noteJudged = useGoneNotice({
    videos: isWanted && boardLoaded ? videos : null,
    shownId: video?.variantId,
    wantedId: isWanted ? link.variantId : undefined,
  })

  function moveOn(decidedId: string, wantedId: string | undefined) {
    // Others may have judged some of them meanwhile.
    const waiting = reviewQueue(usePlivan.getState().tickets).videos.filter(
      ({ variantId }) => variantId !== decidedId,
    )
    const next = waiting.find(({ variantId }) => variantId === wantedId) ?? waiting[0]
    goTo(next ? ROUTES.libraryReviewOf(next.variantId) : ROUTES.library)
  }

  return (
    <Dialog open={video !== undefined} onOpenChange={(open) => !open && close()}>
      {shown && (
        <ViewLayout>
          <ReviewContent
            key={shown.variantId}
            video={shown}
            // The queue goes round, so that videos before the opened one have their turn too.
            following={[...videos.slice(place + 1), ...videos.slice(0, place)]}
            onShow={({ variantId }) => goTo(ROUTES.libraryReviewOf(variantId))}
            onAddText={addText}
            onSend={noteJudged}
            onVerdict={moveOn}
          />
        </ViewLayout>
      )}
    </Dialog>
  )
}
