import { useWindowOpenThen } from '../layers/window-open.tsx'
import { takesText } from './key-targets.ts'
import { useStillShown } from './still-shown.ts'

/**
 * For windows that open late over the page. `current` is true while the operator still waits for
 * one: the page is still there, nothing else has been opened over it, and no text field has the
 * focus. The new window would take typed letters as presses of its own keys.
 */
export function useStillWaits() {
  const isShown = useStillShown()
  const isCovered = useWindowOpenThen()
  return {
    get current() {
      return isShown.current && !isCovered() && !takesText(document.activeElement)
    },
  }
}
