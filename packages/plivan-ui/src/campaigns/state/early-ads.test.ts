import { expect, test } from 'vitest'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { adAccountOf } from '../../testing/ad-account.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { loadTree, LONG_RANGE } from '../entry/meta-tree.ts'
import { earlyAdsNow } from './early-ads.ts'

test('an ad that was published after the longer range was read is spared too', async () => {
  const table = {
    slug: 'table',
    name: 'Table',
    imageUrl: null,
    link: null,
    price: 30_000,
    currency: 'USD',
  }
  installServer((request) => {
    if (request.startsWith('GET /api/products')) return answer({ products: [table] })
    const isNewer = request.includes('range=last_30d')
    const seller = { id: 'seller', spend: 90, sales: 30 }
    const ads = isNewer ? [seller, { id: 'new', spend: 60 }] : [seller]
    const account = adAccountOf([{ id: 's', budget: 20, ads }])
    for (const ad of account.ads) ad.creative = { product: 'table' }
    return answer(account)
  })
  await useProductsStore.getState().load()
  for (const range of [LONG_RANGE, 'today', undefined]) await loadTree(range)
  expect(earlyAdsNow([])).toEqual(new Set(['new']))
})
