import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { type GateDecision, reviewGateDecided } from '../../work/reading/chat-events.ts'
import type { ReviewHandle } from '../items/review-handle.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { announceSaved, savedByApprove } from '../rename/saved-names.ts'
import { VIEW_COPY } from '../view/view-copy.ts'
import { reviewVideo } from './review-video.ts'

const approvals = createOneAtATime()
export const useIsApproving = approvals.useIsRunning

/** Approves an item from its tile. `onChanged` gets it with its verdict and the name it got. */
export const approveItem = (
  item: LibraryItem,
  handle: ReviewHandle,
  onChanged: (item: LibraryItem) => void,
) => approvals.run(item.id, () => approve(item, handle, onChanged))

async function approve(
  item: LibraryItem,
  { ticketId, variantId, step }: ReviewHandle,
  onChanged: (item: LibraryItem) => void,
) {
  const decision: GateDecision = {
    surface: 'library_tile',
    step,
    media: item.media,
    verdict: 'approve',
    press: 'approve',
    variantsCount: 1,
    declineReason: null,
    noteLength: 0,
    pinsCount: 0,
  }
  const { tickets } = usePlivan.getState()
  const before = tickets[ticketId]?.variants.find(({ id }) => id === variantId)?.saved ?? null
  try {
    const snapshot = await reviewVideo(ticketId, 'approve', variantId, step)
    reviewGateDecided(decision, true)
    const saved = savedByApprove(snapshot, [{ id: variantId, saved: before }])
    const name = saved[0]?.name ?? item.name
    onChanged({ ...item, verdict: 'approved', name })
    if (!announceSaved(saved)) toast.success(LIBRARY_COPY.review.approved(item.name))
    const approved = snapshot.ticket.variants.find(({ id }) => id === variantId)?.saved?.version
    // Somebody has seen the newest version in the Library, and put another one in use.
    const isOther =
      approved !== item.version && item.versions.some((made) => made.version === approved)
    if (isOther) await keepInUse(item, onChanged)
  } catch (error) {
    showFailure(error, 'library_card_approve', LIBRARY_COPY.review.failed)
    reviewGateDecided(decision, false, errorCodeOf(error))
  }
}

/** A verdict is on the newest version, and puts that in use. */
async function keepInUse({ id, version }: LibraryItem, onChanged: (item: LibraryItem) => void) {
  try {
    onChanged(await api.library.setVersion(id, version))
  } catch (error) {
    showFailure(error, 'library_card_approve_version', VIEW_COPY.versions.notKept(version))
  }
}
