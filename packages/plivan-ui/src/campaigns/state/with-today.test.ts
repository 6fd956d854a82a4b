import { expect, test } from 'vitest'
import { adAccountOf, type ShortAd } from '../../testing/ad-account.ts'
import { totalsOfMetrics } from '../entry/totals.ts'
import { withToday } from './with-today.ts'

test.each([
  ['never', {}, {}, 31],
  ['only today', {}, { shopSales: 2 }, 32],
  ['only before', { shopSales: 28 }, {}, 29],
  ['always', { shopSales: 28 }, { shopSales: 2 }, 30],
])('today’s orders are added where the shop has counted its own %s', (_, before, today, orders) => {
  const account = (ad: Omit<ShortAd, 'id'>) =>
    adAccountOf([{ id: 's', budget: 20, ads: [{ id: 'a', ...ad }] }])
  const { ads } = withToday(account({ sales: 30, ...before }), account({ sales: 1, ...today }))
  expect(ads.map(({ metrics }) => totalsOfMetrics(metrics, 1))).toMatchObject([
    { orders, sales: orders * 60, metaOrders: 31 },
  ])
})
