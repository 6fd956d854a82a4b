import { sentCount } from '../records/results.ts'
import { estimateOf } from './estimates.ts'
import { isFlowLive, liveFlows, type RetargetingSnapshot } from './snapshot.ts'

/** What the live flows have done, and what those that are off might bring. */
export function retargetingTotals(data: RetargetingSnapshot) {
  const totals = { recovered: 0, back: 0, reached: 0, emails: 0, sms: 0, waiting: 0 }
  for (const flow of liveFlows(data)) {
    totals.recovered += flow.recovered
    totals.back += flow.back
    totals.reached += flow.reached
    totals.emails += flow.sends?.emails ?? 0
    totals.sms += flow.sends?.sms ?? 0
    if (flow.sends) continue
    for (const step of flow.steps) {
      if ('stats' in step) totals[step.t === 'sms' ? 'sms' : 'emails'] += sentCount(step.stats)
    }
  }
  for (const flow of data.flows) {
    if (!isFlowLive(data, flow)) totals.waiting += estimateOf(data, flow)?.amount ?? 0
  }
  return totals
}
