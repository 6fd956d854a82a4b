import { useEffect, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useShownPath } from '../../frame/shown-path.ts'
import { Dialog, focusDialog, focusTextArea } from '../../kit/layers/dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { ViewLayout } from '../../kit/layout/view-frame.tsx'
import { showOwnChats } from '../../tasks/entry/own-chats.ts'
import { reviewQueue, type ReviewVideo, useReviewQueue } from '../../work/results/review-queue.ts'
import { readTaskDecline } from '../../work/start/chat-arrival.ts'
import { deepLinkOf } from './deep-link.ts'
import { ReviewContent } from './review-content.tsx'
import { REVIEW_COPY } from './review-copy.ts'
import { useAddText } from './use-add-text.ts'

/**
 * The window for reviewing finished videos one after another. It is open over the Library while the
 * address contains a review link.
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
  // Also keeps the last video visible while the window closes.
  const [shown, setShown] = useState<{ address: string; video: ReviewVideo }>()
  // The video only changes with the address. If another member decides on it in the meantime, it
  // stays, so that the operator's input never reaches another video.
  const held = shown?.address === address ? shown.video : undefined
  const wantedId = held?.variantId ?? (isWanted ? link.variantId : undefined)
  const waiting = videos.find(({ variantId }) => variantId === wantedId)
  const video = isWanted ? (waiting ?? held ?? videos[0]) : undefined
  if (video && (video !== shown?.video || address !== shown.address)) setShown({ address, video })

  // Replaces the history entry, so that going back does not return to a video that is already
  // decided.
  const goTo = (path: string) => void navigate(path + search, { replace: true })
  const close = () => goTo(ROUTES.library)

  // The videos may be from a colleague's chats, which are shown until the window closes.
  useEffect(() => (isWanted ? () => void showOwnChats() : undefined), [isWanted])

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
    // Does nothing if the operator has left the page before the answer arrived.
    if (present.current !== pathname) return
    // Other members may have decided on some of the videos in the meantime.
    const waiting = reviewQueue(usePlivan.getState().tickets).videos.filter(
      ({ variantId }) => variantId !== decidedId,
    )
    const next = waiting.find(({ variantId }) => variantId === wantedId) ?? waiting[0]
    goTo(next ? ROUTES.libraryReviewOf(next.variantId) : ROUTES.library)
  }

  return (
    <Dialog open={video !== undefined} onOpenChange={(open) => !open && close()}>
      {shown && (
        <ViewLayout onOpenAutoFocus={readTaskDecline(state) ? focusTextArea : focusDialog}>
          <ReviewContent
            key={shown.video.variantId}
            video={shown.video}
            isWaiting={videos.includes(shown.video)}
            // The queue wraps around, so that the videos before the opened one follow at the end.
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
