import { NOTHING, refusalOf } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { createQueue, perKey } from '../../core/writes/queue.ts'
import type { FlowResult } from '../flow-result.ts'
import { stepsWithText, type TextPatch, wordsOf } from '../records/messages.ts'
import { isAdsFlow, type PageFlow, type PageStep, type WaitUnit } from '../records/page-flow.ts'
import { OWN_FLOW_RULE, OWN_FLOW_STEPS, templateOf } from '../records/templates.ts'
import { type TriggerChoice, triggerDefOf } from '../records/trigger-def.ts'
import { delayWords, waitTitle } from '../records/wait-words.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { loadPanelPeopleCount } from './panel-reads.ts'
import { indexInDraft, flowNow, writeFlow } from './write-flow.ts'

const COPY = RETARGETING_COPY.done

/** All steps of a flow are stored together, so its edits have to be written one after another. */
const queueOf = perKey(createQueue)

/** The latest unfinished edit of each flow. `same` identifies its change. */
const editing = new Map<string, { same: string; result: Promise<FlowResult> }>()
onSignOut(() => editing.clear())

/**
 * Writes an edit when the earlier ones of the flow are done. After a sign-out it fails without a
 * message.
 */
async function queueEdit(key: string, same: string, write: () => Promise<FlowResult>) {
  const own = { same, result: queueOf(key).run(write).catch(refusalOf) }
  editing.set(key, own)
  const result = await own.result
  if (editing.get(key) === own) editing.delete(key)
  return result
}

interface StepEdit {
  flow: PageFlow
  index: number
  /**
   * Identifies the edit. While an identical edit is being written, a second one is not written
   * again, but fails if the first one does.
   */
  same: string
  /** Returns null if there is a different step at the index now. */
  change: (steps: readonly PageStep[], index: number) => readonly PageStep[] | null
  message: string
}

async function editStep({ flow, index, same, change, message }: StepEdit): Promise<FlowResult> {
  // The key stays the same when a template becomes a stored flow, so that earlier edits count too.
  const key = templateOf(flow)
  const before = editing.get(key)
  if (before?.same === same) {
    const result = await before.result
    return result.ok ? NOTHING : result
  }
  return queueEdit(key, same, async () => {
    await writeFlow(flow, (present) => {
      const steps = change(present.steps, indexInDraft(index, flow, present))
      if (!steps) throw new Error(COPY.moved)
      return { steps }
    })
    return { ok: true, message }
  })
}

/** Changes how long a flow waits before its next step. */
export async function setWait(flowId: string, index: number, amount: number, unit: WaitUnit) {
  const flow = flowNow(flowId)
  if (flow?.steps[index]?.t !== 'wait') return NOTHING
  const n = amount >= 1 ? amount : 1
  return editStep({
    flow,
    index,
    same: JSON.stringify(['wait', index, n, unit]),
    change(steps, at) {
      const wait = steps[at]
      return wait?.t === 'wait'
        ? steps.with(at, { ...wait, title: waitTitle(n, unit), n, unit })
        : null
    },
    message: COPY.wait(delayWords(n, unit)),
  })
}

/** Changes the words of an email or a text message, unless the stored words differ from `from`. */
export async function setStepText(flowId: string, index: number, patch: TextPatch, from?: string) {
  const flow = flowNow(flowId)
  const step = flow?.steps[index]
  if (!flow || (step?.t !== 'email' && step?.t !== 'sms')) return NOTHING
  // While another edit is being saved, the flow may still show the old text. Going back to that
  // text is a change too, and has to be saved.
  const isWaiting = editing.has(templateOf(flow))
  if (!isWaiting && !stepsWithText(flow.steps, index, patch)) return NOTHING
  return editStep({
    flow,
    index,
    same: JSON.stringify(['text', index, patch]),
    change(steps, at) {
      const present = steps[at]
      if (present?.t !== step.t) return null
      const next = stepsWithText(steps, at, patch)
      if (next && from !== undefined && wordsOf(present) !== from) throw new Error(COPY.rewritten)
      return next ?? steps
    },
    message: step.t === 'email' ? COPY.emailSaved : COPY.smsSaved,
  })
}

/** Sets the event that starts a flow, and the one that ends it early. */
export async function setTrigger(flowId: string, choice: TriggerChoice): Promise<FlowResult> {
  const flow = flowNow(flowId)
  if (!flow || isAdsFlow(flow)) return NOTHING
  const { title } = choice
  const result = await queueEdit(templateOf(flow), 'trigger', async () => {
    await writeFlow(flow, ({ steps, triggerDef }) => ({
      trigger: title,
      triggerDef: triggerDefOf(choice, triggerDef),
      steps: withTrigger(steps, title),
    }))
    return { ok: true }
  })
  if (result.ok) await loadPanelPeopleCount(choice)
  return result
}

/** The steps with another trigger. An empty flow gets its first steps. */
export const withTrigger = (steps: readonly PageStep[], title: string): PageStep[] =>
  steps.length > 0
    ? steps.map((step) => (step.t === 'trigger' ? { ...step, title } : step))
    : [{ t: 'trigger', title, sub: OWN_FLOW_RULE }, ...OWN_FLOW_STEPS]
