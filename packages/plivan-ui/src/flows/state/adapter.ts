import type { StoredFlow } from '@plivan/contract/records/flow.ts'
import type { SignupForm } from '@plivan/contract/records/signup-form.ts'
import { useAudiencesStore } from '../../campaigns/entry/audiences.ts'
import { refusalOf } from '../../core/actions/action-result.ts'
import { brandProfile } from '../../core/reads/brand-profile.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { createRefresh } from '../../core/reads/refresh.ts'
import { createSharedRead } from '../../core/reads/shared-read.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { onServerBack } from '../../core/transport/server-news.ts'
import { loadConnections } from '../../settings/entry/connections.ts'
import { loadStorefront, setFormEnabled } from '../../settings/entry/storefront.ts'
import { flowResultsOver } from '../entry/flow-results.ts'
import type { FlowResult } from '../flow-result.ts'
import { isAdsFlow } from '../records/page-flow.ts'
import { countKey } from '../records/panel.ts'
import { loadAdsSources, syncAdsInsights } from './ads-sources.ts'
import { createFlow } from './create-flow.ts'
import { setStepText, setTrigger, setWait } from './edit-steps.ts'
import { flowSends, readFlowData, recentSends } from './flow-reads.ts'
import { loadFlows, useFlowsStore } from './flows-store.ts'
import { clearFresh, selectStep, toggleNumbers } from './flows-ui.ts'
import { loadPanelEvents, loadPanelProjects, loadPanelPeopleCount } from './panel-reads.ts'
import { runAds, setAds } from './run-ads.ts'
import { RESULTS_RANGE, retargetingSnapshot, SIGNUP_FORM_STATE_KEY } from './snapshot.ts'
import { turnOff, turnOn, undoTurnOn } from './switch-flow.ts'
import { testSend } from './test-send.ts'

/** Flows with the same trigger event share one count. */
const triggersOf = (flows: readonly StoredFlow[]) => [
  ...new Map(
    flows.flatMap(({ triggerDef }) => (triggerDef ? [[countKey(triggerDef), triggerDef]] : [])),
  ).values(),
]

/** Reloads everything. Calls during a reload share the next one. */
const reading = createSharedRead(async () => {
  await read(true)
})
/** Retries until nothing is missing. The stores of the flows and of the form retry on their own. */
const again = createRefresh(() => read(false))
onServerBack(() => again.hurry())
onSignOut(() => {
  reading.stop()
  again.stop()
})

async function read(force: boolean) {
  const slots = getStateStore()
  const isFormUnread = slots.slot('org', SIGNUP_FORM_STATE_KEY).status !== 'ready'
  await Promise.all([
    slots.load('org', SIGNUP_FORM_STATE_KEY, force || isFormUnread),
    loadFlows(force),
    loadStorefront(force),
    loadConnections(),
    queryClient.prefetchQuery(brandProfile),
  ])
  // The figures of the flows can be requested only once the flows are loaded.
  const { flows } = useFlowsStore.getState()
  const writing = flows.filter((flow) => !isAdsFlow(flow))
  const [, ...failures] = await Promise.all([
    // Campaigns and audiences are reloaded only if they have been needed before.
    force && useAudiencesStore.getState().status !== 'idle' && loadAdsSources(true),
    syncAdsInsights(force),
    ...triggersOf(flows).map((trigger) => loadPanelPeopleCount(trigger, force)),
    ...writing.map(({ id }) => readFlowData(flowSends(id), force)),
    readFlowData(recentSends, force),
    readFlowData(flowResultsOver(RESULTS_RANGE), force),
  ])
  const missing = failures.flat().filter((failure) => failure !== null)
  if (missing.length === 0) again.landed()
  for (const failure of missing) again.missed(failure)
  return retargetingSnapshot.getSnapshot()
}

/** The shop's follow-ups. Each operation returns its outcome. */
export function createRealRetargetingAdapter() {
  return {
    ...retargetingSnapshot,
    /** Loads only missing data. */
    load: () => read(false),
    async reload() {
      await reading.askAfterwards()
      return retargetingSnapshot.getSnapshot()
    },

    turnOn,
    turnOff,
    undoTurnOn,
    createFlow,
    setWait,
    setStepText,
    setTrigger,
    testSend,

    setAds,
    runAds,
    loadAdsSources,

    loadPanelProjects,
    loadPanelEvents,
    loadPanelPeopleCount,

    toggleSignup: (): Promise<FlowResult> =>
      setFormEnabled(!retargetingSnapshot.getSnapshot().signupOn),
    saveSignupForm,

    selectStep,
    toggleNumbers,
    clearFresh,
  }
}

async function saveSignupForm(form: SignupForm): Promise<FlowResult> {
  try {
    await getStateStore().set('org', SIGNUP_FORM_STATE_KEY, { form: { ...form } })
    return { ok: true }
  } catch (error) {
    return refusalOf(error)
  }
}
