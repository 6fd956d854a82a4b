import type { Insights } from '@plivan/contract/records/insights.ts'
import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { monthDay } from '../../lib/dates.ts'
import { fx, money2, pct, usd } from '../../lib/figures.ts'
import { dashUnless } from '../../lib/words.ts'
import { DATA_COPY } from '../data-copy.ts'
import { daysSince, localDay } from './account-clock.ts'
import { EMPTY_METRICS } from './empty-insights.ts'
import type { AdsFilters } from './filters.ts'

const COPY = DATA_COPY.breakdown

/** The maximum number of days listed. */
const BREAKDOWN_DAYS = 14

type BreakdownRow = ReturnType<typeof breakdownRowOf>

export interface BreakdownTable {
  by: AdsFilters['breakdown']
  head: string
  /** Names the days that are listed if the table leaves some out. Otherwise empty. */
  meta: string
  rows: BreakdownRow[]
}

interface Part {
  name: string
  metrics: MetaMetrics
}

/** The figures by day, by age and gender, or by country. */
export function realBreakdown(
  insights: Insights,
  { breakdown: by }: Pick<AdsFilters, 'breakdown'>,
): BreakdownTable {
  const { parts, meta = '' } = PARTS[by](insights)
  const spend = sumMetricRows(parts.map(({ metrics }) => metrics)).spend
  const listed = parts.slice(0, by === 'day' ? BREAKDOWN_DAYS : undefined)
  const rows = listed.map(({ name, metrics }) =>
    breakdownRowOf(name, metrics, spend, insights.currency),
  )
  return { by, head: COPY.heads[by], meta, rows }
}

const PARTS: Record<
  AdsFilters['breakdown'],
  (insights: Insights) => { parts: Part[]; meta?: string }
> = {
  day({ hourly, range, until, totals, since, byDay }) {
    if (hourly) {
      const day = range === 'today' ? DATA_COPY.chart.today : DATA_COPY.chart.yesterday
      return { parts: [{ name: `${day} · ${monthDay(localDay(until))}`, metrics: totals }] }
    }
    const newestFirst = byDay.toSorted((a, b) => daysSince(since, b.at) - daysSince(since, a.at))
    return {
      parts: newestFirst.map(({ at, metrics }) => ({ name: monthDay(localDay(at)), metrics })),
      meta: byDay.length > BREAKDOWN_DAYS ? COPY.lastDays(BREAKDOWN_DAYS) : '',
    }
  },
  age: ({ byAgeGender }) => ({
    parts: othersLast(byAgeGender.map((row) => ({ name: ageGenderName(row), ...row }))),
  }),
  country: ({ byCountry }) => ({
    parts: othersLast(
      byCountry.map(({ key, country, metrics }) => ({
        name: key === 'other' ? '' : countryName(country ?? key),
        metrics,
      })),
    ),
  }),
}

/** Sorts the parts by spend, highest first. Merges those without a name into one last row. */
function othersLast(parts: Part[]) {
  const named = parts.filter(({ name }) => name).toSorted(bySpend)
  const others = parts.filter(({ name }) => !name).map(({ metrics }) => metrics)
  return others.length > 0
    ? [...named, { name: COPY.other, metrics: sumMetricRows(others) }]
    : named
}

const bySpend = (a: Part, b: Part) => b.metrics.spend - a.metrics.spend

/** Empty when Meta does not know the age. */
function ageGenderName({ age, gender }: Insights['byAgeGender'][number]) {
  if (!age || age === 'unknown') return ''
  const genders: Readonly<Record<string, string>> = COPY.genders
  return `${genders[gender] ?? COPY.unknownGender} · ${age}`
}

let regions: Intl.DisplayNames | undefined

function countryName(code: string) {
  try {
    regions ??= new Intl.DisplayNames('en', { type: 'region' })
    return regions.of(code.toUpperCase()) ?? code
  } catch {
    return code
  }
}

/** Adds up the rows. Leaves out figures that cannot be added, such as rates. */
export const sumMetricRows = (rows: readonly MetaMetrics[]) =>
  rows.reduce(
    (sum, row) => ({
      spend: sum.spend + row.spend,
      impressions: sum.impressions + row.impressions,
      reach: sum.reach + row.reach,
      clicks: sum.clicks + row.clicks,
      linkClicks: sum.linkClicks + row.linkClicks,
      purchases: sum.purchases + row.purchases,
      purchaseValue: sum.purchaseValue + row.purchaseValue,
      addToCarts: sum.addToCarts + row.addToCarts,
    }),
    EMPTY_METRICS,
  )

export function breakdownRowOf(
  name: string,
  { spend, impressions, clicks, purchases, purchaseValue, addToCarts }: MetaMetrics,
  spendBase: number,
  currency: string,
) {
  const ratio = (part: number, whole: number) => (whole > 0 ? part / whole : 0)
  return {
    name,
    /** Percentage of the total spend. */
    share: Math.round(ratio(spend * 100, spendBase)),
    spend: usd(spend, currency),
    purchases,
    roas: fx(ratio(purchaseValue, spend)),
    cpa: dashUnless(money2(ratio(spend, purchases), currency), purchases > 0),
    cpm: money2(ratio(spend * 1000, impressions), currency),
    ctr: pct(ratio(clicks * 100, impressions)),
    carts: addToCarts,
  }
}
