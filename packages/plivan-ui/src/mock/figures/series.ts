import { intSeries, rng, scaleTo, shape, sumOf } from './draws.ts'

/** The results of marketing over the last 30 days, in dollars and orders. */
export const mockKpis = { marketing: { fromMarketing: 3460, mktOrders: 75, spend: 285 } }

/** Series with one number per day. "adsales" are the sales from ads. */
type SeriesKind = 'sales' | 'orders' | 'spend' | 'adsales'

/** Includes the derived figures: return on ad spend and cost per order. */
export type SeriesFigure = SeriesKind | 'roas' | 'cpo'

const RUN_DAYS = [90, 30, 30, 30]

type Run = readonly [seed: number, noise: number, total: number]

const RUNS: Record<SeriesKind, readonly Run[]> = {
  sales: [
    [101, 0.5, 6400],
    [102, 0.3, 2500],
    [103, 0.3, 2960],
    [104, 0.5, mockKpis.marketing.fromMarketing],
  ],
  orders: [
    [201, 0.5, 130],
    [202, 0.3, 52],
    [203, 0.3, 61],
    [204, 0.5, mockKpis.marketing.mktOrders],
  ],
  spend: [
    [301, 0.2, 540],
    [302, 0.1, 210],
    [303, 0.1, 240],
    [304, 0.2, mockKpis.marketing.spend],
  ],
  adsales: [
    [401, 0.5, 1700],
    [402, 0.3, 640],
    [403, 0.3, 780],
    [404, 0.5, 946],
  ],
}

/** The shop's figures for half a year, oldest day first. */
function buildSeries(): Record<SeriesKind, readonly number[]> {
  const daysOf = (kind: SeriesKind) =>
    RUNS[kind].flatMap(([seed, noise, total], run) => {
      const drawn = shape(seed, RUN_DAYS[run] ?? 0, noise)
      return kind === 'orders' ? intSeries(drawn, total) : scaleTo(drawn, total)
    })
  return {
    sales: daysOf('sales'),
    orders: daysOf('orders'),
    spend: daysOf('spend'),
    adsales: daysOf('adsales'),
  }
}

const SERIES = buildSeries()

/** The index of today in the series. */
export const TODAY = sumOf(RUN_DAYS) - 1

const ofDay = (kind: SeriesKind, day: number) => SERIES[kind][day] ?? 0

/** The weight of each hour of a day: people buy in the evening, while ads spend more evenly. */
const HOUR_WEIGHTS = {
  sales: [2, 1, 1, 1, 1, 1, 2, 3, 4, 5, 6, 6, 7, 6, 5, 5, 6, 7, 9, 10, 10, 8, 5, 3],
  spend: [2, 1, 1, 1, 1, 2, 3, 4, 5, 5, 5, 5, 6, 6, 6, 6, 6, 6, 7, 7, 6, 5, 4, 3],
}

const hourShares = new Map<string, readonly number[]>()

/** Each hour's share of a day's total. */
function hourWeights(kind: keyof typeof HOUR_WEIGHTS, day: number) {
  const key = `${kind}${day}`
  const known = hourShares.get(key)
  if (known) return known
  const next = rng(9001 + 31 * day + (kind === 'spend' ? 7 : 0))
  const shares = scaleTo(
    HOUR_WEIGHTS[kind].map((weight) => weight * (0.55 + 0.9 * next())),
    1,
  )
  hourShares.set(key, shares)
  return shares
}

/** The share of a day's total that is reached by a given hour. The current hour counts in part. */
function shareAt(kind: keyof typeof HOUR_WEIGHTS, day: number, hour: number) {
  if (hour >= 24) return 1
  const weights = hourWeights(kind, day)
  const begun = Math.floor(hour)
  return sumOf(weights.slice(0, begun)) + (weights[begun] ?? 0) * (hour - begun)
}

/** The share of orders that came from ads. */
const FROM_ADS = 0.48

/** A day's figure up to a given hour. Null if it would require a division by zero. */
export function dayValue(figure: SeriesFigure, day: number, hour: number): number | null {
  switch (figure) {
    case 'roas': {
      const spend = ofDay('spend', day) * shareAt('spend', day, hour)
      return spend > 0.005 ? (ofDay('adsales', day) * shareAt('sales', day, hour)) / spend : null
    }
    case 'cpo': {
      const orders = Math.round(ofDay('orders', day) * shareAt('sales', day, hour)) * FROM_ADS
      return orders === 0 ? null : (ofDay('spend', day) * shareAt('spend', day, hour)) / orders
    }
    case 'orders':
      return Math.round(ofDay(figure, day) * shareAt('sales', day, hour))
    case 'spend':
      return ofDay(figure, day) * shareAt(figure, day, hour)
    case 'sales':
    case 'adsales':
      return ofDay(figure, day) * shareAt('sales', day, hour)
  }
}

/** A figure over several days. Null if it would require a division by zero. */
export function aggregate(figure: SeriesFigure, start: number, days: number): number | null {
  const sum = (kind: SeriesKind) => sumOf(SERIES[kind].slice(Math.max(start, 0), start + days))
  const ratio = (part: number, whole: number) => (whole === 0 ? null : part / whole)
  if (figure === 'roas') return ratio(sum('adsales'), sum('spend'))
  if (figure === 'cpo') return ratio(sum('spend'), sum('orders') * FROM_ADS)
  return sum(figure)
}
