import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import { HOUR, MINUTE } from '../../lib/times.ts'

/** The ranges of the Data page, shortest first. All but today end yesterday. */
export const ADS_RANGES = ['today', 'yesterday', '7', '14', '30'] as const

/** How long after a click on an ad, or after a view, a purchase is still attributed to it. */
const ATTRIBUTION_TO_META = {
  '7d': 'click_7d',
  '1d': 'click_1d',
  view: 'view_1d',
} as const

export type AdsRange = (typeof ADS_RANGES)[number]
type AdsAttribution = keyof typeof ATTRIBUTION_TO_META
/** Compares with the period before, or with the same days a week earlier. */
export type AdsCompare = 'pop' | 'wow'
type AdsBreakdown = 'day' | 'age' | 'country'

export const ALL_CAMPAIGNS = 'all'

/** The filters and view options of the Data page. */
export interface AdsFilters {
  range: AdsRange
  /** `ALL_CAMPAIGNS` or a campaign id. */
  campaign: string
  compare: AdsCompare
  attribution: AdsAttribution
  /** The figure that the chart draws. */
  metric: string
  breakdown: AdsBreakdown
  /** The campaigns that show their ad sets, by id. */
  open: Readonly<Record<string, boolean>>
  /** Lists all changes, not only the first few. */
  pulseAll: boolean
}

/** Converts a range to Meta's name for it. */
const metaRangeOf = (range: AdsRange) => (Number(range) > 0 ? `last_${range}d` : range)

export const adsRangeOf = (metaRange: string): AdsRange =>
  ADS_RANGES.find((range) => metaRangeOf(range) === metaRange) ?? '30'

const RANGE_DAYS: Readonly<Record<string, number>> = {
  today: 1,
  yesterday: 1,
  last_2d: 2,
  last_3d: 3,
  last_7d: 7,
  last_14d: 14,
  last_30d: 30,
}

export const rangeDays = (metaRange: string) => RANGE_DAYS[metaRange] ?? 90

/** Without `account`, the figures are for the connected account. */
export function metaQueryOf(
  { range, campaign, compare, attribution }: AdsFilters,
  account: string | null = null,
): InsightsQuery {
  return {
    range: metaRangeOf(range),
    attribution: ATTRIBUTION_TO_META[attribution],
    compare: compare === 'pop' ? 'period' : 'week',
    ...(campaign && campaign !== ALL_CAMPAIGNS && { campaign }),
    ...(account !== null && { account }),
  }
}

/** How long figures stay current. Figures of past days change only through late purchases. */
export const refreshAfterMs = (metaRange: string) => (metaRange === 'today' ? 5 * MINUTE : HOUR)
