import { expect, test } from 'vitest'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { adAccountOf, type ShortAd } from '../../testing/ad-account.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { loadTree, LONG_RANGE } from '../entry/meta-tree.ts'
import { earlyAdsNow } from './early-ads.ts'

test('an ad for an expensive product is spared if it is new, or sells well but rarely', async () => {
  const table = {
    slug: 'table',
    name: 'Table',
    imageUrl: null,
    link: null,
    price: 30_000,
    currency: 'USD',
  }
  const old = [
    { id: 'mug', spend: 90, sales: 30 },
    { id: 'old', spend: 130 },
  ]
  const good = { sales: 6, basket: 300 }
  const ranges: Record<string, ShortAd[]> = {
    last_30d: [
      ...old,
      { id: 'rare', spend: 90 },
      { id: 'stopped', spend: 400 },
      { id: 'new', spend: 60 },
    ],
    // Read before the new ad was published.
    [LONG_RANGE]: [
      ...old,
      { id: 'rare', spend: 300, ...good },
      { id: 'stopped', spend: 500, ...good },
    ],
  }
  installServer((request) => {
    if (request.startsWith('GET /api/products')) return answer({ products: [table] })
    const [, range = ''] = /range=(\w+)/.exec(request) ?? []
    const account = adAccountOf([{ id: 's', budget: 20, ads: ranges[range] ?? [] }])
    for (const ad of account.ads) {
      if (ad.id !== 'mug') ad.creative = { product: 'table' }
      if (ad.id !== 'new') ad.createdTime = '2020-01-01T12:00:00Z'
    }
    return answer(account)
  })
  await useProductsStore.getState().load()
  await loadTree()
  // Any of these may have sold well before this month.
  expect(earlyAdsNow([])).toEqual(new Set(['old', 'rare', 'new']))
  for (const range of [LONG_RANGE, 'today']) await loadTree(range)
  expect(earlyAdsNow([])).toEqual(new Set(['rare', 'new']))
})
