import { useWindowOpenCheck } from '../layers/window-open.tsx'
import { takesText } from './key-targets.ts'
import { useMountedRef } from './mounted-ref.ts'

/**
 * For windows that open over the page with a delay. `current` is true while the operator is still
 * waiting for one: the page is still open, nothing else has opened on top of it, and no text field
 * is focused, since the window would treat typed letters as shortcuts.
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
