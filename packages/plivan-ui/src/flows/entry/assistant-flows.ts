import { isAdsFlow } from '../records/page-flow.ts'
import { triggerPeople } from '../records/panel.ts'
import { retargeting } from './retargeting.ts'
import { isFlowLive, isStored, resultsCurrency, type RetargetingSnapshot } from './snapshot.ts'

export const loadFlows = () => retargeting().load()
export const turnFlowOn = (flowId: string) => retargeting().turnOn(flowId)
export const assistantFlowsNow = () => assistantFlowsOf(retargeting().getSnapshot())

/** The shop's own flows in the form that the assistant gets. Unchanged templates are left out. */
export const assistantFlowsOf = (data: RetargetingSnapshot) =>
  data.flows.filter(isStored).map((flow) => ({
    id: flow.id,
    name: flow.name,
    template: flow.template ?? null,
    live: isFlowLive(data, flow),
    ads: isAdsFlow(flow),
    trigger: flow.trigger,
    triggerDef: flow.triggerDef ?? null,
    people: countOf(triggerPeople(data.panel, flow)),
    reached: flow.reached,
    back: flow.back,
    recovered: flow.recovered,
    currency: resultsCurrency(data),
  }))

const countOf = (people: ReturnType<typeof triggerPeople>) =>
  people && people.count !== null ? { count: people.count, days: people.days } : null
