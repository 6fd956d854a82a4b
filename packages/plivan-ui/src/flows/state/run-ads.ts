import { type FlowAdsPatch, FlowRunRefusalSchema } from '@plivan/contract/records/flow.ts'
import { loadAudiences } from '../../campaigns/entry/audiences.ts'
import { reloadTrees } from '../../campaigns/entry/meta-tree.ts'
import { type ActionNotDone, NOTHING, refusalOf } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { errorDetails } from '../../core/errors/api-error.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import { createQueue, perKey } from '../../core/writes/queue.ts'
import { isStored } from '../entry/snapshot.ts'
import { type FlowResult, refusedWith } from '../flow-result.ts'
import { adsPatchOf, isReadyToRun, metaUrlOf } from '../records/flow-ads.ts'
import { isAdsFlow, type PageFlow } from '../records/page-flow.ts'
import { templateOf } from '../records/templates.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { syncAdsInsights } from './ads-sources.ts'
import { upsertFlow, loadFlows, storedFlow, storeFlow } from './flows-store.ts'
import { setFlowValue } from './flows-ui.ts'
import { ensureStored, flowNow } from './write-flow.ts'

const COPY = RETARGETING_COPY
const running = createOneAtATime()
export const useIsRunningAds = running.useIsRunning

const settingsQueueOf = perKey(createQueue)

/** Stores the creative, campaign and daily budget of the flow's ads. */
export async function setAds(flowId: string, input: FlowAdsPatch): Promise<FlowResult> {
  const flow = flowNow(flowId)
  const ads = adsPatchOf(input)
  if (!flow || !isAdsFlow(flow) || !ads) return NOTHING
  try {
    await settingsQueueOf(templateOf(flow)).run(async () => {
      const { id } = await ensureStored(flow)
      await storeFlow(id, { ads })
    })
    return { ok: true }
  } catch (error) {
    return refusalOf(error)
  }
}

/** Creates the flow's audiences, ad set and ad at Meta. With `dryRun`, this is only rehearsed. */
export async function runAds(flowId: string, { dryRun = false } = {}): Promise<FlowResult> {
  const asked = flowNow(flowId)
  if (!asked || !isAdsFlow(asked)) return NOTHING
  return running.run(asked.id, async () => {
    // Pressing the run button blurs the budget field, and only then is the budget saved. Wait for
    // that.
    await settingsQueueOf(templateOf(asked)).ended()
    const flow = flowNow(flowId)
    if (!flow) return NOTHING
    if (!isStored(flow) || !isReadyToRun(flow)) return refusedWith(COPY.flow.pickFirst)
    return run(flow, dryRun)
  })
}

/**
 * For each flow whose last run got no response, the time of the run before it. The unanswered run
 * may have succeeded.
 */
const unanswered = new Map<string, string | null>()

async function run({ id, ads }: PageFlow, dryRun: boolean): Promise<FlowResult> {
  if (await wasCarriedOut(id)) return made(id)
  try {
    const answer = await untilSignOut(api.flows.runAds(id, { dryRun }))
    setFlowValue('runs', id, { notes: answer.notes, dryRun: answer.dryRun })
    setFlowValue('refusals', id)
    upsertFlow(answer.flow)
    return answer.dryRun ? { ok: true, message: COPY.done.rehearsed, icon: 'info' } : await made(id)
  } catch (error) {
    const result = refusalOf(error)
    if (result.why === 'nothing' || result.why === 'held') return result
    if (result.why === 'unknown') {
      unanswered.set(id, ads?.lastRunAt ?? null)
      return (await wasCarriedOut(id)) ? made(id) : result
    }
    await loadFlows(true)
    return refusedRun(id, result)
  }
}

/** Checks whether a run without an answer was carried out after all. */
async function wasCarriedOut(id: string) {
  const before = unanswered.get(id)
  if (before === undefined) return false
  await loadFlows(true)
  const { lastRunAt = null, lastError = null } = storedFlow(id)?.ads ?? {}
  if (lastRunAt === before || lastError) return false
  unanswered.delete(id)
  return true
}

async function made(id: string): Promise<FlowResult> {
  unanswered.delete(id)
  await Promise.all([reloadTrees(), syncAdsInsights(true), loadAudiences({ force: true })])
  return { ok: true, message: COPY.done.ran, icon: 'megaphone' }
}

/** Explains at which step Meta refused, and what was created before that and still exists. */
function refusedRun(id: string, result: Extract<ActionNotDone, { error: unknown }>) {
  const { step = '', kept, termsUrl } = FlowRunRefusalSchema.parse(errorDetails(result.error))
  const stepName = wordOf(COPY.run.steps, step)
  const things = kept.flatMap((thing) => wordOf(COPY.run.kept, thing) ?? [])
  const message = [
    stepName ? COPY.done.runEnded(stepName, result.message) : result.message,
    things.length > 0 && COPY.done.kept(things.join(', ')),
  ]
    .filter(Boolean)
    .join(' ')
  setFlowValue('refusals', id, { message: result.message, termsUrl: metaUrlOf(termsUrl) })
  return { ...result, message }
}

const wordOf = (words: Readonly<Record<string, string>>, key: string) => words[key]
