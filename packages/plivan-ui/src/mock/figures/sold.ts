import { mockOtherSources, mockSources } from '../../data/entry/sales-sources.ts'

interface Sold {
  sales: number
  orders: number
}

/** The sales of each marketing channel over 30 days. The totals match the shop's series. */
const MARKETING: Record<(typeof mockSources)[number]['id'], Sold> = {
  ads: { sales: 946, orders: 36 },
  flows: { sales: 700, orders: 25 },
  google: { sales: 1214, orders: 9 },
  tiktok: { sales: 600, orders: 5 },
}

const OTHER: readonly Sold[] = [
  { sales: 410, orders: 8 },
  { sales: 215, orders: 5 },
]

/** The marketing channels with their sales over 30 days. */
export const soldByMarketing = mockSources.map((source) => ({ ...source, ...MARKETING[source.id] }))

/** The shop's other channels with their sales over 30 days. */
export const soldByOtherChannels = mockOtherSources.map(({ name }, at) => ({
  id: `other-${at}`,
  name,
  ...(OTHER[at] ?? { sales: 0, orders: 0 }),
}))
