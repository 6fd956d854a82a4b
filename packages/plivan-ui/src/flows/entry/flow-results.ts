import type { FlowResults } from '@plivan/contract/records/flow.ts'
import { queryOptions } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { DEFAULT_CURRENCY } from '../../lib/affixes.ts'
import { FLOW_READS } from '../state/flow-reads.ts'

/** The results of the flows over a range of days, such as "last_7d". */
export const flowResultsOver = (range: string) =>
  queryOptions({
    queryKey: [FLOW_READS, 'results', range],
    queryFn: () => api.flows.results(range),
    // The list of flows reads the result without mounting the query, which would otherwise expire.
    gcTime: Infinity,
  })

/** The sales from the flows, for pages that compare them with other sources. */
export function flowsSalesOf(answer: FlowResults | null | undefined) {
  if (!answer) return null
  const { recovered, orders } = answer.total
  return { recovered, orders, currency: answer.currency ?? DEFAULT_CURRENCY }
}
