import { useWindowOpenCheck } from '../layers/window-open.tsx'
import { takesText } from './key-targets.ts'
import { useMountedRef } from './mounted-ref.ts'

/**
 * For dialogs that open only after a slow response. `current` is true while the operator is still
 * waiting for the dialog: the page is still open, nothing else has opened on top of it, and no text
 * field is focused, since the dialog would treat typed letters as shortcuts.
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
