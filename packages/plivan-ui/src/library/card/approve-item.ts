import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { type GateDecision, reviewGateDecided } from '../../work/reading/chat-events.ts'
import { taskMockNow } from '../../work/record/task-mock-store.ts'
import { sendVerdict } from '../../work/results/send-verdict.ts'
import type { ReviewHandle } from '../items/review-handle.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { announceSaved, savedByApprove } from '../rename/saved-names.ts'

const approvals = createOneAtATime()
export const useIsApproving = approvals.useIsRunning

/**
 * Approves an item from its tile, unless there are notes or `words` that ask for changes.
 * `onChanged` is called with the item, which has its new verdict and name.
 */
export const approveItem = (
  item: LibraryItem,
  handle: ReviewHandle,
  words: string,
  onChanged: (item: LibraryItem) => void,
) => approvals.run(item.id, () => approve(item, handle, words, onChanged))

async function approve(
  item: LibraryItem,
  { ticketId, variantId, step }: ReviewHandle,
  words: string,
  onChanged: (item: LibraryItem) => void,
) {
  const notes = taskMockNow(ticketId).notes[variantId] ?? []
  if (words.trim() || notes.some((note) => (note.step ?? step) === step)) {
    return showFailure(LIBRARY_COPY.review.hasNotes(item.name), 'library_card_approve')
  }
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
    // A tile shows the version in use, which may not be the newest.
    const { version } = item
    const snapshot = await sendVerdict(ticketId, 'approve', {
      variantIds: [variantId],
      step,
      version,
    })
    reviewGateDecided(decision, true)
    const saved = savedByApprove(snapshot, [{ id: variantId, saved: before }])
    const name = saved[0]?.name ?? item.name
    onChanged({ ...item, verdict: 'approved', name })
    if (!announceSaved(saved)) toast.success(LIBRARY_COPY.review.approved(item.name))
  } catch (error) {
    showFailure(error, 'library_card_approve', LIBRARY_COPY.review.failed)
    reviewGateDecided(decision, false, errorCodeOf(error))
  }
}
