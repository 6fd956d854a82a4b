import { takesText } from '../../kit/watch/key-targets.ts'
import { GENERATING_PANEL_ID } from '../../work/jobs/generating-ids.ts'

/** Marks a question card. Its value says from where the card takes keys. */
export const QUESTION_CARD = 'data-question-card'
/** Marks the chat around its cards. */
export const CHAT = 'data-chat'

/** The card of the chat itself takes keys from the whole page, that of a job needs the focus. */
export type CardKeys = 'page' | 'focus'

const CONTROLS =
  'a[href], button, summary, input, select, [role=button], [role^=menuitem], [role=tab], [role=option]'

/** Enter belongs to these themselves. */
export const isControl = (target: EventTarget | null) =>
  takesText(target) || (target instanceof Element && target.closest(CONTROLS) !== null)

/** Whether a digit picks an option, or belongs to what has the focus. */
export function digitIsFree(target: EventTarget | null) {
  if (target instanceof HTMLTextAreaElement) {
    return target.value === '' && target.closest(`[${CHAT}]`) !== null
  }
  return !takesText(target) && !(target instanceof HTMLSelectElement)
}

/** Whoever begins words with a number, as in "24 hours", goes on sooner. */
export const NUMBER_PAUSE_MS = 2000

export const isComposing = ({ isComposing: composing, keyCode }: KeyboardEvent) =>
  // While an input method composes, some systems only send this code.
  composing || keyCode === 229

/** These stay beside the chat when a pressed button of theirs goes. */
const PANELS = `aside, #${GENERATING_PANEL_ID}`

/** Where the pointer or a key was last. */
let used: Element | null = null
const follow = ({ type, target }: Event) => {
  // Without a focus, a key does not tell where its user is.
  if (type === 'keydown' && target === document.body) return
  used = target instanceof Element ? (target.closest(PANELS) ?? target) : null
}
globalThis.window?.addEventListener('pointerdown', follow, true)
globalThis.window?.addEventListener('keydown', follow, true)

/**
 * While nothing has the focus, keys reach the page itself. They are meant for the open chat, unless
 * whoever uses them has just used something beside it.
 */
export function chatAt(target: Element) {
  if (target !== document.body) return target.closest(`[${CHAT}]`)
  return used?.isConnected && !used.closest(`[${CHAT}]`) ? null : target
}
