import { useEffect } from 'react'
import { hasProduct } from '../plan/draft.ts'
import { hasLines } from '../scripts/script-length.ts'
import { scriptPlanKey } from '../scripts/script-slots.ts'
import { usePlivanWizard } from '../state/wizard-store.ts'

/** Once scripts have been requested, requests new ones whenever the plan changes. */
export function useScriptDrafts() {
  const { draft, scripts, scriptsStatus, scriptsAsked, hydrated, draftScripts } = usePlivanWizard()
  useEffect(() => {
    if (draft.kind === 'image' || !hasProduct(draft) || !hydrated) return
    if (scripts.plan === null && scriptsAsked === null) return
    if (scriptsStatus === 'loading' || draft.scripts.length === 0) return
    const key = scriptPlanKey(draft)
    // After a failure, the same plan gets no scripts until the operator retries.
    if (scripts.plan === key || scriptsAsked === key || draft.scripts.every(hasLines)) return
    void draftScripts({ keepEdits: true, trigger: 'auto_plan_change' })
  }, [draft, scripts, scriptsStatus, scriptsAsked, hydrated, draftScripts])
}
