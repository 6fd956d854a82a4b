import { type Insights, InsightsSchema } from '@plivan/contract/records/insights.ts'

const metricsOf = (purchaseValue: number, purchases: number, spend: number) => ({
  purchaseValue,
  purchases,
  spend,
  impressions: 0,
  reach: 0,
  clicks: 0,
  linkClicks: 0,
  addToCarts: 0,
})

/** The server's figures for a week of ads, based on the value of each day's sales. */
export function weekOfAds(sales: Readonly<Record<string, number>>): Insights {
  const total = Object.values(sales).reduce((sum, one) => sum + one, 0)
  return InsightsSchema.parse({
    accountId: '1',
    currency: 'USD',
    timeZone: 'UTC',
    range: 'last_7d',
    attribution: 'click_7d',
    compare: 'period',
    campaignId: null,
    since: '',
    until: '',
    previousSince: '',
    previousUntil: '',
    hourly: false,
    nowHour: null,
    totals: metricsOf(total, 43, 735),
    previous: metricsOf(Math.round(total * 0.9), 39, 731),
    series: [],
    previousSeries: [],
    campaigns: [],
    ads: [],
    byDay: Object.entries(sales).map(([at, value]) => ({ at, metrics: metricsOf(value, 6, 105) })),
    byAgeGender: [],
    byCountry: [],
  })
}
