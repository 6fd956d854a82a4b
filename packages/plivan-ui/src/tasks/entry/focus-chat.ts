import { guardKeys } from '../../kit/layers/press-guard.tsx'
import { READING_MS } from '../model/constants.ts'
import { focusStep } from '../questions/focus-step.ts'
import { CHAT, QUESTION_CARD } from '../questions/key-rules.ts'

/**
 * Moves the focus to what the open chat waits for: a decision, an answer or the next message.
 * Returns whether a chat is open.
 */
export function focusOpenChat() {
  const chat = document.querySelector<HTMLElement>(`[${CHAT}]`)
  if (!chat) return false
  const find = (selector: string) => chat.querySelector<HTMLElement>(selector)
  const bar = find('[data-approval-bar]')
  const card = find(`[${QUESTION_CARD}]`)
  chat.focus({ preventScroll: true })
  if (bar) bar.focus({ preventScroll: true })
  else if (card) focusStep(card)
  else find('[data-slot=followup-composer] textarea')?.focus({ preventScroll: true })
  guardKeys(READING_MS)
  return true
}
