import {
  type FlowAds,
  type FlowAdsPatch,
  type FlowStatus,
  NO_FLOW_ADS,
} from '@plivan/contract/records/flow.ts'
import type { SignupForm } from '@plivan/contract/records/signup-form.ts'
import { NOTHING } from '../../core/actions/action-result.ts'
import { ROUTES } from '../../core/routes.ts'
import { findFlow, isFlowLive, statusOf } from '../../flows/entry/snapshot.ts'
import type { FlowResult } from '../../flows/flow-result.ts'
import { adsPatchOf } from '../../flows/records/flow-ads.ts'
import { stepsWithText, type TextPatch } from '../../flows/records/messages.ts'
import {
  isAdsFlow,
  type PageFlow,
  pageFlowOf,
  type WaitUnit,
} from '../../flows/records/page-flow.ts'
import { type TriggerChoice, triggerDefOf } from '../../flows/records/trigger-def.ts'
import { delayWords, waitTitle } from '../../flows/records/wait-words.ts'
import { RETARGETING_COPY } from '../../flows/retargeting-copy.ts'
import { BLANK, opened } from '../../flows/state/create-flow.ts'
import { withTrigger } from '../../flows/state/edit-steps.ts'
import { STOREFRONT_COPY } from '../../settings/entry/storefront-copy.ts'
import { loadPanelPeopleCount } from './panel-reads.ts'
import { useRetargetingStore } from './retargeting-store.ts'

const { getState, setState } = useRetargetingStore
const COPY = RETARGETING_COPY.done

const flowNow = (flowId: string) => findFlow(getState(), flowId)

const changeFlow = (flowId: string, change: Partial<PageFlow>) =>
  setState(({ flows }) => ({
    flows: flows.map((flow) => (flow.id === flowId ? { ...flow, ...change } : flow)),
  }))

const show = (flowId: string, shown: FlowStatus) =>
  setState(({ status }) => ({ status: { ...status, [flowId]: shown } }))

export function turnOn(flowId: string, undoable = false): FlowResult {
  const flow = flowNow(flowId)
  if (!flow || isFlowLive(getState(), flow)) return NOTHING
  const { id, name } = flow
  setState((state) => ({
    previous: { ...state.previous, [id]: statusOf(state, flow) },
    fresh: id,
  }))
  show(id, 'live')
  // Turning on an ads flow creates its ads, which can be switched from then on.
  const ads = isAdsFlow(flow) ? { ...adsOf(flow), adsetId: id, adId: id } : flow.ads
  changeFlow(id, { updated: 'Just now', ads })
  const undo = undoable && { undo: async () => undoTurnOn(id) }
  return { ok: true, message: COPY.on(name), icon: 'zap', ...undo }
}

export function turnOff(flowId: string): FlowResult {
  const flow = flowNow(flowId)
  if (!flow || !isFlowLive(getState(), flow)) return NOTHING
  show(flow.id, 'off')
  return { ok: true, message: COPY.off(flow.name), icon: 'pause' }
}

export function undoTurnOn(flowId: string): FlowResult {
  const flow = flowNow(flowId)
  if (!flow || !isFlowLive(getState(), flow)) return NOTHING
  show(flow.id, getState().previous[flow.id] ?? 'off')
  return { ok: true, message: COPY.offAgain(flow.name), icon: 'undo' }
}

/** Creates an empty flow. For a template, opens the sample shop's existing flow. */
export function createFlow(templateId: string | null): FlowResult {
  if (templateId !== null) {
    const flow = flowNow(templateId)
    return flow ? { ok: true, route: ROUTES.flow(flow.id) } : NOTHING
  }
  const { flows } = getState()
  const id = `rt-x${flows.length + 1}`
  const blank = { ...BLANK, channels: [...BLANK.channels], steps: [], triggerDef: null, ads: null }
  setState({ flows: [...flows, pageFlowOf({ ...blank, id })] })
  return opened(id)
}

export function setWait(flowId: string, index: number, amount: number, unit: WaitUnit): FlowResult {
  const flow = flowNow(flowId)
  const step = flow?.steps[index]
  if (!flow || step?.t !== 'wait') return NOTHING
  const n = amount || 1
  const steps = flow.steps.with(index, { ...step, n, unit, title: waitTitle(n, unit) })
  changeFlow(flow.id, { steps })
  return { ok: true, message: COPY.wait(delayWords(n, unit)) }
}

export function setStepText(flowId: string, index: number, patch: TextPatch): FlowResult {
  const flow = flowNow(flowId)
  const steps = flow && stepsWithText(flow.steps, index, patch)
  if (!steps) return NOTHING
  changeFlow(flow.id, { steps })
  const isEmail = flow.steps[index]?.t === 'email'
  return { ok: true, message: isEmail ? COPY.emailSaved : COPY.smsSaved }
}

export function setTrigger(flowId: string, choice: TriggerChoice): FlowResult {
  const flow = flowNow(flowId)
  if (!flow || isAdsFlow(flow)) return NOTHING
  const triggerDef = triggerDefOf(choice, flow.triggerDef)
  const steps = withTrigger(flow.steps, choice.title)
  changeFlow(flow.id, { trigger: choice.title, triggerDef, steps })
  loadPanelPeopleCount(triggerDef)
  return { ok: true }
}

const adsOf = ({ ads }: PageFlow): FlowAds => ads ?? NO_FLOW_ADS

export function setAds(flowId: string, input: FlowAdsPatch): FlowResult {
  const flow = flowNow(flowId)
  if (!flow || !isAdsFlow(flow)) return NOTHING
  changeFlow(flow.id, { ads: { ...adsOf(flow), ...adsPatchOf(input) } })
  return { ok: true }
}

/** Nothing is actually sent, so the address is optional. */
export const testSend = (to = ''): FlowResult => ({
  ok: true,
  message: to ? RETARGETING_COPY.test.sentTo(to) : RETARGETING_COPY.test.logged,
  icon: 'info',
})

export function toggleSignup(): FlowResult {
  const signupOn = !getState().signupOn
  setState({ signupOn })
  return { ok: true, message: STOREFRONT_COPY.form(signupOn, true) }
}

export function saveSignupForm(signupForm: SignupForm): FlowResult {
  setState({ signupForm })
  return { ok: true }
}
