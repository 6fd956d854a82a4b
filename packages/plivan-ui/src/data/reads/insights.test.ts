import { expect, test } from 'vitest'
import { queryClient } from '../../core/reads/query-client.ts'
import { reloadConnections } from '../../settings/entry/connections.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { emptyInsights } from '../figures/empty-insights.ts'
import { insightsOf } from './insights.ts'

const readConnections = (shopify: string) => {
  installServer(() => answer({ meta: { status: 'connected' }, shopify: { status: shopify } }))
  return reloadConnections()
}

test('figures without the shop’s orders are outdated once the shop is connected', async () => {
  await readConnections('disconnected')
  const query = { range: 'last_7d', attribution: 'click_7d', compare: 'week' } as const
  const { queryKey } = insightsOf(query)
  queryClient.setQueryData(queryKey, emptyInsights(query, new Date()))
  await readConnections('disconnected')
  const isOutdated = () => queryClient.getQueryState(queryKey)?.isInvalidated
  expect(isOutdated()).toBe(false)
  await readConnections('connected')
  expect(isOutdated()).toBe(true)
})
