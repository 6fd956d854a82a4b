import { useWindowOpenCheck } from '../layers/window-open.tsx'
import { takesText } from './key-targets.ts'
import { useMountedRef } from './mounted-ref.ts'

/**
 * For windows that open late over the page. `current` is true while the operator still waits for
 * one: the page is still there, nothing else has been opened over it, and no text field has the
 * focus, since the window would take typed letters as its own shortcuts.
 */
export function useStillWaits() {
  const isShown = useMountedRef()
  const isCovered = useWindowOpenCheck()
  return {
    get current() {
      return isShown.current && !isCovered() && !takesText(document.activeElement)
    },
  }
}
