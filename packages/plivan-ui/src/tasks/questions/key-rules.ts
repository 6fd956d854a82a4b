import { takesText } from '../../kit/watch/key-targets.ts'
import { GENERATING_PANEL_ID } from '../../work/jobs/generating-ids.ts'

/** Marks a question card. Its value says from where the card takes keys. */
export const QUESTION_CARD = 'data-question-card'
/** Marks the chat around its cards. */
export const CHAT = 'data-chat'

/**
 * A card of the chat itself takes keys from the whole page. A card of a job takes them only while
 * it has the focus.
 */
export type CardKeys = 'page' | 'focus'

const CONTROLS =
  'a[href], button, summary, input, select, [role=button], [role^=menuitem], [role=tab], [role=option]'

/** Whether the element handles Enter itself. */
export const isControl = (target: EventTarget | null) =>
  takesText(target) || (target instanceof Element && target.closest(CONTROLS) !== null)

/** Whether a digit picks an option, or belongs to what has the focus. */
export function digitIsFree(target: EventTarget | null) {
  if (target instanceof HTMLTextAreaElement) {
    return target.value === '' && target.closest(`[${CHAT}]`) !== null
  }
  return !takesText(target) && !(target instanceof HTMLSelectElement)
}

/**
 * In milliseconds. A key that follows a digit sooner than this continues a text, such as "24
 * hours".
 */
export const NUMBER_PAUSE_MS = 2000

export const isComposing = ({ isComposing: composing, keyCode }: KeyboardEvent) =>
  // While an input method composes, some systems only send this code.
  composing || keyCode === 229

/**
 * Panels beside the chat. They are remembered instead of a button in them, which may disappear when
 * it is pressed.
 */
const PANELS = `aside, #${GENERATING_PANEL_ID}`

/** The element that the operator last pressed or typed in. */
let used: Element | null = null
const follow = ({ type, target }: Event) => {
  // Without a focus, a key does not say where the operator is working.
  if (type === 'keydown' && target === document.body) return
  used = target instanceof Element ? (target.closest(PANELS) ?? target) : null
}
globalThis.window?.addEventListener('pointerdown', follow, true)
globalThis.window?.addEventListener('keydown', follow, true)

/**
 * Returns the element whose cards may use a key, or null. While nothing has the focus, keys reach
 * the page itself. They are meant for the open chat, unless the operator has just used something
 * beside it.
 */
export function chatAt(target: Element) {
  if (target !== document.body) return target.closest(`[${CHAT}]`)
  return used?.isConnected && !used.closest(`[${CHAT}]`) ? null : target
}
