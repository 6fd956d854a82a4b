import { ASSISTANT_ID } from '../../frame/ui/assistant-ui.ts'
import { takesText } from '../../kit/watch/key-targets.ts'
import { GENERATING_PANEL_ID } from '../../work/jobs/generating-ids.ts'

/** Marks a question card. The value is its `CardKeys`. */
export const QUESTION_CARD = 'data-question-card'
/** Marks the element that contains a chat and its cards. */
export const CHAT = 'data-chat'

/**
 * A card of the chat itself responds to keys pressed anywhere on the page. A card of a job responds
 * only while it has the focus.
 */
export type CardKeys = 'page' | 'focus'

const CONTROLS =
  'a[href], button, summary, input, select, [role=button], [role^=menuitem], [role=tab], [role=option]'

/** Whether the element handles Enter itself. */
export const isControl = (target: EventTarget | null) =>
  takesText(target) || (target instanceof Element && target.closest(CONTROLS) !== null)

/** Whether a digit picks an option. If not, the focused element handles it. */
export function digitIsFree(target: EventTarget | null) {
  if (target instanceof HTMLTextAreaElement) {
    return target.value === '' && target.closest(`[${CHAT}]`) !== null
  }
  return !takesText(target) && !(target instanceof HTMLSelectElement)
}

/**
 * In milliseconds. A key pressed sooner than this after a digit continues a text, such as "24
 * hours".
 */
export const NUMBER_PAUSE_MS = 2000

export const isComposing = ({ isComposing: composing, keyCode }: KeyboardEvent) =>
  // Some systems send only this code while an input method is composing.
  composing || keyCode === 229

/**
 * Panels next to the chat. The panel is remembered instead of the pressed button, which may
 * disappear.
 */
const PANELS = `aside, #${GENERATING_PANEL_ID}`

/** The element that the operator last pressed or typed in. */
let used: Element | null = null
const follow = ({ type, target }: Event) => {
  // If nothing has the focus, a key press does not show where the operator is working.
  if (type === 'keydown' && target === document.body) return
  used = target instanceof Element ? (target.closest(PANELS) ?? target) : null
}
globalThis.window?.addEventListener('pointerdown', follow, true)
globalThis.window?.addEventListener('keydown', follow, true)

/**
 * Returns the element whose cards may use a key, or null. If nothing has the focus, the body
 * receives the key. It is then meant for the open chat, unless the operator last used something
 * outside it.
 */
export function chatAt(target: Element) {
  if (target !== document.body) return target.closest(`[${CHAT}]`)
  return used?.isConnected && !used.closest(`[${CHAT}]`) ? null : target
}

/**
 * Whether typed letters are meant for the assistant next to the chat. After a press on one of its
 * links, which may have opened this chat, they are not.
 */
export const isForAssistant = (target: EventTarget | null) =>
  used?.id === ASSISTANT_ID && used.isConnected && !isControl(target)
