import { useEffect } from 'react'
import { hasProduct } from '../plan/draft.ts'
import { hasLines } from '../scripts/script-length.ts'
import { scriptPlanKey } from '../scripts/script-slots.ts'
import { usePlivanWizard } from '../state/wizard-store.ts'

/** Once scripts were asked for, a plan that changes gets new ones by itself. */
export function useScriptDrafts() {
  const { draft, scripts, scriptsStatus, scriptsAsked, hydrated, draftScripts } = usePlivanWizard()
  useEffect(() => {
    if (draft.kind === 'image' || !hasProduct(draft) || !hydrated) return
    if (scripts.plan === null && scriptsAsked === null) return
    if (scriptsStatus === 'loading' || draft.scripts.length === 0) return
    const key = scriptPlanKey(draft)
    // What was asked and failed waits for the operator.
    if (scripts.plan === key || scriptsAsked === key || draft.scripts.every(hasLines)) return
    void draftScripts({ keepEdits: true, trigger: 'auto_plan_change' })
  }, [draft, scripts, scriptsStatus, scriptsAsked, hydrated, draftScripts])
}
