import { sentCount } from '../records/results.ts'
import { estimateOf } from './estimates.ts'
import { isFlowLive, type RetargetingSnapshot } from './snapshot.ts'

/**
 * The totals of the live flows, the messages sent by all flows, and the estimated revenue of those
 * that are off.
 */
export function retargetingTotals(data: RetargetingSnapshot) {
  const totals = { recovered: 0, back: 0, reached: 0, emails: 0, sms: 0, waiting: 0 }
  for (const flow of data.flows) {
    const { sends, steps, recovered, back, reached } = flow
    const live = isFlowLive(data, flow)
    if (live) {
      totals.recovered += recovered
      totals.back += back
      totals.reached += reached
    } else totals.waiting += estimateOf(data, flow)?.amount ?? 0
    if (sends) {
      // Flows that are off count too, because their earlier messages have brought in money.
      totals.emails += sends.emails
      totals.sms += sends.sms
    } else if (live) {
      for (const step of steps) {
        if ('stats' in step) totals[step.t === 'sms' ? 'sms' : 'emails'] += sentCount(step.stats)
      }
    }
  }
  return totals
}
