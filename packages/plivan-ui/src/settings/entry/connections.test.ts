import { expect, test } from 'vitest'
import { adAccount } from '../../core/reads/ad-account.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { loadConnections, reloadConnections } from './connections.ts'

const connect = (adAccountId: string) =>
  installServer(() => answer({ meta: { status: 'connected', adAccountId } }))
const held = () => queryClient.getQueryData(adAccount.queryKey)?.accountId

test('the data of an ad account is cleared once another one is connected', async () => {
  connect('1')
  await loadConnections()
  const account = { accountId: '1', currency: 'USD', spendCap: null, amountSpent: null }
  queryClient.setQueryData(adAccount.queryKey, account)
  await reloadConnections()
  expect(held()).toBe('1')

  connect('2')
  await reloadConnections()
  expect(held()).toBeUndefined()
})
