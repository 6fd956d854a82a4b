import type { Script } from '@plivan/contract/records/creative.ts'
import { startTimer } from '../../core/analytics/timer.ts'
import { track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { failureOf } from '../../core/errors/api-error.ts'
import { type CreativeDraft, hasProduct } from '../plan/draft.ts'
import { fitsLength } from '../scripts/script-length.ts'
import { scriptPlanKey } from '../scripts/script-slots.ts'
import { draftScripts, type ScriptState, withDrafts, withScripts } from '../scripts/script-state.ts'
import { canAskForScripts, scriptsRequest } from '../scripts/scripts-request.ts'
import type { ScriptsWanted, WizardStore } from './wizard-state.ts'

/** Requests scripts. Only the answer to the latest request counts. */
export function createScriptActions({ getState, setState }: WizardStore) {
  let latest = {}

  async function ask({ keys, instruction, keepEdits, trigger }: ScriptsWanted) {
    const { draft, scripts } = getState()
    if (draft.kind === 'image' || !hasProduct(draft)) return
    if (!canAskForScripts(draftScripts(draft, scripts))) return
    const asked = scriptPlanKey(draft)
    // Requests single scripts only if the others were written for the same plan.
    const body = scriptsRequest(draft, scripts, {
      keys: scripts.plan === asked ? keys : undefined,
      instruction,
    })
    const own = (latest = {})
    const written = scriptsWritten(trigger, body.formats?.length ?? 0)
    setState({
      scriptsStatus: 'loading',
      scriptsError: null,
      scriptsAsked: asked,
      scriptsKeys: keys ?? null,
    })
    try {
      const answer = await api.creative.scripts(body)
      const now = getState()
      const isOvertaken = own !== latest
      // A change of the product's details clears `scriptsAsked`, but is not part of the key.
      const isOutdated = now.scriptsAsked !== asked || scriptPlanKey(now.draft) !== asked
      if (isOvertaken || isOutdated) {
        // Not a failure: if the operator returns to this plan, it gets new scripts.
        if (!isOvertaken) setState({ scriptsStatus: 'idle', scriptsAsked: '' })
        return written({ result: 'discarded_stale' })
      }
      const answered = withDrafts(now.draft, now.scripts, answer.scripts, keys, keepEdits)
      const typed = typedSince(scripts, now.scripts)
      const state = { ...answered, edits: { ...answered.edits, ...typed } }
      setState({
        draft: withScripts(now.draft, state),
        scripts: state,
        scriptsStatus: 'ready',
        scriptsError: null,
        // Clears the error, because "Try again" would now send the new scripts, not the order that
        // failed.
        error: null,
        touched: true,
      })
      written({
        result: 'succeeded',
        over_length_count: overLengthCount(answer.scripts, now.draft),
      })
    } catch (error) {
      written({ result: 'failed' })
      if (own !== latest) return
      const failure = failureOf(error)
      setState({
        scriptsStatus: 'error',
        scriptsError: failure.error,
        scriptsErrorCode: failure.errorCode,
      })
    }
  }

  /** Discards the answer to the running request. */
  function forget() {
    latest = {}
  }

  return {
    forget,
    draftScripts: ask,
    retryScripts() {
      const { draft, scriptsAsked, scriptsKeys } = getState()
      const isSamePlan = scriptsAsked === scriptPlanKey(draft)
      const keys = isSamePlan && scriptsKeys ? { keys: scriptsKeys } : {}
      return ask({ ...keys, keepEdits: true, trigger: 'retry' })
    },
    stopScripts() {
      forget()
      const { scripts, scriptsAsked } = getState()
      // If there are no scripts yet, only the button requests them again, not a change of the plan.
      setState({ scriptsStatus: 'idle', scriptsAsked: scripts.plan && scriptsAsked })
    },
  }
}

/** The edits that the operator made while the service was writing. They take precedence. */
const typedSince = (before: ScriptState, now: ScriptState) =>
  Object.fromEntries(
    Object.entries(now.edits).filter(([key, lines]) => lines !== before.edits[key]),
  )

const overLengthCount = (scripts: readonly Script[], draft: CreativeDraft) =>
  scripts.filter(({ hook, body, callToAction: cta }) => !fitsLength({ hook, body, cta }, draft))
    .length

type Outcome =
  | { result: 'succeeded'; over_length_count: number }
  | { result: 'failed' | 'discarded_stale' }

/** Starts the timer of a request. The returned function reports the outcome. */
function scriptsWritten(trigger: string, videoCount: number) {
  const elapsed = startTimer()
  return (outcome: Outcome) =>
    track('plivan_scripts_written', {
      ...outcome,
      trigger,
      video_count: videoCount,
      duration_ms: elapsed(),
    })
}
