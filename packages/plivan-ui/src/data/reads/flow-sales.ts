import { FEATURE_LATER } from '../../core/feature-later.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { flowResultsOver, flowsSalesOf } from '../../flows/entry/flow-results.ts'
import { faceOf, sourceRowShown } from '../../frame/face.ts'
import { senderOf } from '../../settings/entry/sender.ts'
import { type FlowsResults, NO_FLOWS } from '../entry/sales-sources.ts'
import { followQuery } from './follow-query.ts'

interface Present {
  /** Meta's name for the range. */
  range: () => string
  isOpen: () => boolean
}

/**
 * Keeps the sales of the follow-up flows up to date for the days that a page shows, once there are
 * flows.
 */
export function followFlowSales(
  { range, isOpen }: Present,
  stores: Parameters<typeof followQuery>[1],
) {
  const sales = followQuery(
    () => ({ ...flowResultsOver(range()), enabled: FEATURE_LATER.retargeting && isOpen() }),
    stores,
  )
  return {
    ...sales,
    now(): FlowsResults {
      const { session } = usePlivan.getState()
      const isShown = FEATURE_LATER.retargeting && sourceRowShown({ id: 'flows' }, faceOf(session))
      const sold = isShown && flowsSalesOf(sales.getState()?.data)
      if (!sold || !session) return NO_FLOWS
      return { flows: sold, recording: senderOf(session).recording }
    },
  }
}
