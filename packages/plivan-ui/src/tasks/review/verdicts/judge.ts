import type { ReviewVariants } from '@plivan/contract/records/ticket-actions.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import {
  OTHER_CATEGORY_PREFIX,
  otherCategoryLabel,
  type Variant,
} from '@plivan/contract/records/variant.ts'
import { errorCodeOf } from '../../../core/analytics/track.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { reviewGateDecided } from '../../../work/reading/chat-events.ts'
import { useReviewNote } from '../../../work/record/review-note.ts'
import { addVerdict } from '../../../work/record/task-changes.ts'
import { setPinDraft, setTaskEdit, useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import { type TaskVerdict, verdictTaken } from '../../../work/record/task-record.ts'
import { sendVerdict } from '../../../work/results/send-verdict.ts'
import { followupWordsNow, writeFollowup } from '../../compose/followup/followup-words.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { gateDecision } from './gate-decision.ts'
import { chosenVersion, type ResultRef, resultNow, type ReviewDesk } from './review-desk.ts'
import { canSkip, categoryOf, isAtGate } from './verdict-rights.ts'

interface Judgement {
  verdict: 'approve' | 'skip'
  press: TaskVerdict['press']
  /** The name of the press in product events, if it differs. */
  toldAs?: string
}

interface Judged {
  ticket: Ticket
  variant: Variant
}

/** The operator's choices for a result, which are sent with the verdict on it. */
type Choices = Pick<ReviewVariants, 'category' | 'version'>

const NONE: ReadonlySet<string> = new Set()

/** Approves or skips results. Returns the ids of those whose verdict the server has accepted. */
export async function judge(
  desk: ReviewDesk,
  { verdict, press, toldAs = press }: Judgement,
  wanted: readonly ResultRef[],
): Promise<ReadonlySet<string>> {
  const judged = wanted
    .flatMap((result) => resultNow(result) ?? [])
    .filter(({ ticket, variant }) => isAtGate(ticket, variant))
  const [first] = judged
  const isRefused = verdict === 'skip' && !judged.every(({ variant }) => canSkip(variant))
  if (!first || isRefused) return NONE

  const decision = gateDecision(
    judged.map(({ variant }) => variant),
    { verdict, press: toldAs },
  )
  const ids = judged.map(({ variant }) => variant.id)
  dropEmptyTarget(desk, ids)
  const { categories, versions } = desk.state.getState()
  const choicesOf = ({ variant }: Judged): Choices => ({
    category: categoryToSend(variant, categories[variant.id]),
    version: chosenVersion({ versions }, variant),
  })
  desk.state.setState(({ judging, approving }) => ({
    judging: [...judging, ...ids],
    approving: verdict === 'approve' ? [...approving, ...ids] : approving,
    failure: null,
  }))

  const landed = new Set<string>()
  const byTicket = groupBy(judged, ({ ticket }) => ticket.id)
  const ended = await Promise.allSettled(
    [...byTicket.values()].map(async (results) => {
      // Each call can name only one category and one version, and a ticket accepts one verdict at a
      // time.
      for (const same of groupBy(results, (result) => JSON.stringify(choicesOf(result))).values()) {
        await send({ verdict, press }, same, choicesOf)
        for (const { variant } of same) landed.add(variant.id)
      }
    }),
  )
  const failed = ended.find((end) => end.status === 'rejected')
  desk.state.setState(({ judging, approving, failure }) => ({
    judging: judging.filter((id) => !ids.includes(id)),
    approving: approving.filter((id) => !ids.includes(id)),
    failure: failed && desk.isOpen ? errorMessage(failed.reason) : failure,
  }))
  if (failed && !desk.isOpen) showLateFailure(desk.chatId, verdict, failed.reason)
  reviewGateDecided(decision, !failed, failed && errorCodeOf(failed.reason))
  return landed
}

/** Whether the message box holds a change to one of these results that is not sent yet. */
export function isWritingAbout({ chatId }: ReviewDesk, ids: readonly string[]) {
  const { draft, editing } = useTaskMockStore.getState()
  const hasReason = editing?.kind === 'review' && editing.reason !== undefined
  const isWriting = hasReason || followupWordsNow(chatId).trim() !== ''
  return isWriting && ids.includes((draft ?? editing)?.variantId ?? '')
}

/**
 * Makes the message box ask what to change in a result. The chat does not show what was typed in
 * the Library, so that text moves to the message box, unless this already holds other text.
 */
export function beginChange({ chatId }: ReviewDesk, { id, ticketId }: ResultRef) {
  setTaskEdit({ kind: 'review', ticketId, variantId: id })
  if (followupWordsNow(chatId).trim() !== '') return
  writeFollowup(chatId, useReviewNote.now(id))
  useReviewNote.write(id, '')
}

/** Resets the message box if it is about one of these results but holds no text yet. */
export function dropEmptyTarget({ chatId }: ReviewDesk, ids: readonly string[]) {
  const { draft, editing } = useTaskMockStore.getState()
  const chosen = (draft ?? editing)?.variantId
  if (!chosen || !ids.includes(chosen) || followupWordsNow(chatId).trim() !== '') return
  setPinDraft(null)
  setTaskEdit(null)
}

/**
 * Reports the failure outside the chat, because the operator has left it and believes that the
 * results are decided.
 */
function showLateFailure(chatId: string, verdict: Judgement['verdict'], error: unknown) {
  const title = usePlivan.getState().snapshots[chatId]?.ticket.title ?? ''
  const say = (reason: string) => REVIEW_COPY.refused.afterwards[verdict](title, reason)
  showFailure(error, 'ticket_review_afterwards', say)
}

/** The category to send. A typed category is trimmed. */
function categoryToSend(variant: Variant, chosen: string | undefined) {
  const { selected } = categoryOf(variant, chosen ?? null)
  const typed = otherCategoryLabel(selected)
  return typed === null ? (selected ?? undefined) : OTHER_CATEGORY_PREFIX + typed
}

async function send(
  { verdict, press }: Judgement,
  judged: readonly Judged[],
  choicesOf: (result: Judged) => Choices,
) {
  const [first] = judged
  if (!first) return
  const { ticket, variant } = first
  const { category, version } = choicesOf(first)
  const variants = judged.map((result) => result.variant)
  const variantIds = variants.map(({ id }) => id)
  const answer = await sendVerdict(ticket.id, verdict, {
    variantIds,
    ...(verdict === 'approve' && { step: variant.step, ...(version && { version }) }),
    ...(category && { category }),
  })
  addVerdict(ticket.id, {
    press,
    step: variant.step,
    at: new Date().toISOString(),
    variantIds,
    runStartedAt: ticket.execution.startedAt,
    ...verdictTaken(answer, variants),
  })
}
