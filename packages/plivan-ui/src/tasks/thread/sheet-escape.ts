import { isComposing } from '../questions/key-rules.ts'

const KEEPERS = 'input, textarea, [contenteditable], [data-question-card], [data-approval-bar]'

/** Whether an Escape only leaves a field or a card, so that the chat stays open. */
export function leavesFocus(event: KeyboardEvent) {
  const focused = document.activeElement
  if (event.repeat || isComposing(event)) return true
  if (!(focused instanceof HTMLElement) || !focused.closest(KEEPERS)) return false
  focused.blur()
  return true
}
