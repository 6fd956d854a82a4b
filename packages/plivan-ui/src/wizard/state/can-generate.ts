import { type CreativeDraft, hasProduct } from '../plan/draft.ts'
import { MAX_COUNT, MIN_COUNT } from '../plan/options.ts'
import { textMissing } from '../plan/picture-words.ts'
import { sumTypes } from '../plan/type-rows.ts'
import { hasLines } from '../scripts/script-length.ts'
import type { WizardState } from './wizard-state.ts'

/** Whether the plan has all the choices it needs. */
export const isPlanComplete = (draft: CreativeDraft) =>
  hasProduct(draft) &&
  draft.count >= MIN_COUNT &&
  draft.count <= MAX_COUNT &&
  sumTypes(draft.types) === draft.count &&
  !textMissing(draft)

/** What the scripts still need before videos can be made. Null if nothing. */
export type ScriptsGate = 'writing' | 'missing' | null

export function scriptsGate(
  { kind, scripts }: CreativeDraft,
  status: WizardState['scriptsStatus'],
): ScriptsGate {
  if (kind === 'image') return null
  if (status === 'loading') return 'writing'
  return scripts.every(hasLines) ? null : 'missing'
}
