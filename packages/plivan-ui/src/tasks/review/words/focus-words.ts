import { focusFieldEnd } from '../../../kit/fields/focus-field-end.ts'
import { guardKeys } from '../../../kit/layers/press-guard.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { setPinDraft, setTaskEdit, type TaskEdit } from '../../../work/record/task-mock-store.ts'
import { followupWordsNow } from '../../compose/followup/followup-words.ts'
import { CHAT } from '../../questions/key-rules.ts'
import { wordsTargetNow } from '../edits/edit-target.ts'
import type { Point } from '../notes/pressed-point.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { dropHeld } from '../verdicts/held-approvals.ts'
import { beginChange } from '../verdicts/judge.ts'
import { type ResultRef, reviewDesk } from '../verdicts/review-desk.ts'

/**
 * Lets the operator describe in the message box what to change in a result that waits for a
 * verdict.
 */
export function askForChange(chatId: string, result: ResultRef) {
  const desk = reviewDesk(chatId)
  dropHeld(desk, [result.id])
  writeAbout(chatId, result.id, () => beginChange(desk, result))
}

type FinishedEdit = Omit<Extract<TaskEdit, { kind: 'finished' }>, 'kind'>

/** Lets the operator describe in the message box what to change in a finished result. */
export function askForNewVersion(chatId: string, edit: FinishedEdit) {
  writeAbout(chatId, edit.variantId, () => setTaskEdit({ kind: 'finished', ...edit }))
}

/** Sets a pin, whose note is then typed in the message box. */
export function pointAt(chatId: string, { id, ticketId }: ResultRef, { x, y }: Point) {
  writeAbout(chatId, id, () => setPinDraft({ ticketId, variantId: id, x, y }))
}

/** Sets which result the message box is about, unless it already holds text about another one. */
function writeAbout(chatId: string, variantId: string, choose: () => void) {
  const target = wordsTargetNow(chatId)
  const isOther = target && target.quoted.variantId !== variantId
  // Text that is being sent stays in the message box until the server responds.
  const isSending = reviewDesk(chatId).state.getState().roundAsk !== null
  if (isOther && !isSending && followupWordsNow(chatId).trim() !== '') {
    showFailure(REVIEW_COPY.refused.aboutOther, 'ticket_words_about_other')
  } else choose()
  focusMessageBox(chatId)
}

export function focusMessageBox(chatId: string) {
  const chat = document.querySelector(`[${CHAT}="${CSS.escape(chatId)}"]`)
  focusFieldEnd(chat?.querySelector<HTMLTextAreaElement>('[data-slot=followup-composer] textarea'))
  // Pressing Enter twice on the button must not send the text in the message box.
  guardKeys()
}
