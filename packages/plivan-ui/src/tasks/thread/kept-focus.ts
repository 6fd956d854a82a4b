import { isLayerOver } from '../../kit/layers/open-layers.ts'
import { guardKeys } from '../../kit/layers/press-guard.tsx'
import { READING_MS } from '../model/constants.ts'
import { CHAT } from '../questions/key-rules.ts'

/**
 * `data-kept` marks a disabled button that has kept the focus. In a chat, the focus moves to the
 * chat itself.
 */
const DISABLED = ':disabled, [data-kept]'

/**
 * Gives the focus to the chat itself when the focused element is removed or disabled, so that the
 * keys still work.
 */
export function keepFocus(chat: HTMLElement | null) {
  if (!chat) return undefined
  let held: EventTarget | null = null
  const follow = ({ target }: FocusEvent) => void (held = target)
  const look = () => {
    const now = document.activeElement
    if (!(held instanceof Element) || (now !== document.body && now !== held)) return
    if (held.isConnected && !held.matches(DISABLED)) return
    // A layer over the chat, such as a result in full screen, handles its own keys.
    if (isLayerOver(chat)) return
    chat.focus({ preventScroll: true })
    // While the chat has the focus, a second Enter would press the approval button.
    guardKeys(READING_MS)
  }
  const changes = new MutationObserver(look)
  const attributeFilter = ['disabled', 'data-kept']
  changes.observe(chat, { subtree: true, childList: true, attributeFilter })
  chat.addEventListener('focusin', follow)
  return () => {
    changes.disconnect()
    chat.removeEventListener('focusin', follow)
  }
}

/**
 * Focuses a chat when it opens, unless something else has the focus. There is no focus ring around
 * the page, because the operator did not move the focus.
 */
export function takeLostFocus(id: string) {
  if (document.activeElement !== document.body) return
  document
    .querySelector<HTMLElement>(`[${CHAT}="${CSS.escape(id)}"]`)
    ?.focus({ preventScroll: true, focusVisible: false })
}
