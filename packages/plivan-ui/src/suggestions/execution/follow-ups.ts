import { derive } from '../../core/adapters/derive.ts'
import { benchmarkEstimateNote } from '../../flows/entry/estimates.ts'
import { firstMessage } from '../../flows/entry/first-message.ts'
import { givesDiscount, waitingFlows } from '../../flows/entry/home-flows.ts'
import { retargeting, retargetingSource } from '../../flows/entry/retargeting.ts'
import { resultsCurrency } from '../../flows/entry/snapshot.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import type { Flows } from './flows.ts'

/** Adapts the shop's own flows to what the picks need. */
export function followUps(): Flows {
  const { getSnapshot, subscribe } = derive([retargetingSource], () => {
    const data = retargeting().getSnapshot()
    return {
      flowsStatus: data.flowsStatus ?? 'ready',
      waiting: waitingFlows(data).map(({ flow, count, days, event, when }) => ({
        flow: { id: flow.id, name: flow.name },
        count,
        event,
        when,
        discount: givesDiscount(flow),
        estimate: benchmarkEstimateNote(flow, count, resultsCurrency(data)),
        firstMessage: firstMessage(flow),
        why: SUGGESTIONS_COPY.flow.why(count, event, days),
      })),
    }
  })
  return {
    getSnapshot,
    subscribe,
    load: () => retargeting().load(),
    reload: async () => retargeting().reload?.(),
    turnOn: (flowId) => retargeting().turnOn(flowId),
    turnOff: (flowId) => retargeting().turnOff(flowId),
  }
}
