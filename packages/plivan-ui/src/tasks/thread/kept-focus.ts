import { isLayerOver } from '../../kit/layers/open-layers.ts'
import { guardKeys } from '../../kit/layers/press-guard.tsx'
import { READING_MS } from '../model/constants.ts'
import { CHAT } from '../questions/key-rules.ts'

/**
 * What has the focus in a chat may leave it, or be switched off once it was pressed. The chat itself
 * then takes the focus, so that the keys go on from there.
 */
export function keepFocus(chat: HTMLElement | null) {
  if (!chat) return undefined
  let held: EventTarget | null = null
  const follow = ({ target }: FocusEvent) => void (held = target)
  const look = () => {
    const now = document.activeElement
    if (!(held instanceof Element) || (now !== document.body && now !== held)) return
    if (held.isConnected && !held.matches(':disabled')) return
    // A window over the chat has keys of its own, such as those of a result in full.
    if (isLayerOver(chat)) return
    chat.focus({ preventScroll: true })
    // On the chat, a second Enter would approve what waits.
    guardKeys(READING_MS)
  }
  const changes = new MutationObserver(look)
  changes.observe(chat, { subtree: true, childList: true, attributeFilter: ['disabled'] })
  chat.addEventListener('focusin', follow)
  return () => {
    changes.disconnect()
    chat.removeEventListener('focusin', follow)
  }
}

/**
 * For a chat that opens. It leaves the focus where it is, unless nothing has it any more. Whoever sends
 * the first words by key has not asked for it, so that no ring shows around the whole page.
 */
export function takeLostFocus(id: string) {
  if (document.activeElement !== document.body) return
  document
    .querySelector<HTMLElement>(`[${CHAT}="${CSS.escape(id)}"]`)
    ?.focus({ preventScroll: true, focusVisible: false })
}
