import { writeOn } from '../../../kit/fields/write-on.ts'
import { setPinDraft, setTaskEdit, type TaskEdit } from '../../../work/record/task-mock-store.ts'
import { CHAT } from '../../questions/key-rules.ts'
import type { Point } from '../notes/pressed-point.ts'
import { dropHeld } from '../verdicts/held-approvals.ts'
import { type ResultRef, reviewDesk } from '../verdicts/review-desk.ts'

/** Lets the next words from the chat's message box say what should change in a result that waits. */
export function askForChange(chatId: string, { id, ticketId }: ResultRef) {
  dropHeld(reviewDesk(chatId), [id])
  setTaskEdit({ kind: 'review', ticketId, variantId: id })
  focusMessageBox(chatId)
}

type FinishedEdit = Omit<Extract<TaskEdit, { kind: 'finished' }>, 'kind'>

/** The same for a finished result. */
export function askForNewVersion(chatId: string, edit: FinishedEdit) {
  setTaskEdit({ kind: 'finished', ...edit })
  focusMessageBox(chatId)
}

/** Sets a pin whose note the message box takes. */
export function pointAt(chatId: string, { id, ticketId }: ResultRef, { x, y }: Point) {
  setPinDraft({ ticketId, variantId: id, x, y })
  focusMessageBox(chatId)
}

export function focusMessageBox(chatId: string) {
  const chat = document.querySelector(`[${CHAT}="${CSS.escape(chatId)}"]`)
  writeOn(chat?.querySelector<HTMLTextAreaElement>('[data-slot=followup-composer] textarea'))
}
