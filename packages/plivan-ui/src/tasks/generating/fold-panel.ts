import { useUiStore } from '../../frame/ui-store.ts'
import { GENERATING_PANEL_ID, GENERATING_PILL_ID } from '../../work/jobs/generating-ids.ts'

/**
 * Folds the panel into the pill, which opens it again. The focus moves to the pill, unless the
 * operator is writing elsewhere.
 */
export function foldGeneratingToPill() {
  const now = document.activeElement
  const panel = document.getElementById(GENERATING_PANEL_ID)
  const isElsewhere = now !== null && now !== document.body && !panel?.contains(now)
  useUiStore.getState().foldGenerating()
  if (!isElsewhere) document.getElementById(GENERATING_PILL_ID)?.focus()
}
