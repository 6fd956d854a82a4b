import type { Variant } from '@plivan/contract/records/variant.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { APPROVED } from '../../../work/constants.ts'
import { parentOf } from '../../../work/reading/parent-of.ts'
import { useReviewNote } from '../../../work/record/review-note.ts'
import { taskMockNow } from '../../../work/record/task-mock-store.ts'
import { gatePending } from '../../../work/results/to-review.ts'
import { followupWordsNow } from '../../compose/followup/followup-words.ts'
import { warnOfUnsent } from '../../compose/followup/warn-of-unsent.ts'
import { APPROVE_UNDO_MS, HELD_RETRY_MS } from '../../model/constants.ts'
import { wordsTargetNow } from '../edits/edit-target.ts'
import { pictureNotes } from '../notes/picture-notes.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { beginChange, dropEmptyTarget, isWritingAbout, judge } from './judge.ts'
import { type ResultRef, resultNow, type ReviewDesk } from './review-desk.ts'
import { categoryOf, isAtGate } from './verdict-rights.ts'

const COPY = REVIEW_COPY.refused

/** Approves a result after a short delay, during which the operator can undo the approval. */
export function holdApprove(desk: ReviewDesk, { id, ticketId }: ResultRef) {
  if (!mayApprove(desk, { id, ticketId })) return
  desk.state.setState(({ held }) => ({
    held: [...held.filter((other) => other.id !== id), { id, ticketId }],
    failure: null,
  }))
  arm(desk, APPROVE_UNDO_MS)
}

/** Withdraws approvals that have not been sent yet. */
export function dropHeld(desk: ReviewDesk, ids: readonly string[]) {
  desk.state.setState(({ held }) => ({ held: held.filter(({ id }) => !ids.includes(id)) }))
  if (desk.state.getState().held.length === 0) clearTimeout(desk.timer)
}

/**
 * Sends the held approvals together. Returns the ids of the results whose approval the server has
 * accepted. With `force`, does not wait for another verdict that is still being sent.
 */
export async function sendHeldApprovals(
  desk: ReviewDesk,
  force = false,
): Promise<ReadonlySet<string>> {
  clearTimeout(desk.timer)
  const { held, judging } = desk.state.getState()
  if (held.length > 0 && judging.length > 0 && !force) {
    arm(desk, HELD_RETRY_MS)
    return new Set()
  }
  // A result may have received a note or another verdict since. It must not block the others.
  const ready = held.filter(
    (result) => resultNow(result)?.variant.status === 'pending' && !hasNotes(result),
  )
  const sending = judge(desk, { verdict: 'approve', press: 'approve' }, ready)
  desk.state.setState({ held: [] })
  return sending
}

/**
 * Approves a result immediately, for an action that requires the approval. Returns whether the
 * result is approved.
 */
export async function approveNow(desk: ReviewDesk, result: ResultRef, toldAs: string) {
  dropHeld(desk, [result.id])
  // An earlier approval of this result may still be in progress.
  await untilJudged(desk, result.id)
  const status = resultNow(result)?.variant.status
  if (status && APPROVED.includes(status)) return true
  if (!mayApprove(desk, result)) return false
  const landed = await judge(desk, { verdict: 'approve', press: 'approve', toldAs }, [result])
  return landed.has(result.id)
}

const untilJudged = ({ state }: ReviewDesk, id: string) =>
  new Promise<void>((resolve) => {
    function look() {
      if (state.getState().judging.includes(id)) return
      stop()
      resolve()
    }
    const stop = state.subscribe(look)
    look()
  })

/** Approves all of the results together, except for those that cannot be approved yet. */
export async function approveAll(
  desk: ReviewDesk,
  variants: readonly Variant[],
): Promise<ReadonlySet<string>> {
  // Unsent text about one result only blocks that result.
  if (!wordsTargetNow(desk.chatId) && warnOfUnsent(desk.chatId)) return new Set()
  const ready = variants.filter((variant) => mayApprove(desk, variant))
  dropHeld(
    desk,
    ready.map(({ id }) => id),
  )
  const { failure } = desk.state.getState()
  const sending = judge(desk, { verdict: 'approve', press: 'approveAll' }, ready)
  // `judge` clears the message about the results that were left out, so it is set again.
  if (ready.length < variants.length) desk.state.setState({ failure })
  return sending
}

function arm(desk: ReviewDesk, delay: number) {
  clearTimeout(desk.timer)
  desk.state.setState({ sendsAt: Date.now() + delay })
  desk.timer = setTimeout(() => void sendHeldApprovals(desk), delay)
}

/** Whether the result can be approved now. Tells the operator if something else must be done first. */
export function mayApprove(desk: ReviewDesk, result: ResultRef) {
  const found = resultNow(result)
  if (!found || found.variant.status !== 'pending' || !isAtGate(found.ticket, found.variant)) {
    return false
  }
  const { id, name } = found.variant
  const hasWords = followupWordsNow(desk.chatId).trim() !== ''
  if (hasNotes(result) || useReviewNote.now(id).trim()) {
    // Text that the operator has already started stays with its result.
    if (!hasWords) beginChange(desk, found.variant)
    desk.state.setState({ failure: COPY.hasNotes(name) })
    return false
  }
  if (isWritingAbout(desk, [id])) {
    desk.state.setState({ failure: COPY.isEdited })
    return false
  }
  dropEmptyTarget(desk, [id])
  // While other results wait too, the unsent text may be about them. Text that is being sent stays
  // in the message box until the server responds.
  const isSending = desk.state.getState().roundAsk !== null
  const isLast = !wordsTargetNow(desk.chatId) && waitsAlone(desk, id)
  if (isLast && !isSending && warnOfUnsent(desk.chatId)) return false
  const { needs } = categoryOf(found.variant, desk.state.getState().categories[id] ?? null)
  if (needs) desk.state.setState({ failure: COPY.category[needs] })
  return needs === null
}

function waitsAlone({ chatId, state }: ReviewDesk, id: string) {
  const { snapshots, tickets } = usePlivan.getState()
  const { held, judging } = state.getState()
  const decided = [id, ...judging, ...held.map((result) => result.id)]
  return Object.values(snapshots)
    .filter(({ ticket }) => (parentOf(ticket, tickets)?.id ?? ticket.id) === chatId)
    .flatMap(({ ticket }) => gatePending(ticket))
    .every((variant) => decided.includes(variant.id))
}

function hasNotes(result: ResultRef) {
  const found = resultNow(result)
  const { notes } = taskMockNow(result.ticketId)
  return found !== null && pictureNotes(notes[result.id], found.variant, found.ticket).length > 0
}
