import type { Insights, InsightsQuery } from '@plivan/contract/records/insights.ts'
import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { accountClock, addDays, META_DEFAULT_TIME_ZONE } from './account-clock.ts'
import { rangeDays } from './filters.ts'

export const EMPTY_METRICS: MetaMetrics = {
  spend: 0,
  impressions: 0,
  reach: 0,
  clicks: 0,
  linkClicks: 0,
  purchases: 0,
  purchaseValue: 0,
  addToCarts: 0,
}

/** Figures to show until the first answer arrives. */
export function emptyInsights(
  query: InsightsQuery,
  now: Date,
  timeZone = META_DEFAULT_TIME_ZONE,
): Insights {
  const { range, attribution, compare, campaign } = query
  const { day, hour } = accountClock(now, timeZone)
  const days = rangeDays(range)
  const until = range === 'today' ? day : addDays(day, -1)
  const since = addDays(until, 1 - days)
  const shift = compare === 'week' ? -7 : -days
  return {
    accountId: '',
    currency: 'USD',
    timeZone,
    range,
    attribution,
    compare,
    campaignId: campaign ?? null,
    since,
    until,
    previousSince: addDays(since, shift),
    previousUntil: addDays(until, shift),
    hourly: range === 'today' || range === 'yesterday',
    nowHour: range === 'today' ? hour : null,
    totals: EMPTY_METRICS,
    previous: EMPTY_METRICS,
    series: [],
    previousSeries: [],
    campaigns: [],
    ads: [],
    byDay: [],
    byAgeGender: [],
    byCountry: [],
  }
}
