import { useWindowOpenThen } from '../layers/window-open.tsx'
import { takesText } from './key-targets.ts'
import { useStillShown } from './still-shown.ts'

/**
 * For what opens late over the page: whether the operator still waits for it, and neither writes by
 * now nor has opened anything else. It would take the letters as presses of its own.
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
