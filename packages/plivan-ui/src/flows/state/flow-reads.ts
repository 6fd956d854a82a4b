import { type QueryFunction, type QueryKey, queryOptions } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { queryClient, refetchQuery, readStateOf } from '../../core/reads/query-client.ts'
import { createSignal } from '../../core/signal.ts'

/** The first part of all query keys for flows. */
export const FLOW_READS = 'flows'

const RECENT_SENDS_HOURS = 24

export const flowSends = (id: string) =>
  queryOptions({
    queryKey: [FLOW_READS, 'sends', id],
    queryFn: () => api.flows.sends(id),
    gcTime: Infinity,
  })

export const recentSends = queryOptions({
  queryKey: [FLOW_READS, 'recent'],
  queryFn: () => api.flows.recentSends(RECENT_SENDS_HOURS),
  gcTime: Infinity,
})

/** The figures of a campaign that a flow's ads run in, or of the whole ad account. */
export const flowInsights = (campaignId: string | null) =>
  queryOptions({
    queryKey: [FLOW_READS, 'insights', campaignId],
    queryFn: ({ signal }) =>
      api.meta.insights(
        {
          range: 'last_30d',
          attribution: 'click_7d',
          compare: 'period',
          ...(campaignId && { campaign: campaignId }),
        },
        signal,
      ),
    gcTime: Infinity,
  })

const changes = createSignal()
let version = {}
queryClient.getQueryCache().subscribe(({ type, query }) => {
  if (type !== 'updated' || query.queryKey[0] !== FLOW_READS) return
  version = {}
  changes.emit()
})

/** Notifies its subscribers when any of these reads has changed. */
export const flowReads = { getState: () => version, subscribe: changes.subscribe }

/**
 * Reads the data unless the cached answer is fresh, or always with `force`. Never throws: it
 * returns the error, or null.
 */
export async function readFlowData<Data, Key extends QueryKey>(
  query: { queryKey: Key; queryFn?: QueryFunction<Data, Key> },
  force: boolean,
): Promise<unknown> {
  await (force ? refetchQuery(query) : queryClient.prefetchQuery(query))
  return queryClient.getQueryState(query.queryKey)?.error ?? null
}

export const flowReadState = ({ queryKey }: { queryKey: QueryKey }) =>
  readStateOf(queryClient.getQueryState(queryKey))
