import { useUiStore } from '../../frame/ui-store.ts'
import { GENERATING_PILL_ID } from '../../work/jobs/generating-ids.ts'

/** Folds the panel into the pill, which opens it again. */
export function foldGeneratingToPill() {
  useUiStore.getState().foldGenerating()
  document.getElementById(GENERATING_PILL_ID)?.focus()
}
