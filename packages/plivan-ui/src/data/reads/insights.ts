import type { Insights, InsightsQuery } from '@plivan/contract/records/insights.ts'
import { queryOptions } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { insightsFields, insightsQuery as insightsKey } from '../../core/api/query.ts'
import { keepQuery, queryClient } from '../../core/reads/query-client.ts'
import { isMetaQuery, useConnectionsStore } from '../../settings/entry/connections.ts'
import { refreshAfterMs } from '../figures/filters.ts'

const INSIGHTS = 'meta-insights'

// The figures include the orders of the shop only once it is connected.
useConnectionsStore.subscribe(({ connections: now }, { connections: before }) => {
  if (now && before && now.shopify?.status !== before.shopify?.status) {
    void queryClient.invalidateQueries({ predicate: isMetaQuery })
  }
})

/** Reloads the data for a range when it is stale. */
const aging = ({ range }: InsightsQuery) => ({
  staleTime: refreshAfterMs(range),
  refetchInterval: refreshAfterMs(range),
})

const known = new Map<string, ReturnType<typeof createInsights>>()

const createInsights = (query: InsightsQuery) =>
  keepQuery(
    queryOptions({
      queryKey: [INSIGHTS, insightsFields(query)],
      queryFn: ({ signal }) => api.meta.insights(query, signal),
      ...aging(query),
    }),
  )

/** The ads' figures over a range. Data and Home share the cached answers. */
export function insightsOf(query: InsightsQuery) {
  const key = insightsKey(query)
  const insights = known.get(key) ?? createInsights(query)
  known.set(key, insights)
  return insights
}

/** Questions that the figures can answer. */
export const questionsOf = (query: InsightsQuery) =>
  queryOptions({
    queryKey: ['meta-questions', insightsFields(query)],
    queryFn: async () => (await api.meta.questions(query)).questions,
    ...aging(query),
  })

/** A summary of the figures in a few sentences. */
export const summaryOf = (query: InsightsQuery) =>
  queryOptions({
    queryKey: ['meta-summary', insightsFields(query)],
    queryFn: async () => (await api.meta.summary(query)).text,
    ...aging(query),
  })

/** The campaigns of an account by id, from all answers that are not limited to one campaign. */
export function knownCampaigns(account: string | undefined) {
  const answers = queryClient.getQueriesData<Insights>({ queryKey: [INSIGHTS, { account }] })
  return new Map(
    answers.flatMap(([, answer]) =>
      answer && !answer.campaignId
        ? answer.campaigns.map(({ id, name }) => [id, name] as const)
        : [],
    ),
  )
}
