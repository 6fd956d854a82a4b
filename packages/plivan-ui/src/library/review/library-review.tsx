import { useEffect, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useShownPath } from '../../frame/shown-path.ts'
import { Dialog, focusDialog, focusWords } from '../../kit/layers/dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { ViewLayout } from '../../kit/layout/view-frame.tsx'
import { reviewQueue, type ReviewVideo, useReviewQueue } from '../../work/results/review-queue.ts'
import { readTaskDecline } from '../../work/start/chat-arrival.ts'
import { deepLinkOf } from './deep-link.ts'
import { ReviewContent } from './review-content.tsx'
import { REVIEW_COPY } from './review-copy.ts'
import { useAddText } from './use-add-text.ts'

/**
 * The window in which finished videos are judged one after another. It stands over the Library as
 * long as the address says so.
 */
export function LibraryReview() {
  const { key: visit, pathname, search, state } = useLocation()
  const address = `${visit} ${pathname}`
  const navigate = useNavigate()
  const boardLoaded = usePlivan((state) => state.boardLoaded)
  const { videos } = useReviewQueue()
  const link = deepLinkOf(pathname)
  const isWanted = link?.kind === 'review'
  const addText = useAddText()
  // It also stays in sight while the window closes.
  const [shown, setShown] = useState<{ address: string; video: ReviewVideo }>()
  // Only the address brings another video, so that nothing that is typed or pressed here reaches one
  // that took the place of a video that others have decided.
  const held = shown?.address === address ? shown.video : undefined
  const wantedId = held?.variantId ?? (isWanted ? link.variantId : undefined)
  const waiting = videos.find(({ variantId }) => variantId === wantedId)
  const video = isWanted ? (waiting ?? held ?? videos[0]) : undefined
  if (video && (video !== shown?.video || address !== shown.address)) setShown({ address, video })

  // Going back does not return to a video that was decided.
  const goTo = (path: string) => void navigate(path + search, { replace: true })
  const close = () => goTo(ROUTES.library)

  const isEmpty = isWanted && boardLoaded && !video
  useEffect(() => {
    if (isEmpty) void navigate(ROUTES.library + search, { replace: true })
  }, [isEmpty, navigate, search])

  const asked = isWanted && boardLoaded ? link.variantId : undefined
  const isAnother = asked !== undefined && asked !== video?.variantId
  useEffect(() => {
    if (isAnother) toast.info(REVIEW_COPY.goneAlready)
  }, [isAnother])

  const present = useShownPath()
  function moveOn(decidedId: string, wantedId: string | undefined) {
    // Whoever went elsewhere before the answer stays there.
    if (present.current !== pathname) return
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
        <ViewLayout onOpenAutoFocus={readTaskDecline(state) ? focusWords : focusDialog}>
          <ReviewContent
            key={shown.video.variantId}
            video={shown.video}
            isWaiting={videos.includes(shown.video)}
            // The queue goes round, so that videos before the opened one have their turn too.
            following={after(videos, shown.video)}
            onShow={({ variantId }) => goTo(ROUTES.libraryReviewOf(variantId))}
            onAddText={addText}
            onVerdict={moveOn}
          />
        </ViewLayout>
      )}
    </Dialog>
  )
}

function after(videos: readonly ReviewVideo[], video: ReviewVideo) {
  const place = videos.indexOf(video)
  return [...videos.slice(place + 1), ...videos.slice(0, Math.max(place, 0))]
}
