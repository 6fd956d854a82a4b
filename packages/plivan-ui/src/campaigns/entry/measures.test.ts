import { expect, test } from 'vitest'
import { bestAudienceOf } from './audiences.ts'
import { costPerOrderByFormat, costPerOrderOfRender } from './cost-per-order.ts'
import { totalsOfMetrics } from './totals.ts'

const metrics = (spend: number, purchases: number) => ({
  spend,
  purchases,
  impressions: 0,
  reach: 0,
  clicks: 0,
  linkClicks: 0,
  purchaseValue: 0,
  addToCarts: 0,
})
const ad = (id: string, kind: 'video' | 'image', spend: number, orders: number) => ({
  id,
  kind,
  totals: totalsOfMetrics(metrics(spend, orders), 1),
})

test('a Library item is measured over all its ads that still exist', () => {
  const ads = [ad('a', 'video', 30, 2), ad('b', 'video', 10, 0), ad('c', 'image', 9, 0)]
  const links = ['a', 'b', 'gone'].map((adId) => ({ adId, renderId: 'film' }))
  const all = [...links, { adId: 'c', renderId: 'picture' }]
  expect(costPerOrderOfRender(ads, all, 'film')).toEqual({ cpo: 20, orders: 2 })
  expect(costPerOrderOfRender(ads, all, 'picture')).toBeNull()
  expect(costPerOrderByFormat(ads, all)).toEqual([{ layout: 'video', cpo: 20, orders: 2 }])
})

test('the best audience has the lowest cost per purchase, and the first one wins a tie', () => {
  const adSet = (name: string, audiences: string[], spend: number, purchases: number) => ({
    id: name,
    campaignId: 'c',
    name,
    status: 'active',
    effectiveStatus: 'ACTIVE',
    dailyBudget: null,
    metrics: metrics(spend, purchases),
    targeting: {
      countries: [],
      interests: [],
      customAudiences: audiences,
      advantageAudience: false,
      publisherPlatforms: [],
      positions: [],
    },
  })
  const adsets = [
    adSet('Buyers', [], 40, 4),
    adSet('Mixed', ['Buyers', 'Visitors'], 20, 2),
    adSet('Cheap', ['Wholesale'], 5, 0),
  ]
  const audiences = ['Wholesale', 'Unknown', 'Visitors', 'Buyers'].map((name) => ({
    id: name,
    name,
  }))
  expect(bestAudienceOf(audiences, { adsets })).toEqual({ id: 'Visitors', cpo: 10, orders: 2 })
})
