import { specRoute } from '../../core/legacy-address.ts'
import { ROUTES } from '../../core/routes.ts'
import { DATA_COPY } from '../../data/data-copy.ts'
import type { HomeRange } from '../../data/entry/home-ranges.ts'
import { EMPTY_METRICS } from '../../data/figures/empty-insights.ts'
import type { buildRealHomeAnalytics } from '../../data/home/home-analytics.ts'
import { homeChartOf } from '../../data/home/home-chart.ts'
import { homeRealWindow } from '../../data/home/home-dates.ts'
import { realHomeFunnel } from '../../data/home/home-funnel.ts'
import {
  formatHomeMetric,
  HOME_METRICS,
  type HomeMetric,
  homeMetricLabel,
} from '../../data/home/home-measures.ts'
import { money2 } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import { dayValue } from '../figures/series.ts'
import { soldByMarketing, soldByOtherChannels } from '../figures/sold.ts'
import {
  datesOver,
  homeDelta,
  homeVsLine,
  homeVsShort,
  windowOf,
  windowRatio,
} from '../figures/windows.ts'
import { buildMockCreatives } from '../shop/creatives.ts'
import { drawingOf } from '../shop/drawings.ts'
import { buildMockCreativePerf } from './creative-perf.ts'

const COPY = DATA_COPY.home

type HomeAnalytics = ReturnType<typeof buildRealHomeAnalytics>

const CURRENCY = 'USD'

/** The sample sales and orders come from all marketing channels, not from Meta alone. */
const SUBS: Partial<Record<HomeMetric, string>> = {
  sales: 'From marketing',
  orders: 'From marketing',
}

/**
 * The ad funnel over 30 days: how many people saw an ad, and how many of them took each further
 * step.
 */
const mockFunnel = { reach: 13_400, linkClicks: 827, addToCarts: 94, purchases: 36 }

export function buildHomeAnalytics(range: HomeRange, metric: HomeMetric, now: Date): HomeAnalytics {
  const window = homeWindowLabel(range, now)
  return {
    range,
    metric,
    vsLine: homeVsLine(range, now),
    window,
    creativesWindow: `Orders · ${window.toLowerCase()}`,
    kpis: homeKpis(range, now),
    chart: homeChart(metric, range, now),
    breakdown: homeBreakdown(range, now),
    creatives: homeCreatives(range, now),
    funnel: homeFunnel(range, now),
    firstPartyNote: null,
  }
}

const homeWindowLabel = (range: HomeRange, now: Date) =>
  homeRealWindow(range, datesOver(range, now))

const homeKpis = (range: HomeRange, now: Date): HomeAnalytics['kpis'] =>
  HOME_METRICS.map((metric) => {
    const delta = homeDelta(metric, range, now)
    return {
      metric,
      label: homeMetricLabel(metric),
      sub: SUBS[metric] ?? COPY.measures[metric].sub,
      value: formatHomeMetric(metric, delta.cur, CURRENCY),
      delta,
    }
  })

function homeChart(metric: HomeMetric, range: HomeRange, now: Date): HomeAnalytics['chart'] {
  const { start, before, hour } = windowOf(range, now)
  /** For a single day, the value up to hour `x`. For a longer range, the value of day `x`. */
  const lineFrom = (first: number) => (x: number) =>
    hour === null ? dayValue(metric, first + x, 24) : dayValue(metric, first, x)
  return homeChartOf({
    metric,
    currency: CURRENCY,
    dates: datesOver(range, now),
    delta: homeDelta(metric, range, now),
    against: homeVsShort(range, now),
    hour,
    cur: lineFrom(start),
    prev: lineFrom(before),
  })
}

/** The sales by channel. */
function homeBreakdown(range: HomeRange, now: Date): HomeAnalytics['breakdown'] {
  const ratio = windowRatio(range, now)
  const scaled = ({ sales, orders }: Sold) => ({
    sales: Math.round(sales * ratio),
    orders: Math.round(orders * ratio),
  })
  const marketing = soldByMarketing.map(({ id, name, ico, route, ...sold }) => ({
    id,
    name,
    ico,
    route: specRoute(route),
    ...scaled(sold),
  }))
  const other = soldByOtherChannels.map(({ id, name, ...sold }) => ({
    id,
    name,
    ico: null,
    route: null,
    ...scaled(sold),
  }))
  const marketingTotal = totalOf(marketing)
  const total = totalOf([...marketing, ...other])
  const share = total.sales > 0 ? (marketingTotal.sales / total.sales) * 100 : 0
  return {
    window: homeWindowLabel(range, now),
    marketing,
    marketingTotal,
    other,
    total,
    share: `${Math.round(share)}% from marketing`,
    currency: CURRENCY,
  }
}

interface Sold {
  sales: number
  orders: number
}

const totalOf = (rows: readonly Sold[]) =>
  rows.reduce(
    (sum, { sales, orders }) => ({ sales: sum.sales + sales, orders: sum.orders + orders }),
    { sales: 0, orders: 0 },
  )

/** The best-selling creatives. */
function homeCreatives(range: HomeRange, now: Date): HomeAnalytics['creatives'] {
  const ratio = windowRatio(range, now)
  const creatives = buildMockCreatives(now)
  const rows = buildMockCreativePerf(now).map((perf) => ({
    ...perf,
    orders: Math.max(Math.round(perf.orders * ratio), 1),
  }))
  const top = Math.max(...rows.map(({ orders }) => orders))
  return rows.map(({ id, orders, cpo, where }) => {
    const { title = '', art = 'pet' } = creatives.find((one) => one.id === id) ?? {}
    return {
      id,
      title,
      art,
      image: drawingOf(art),
      orders,
      sub: cpo === undefined ? 'from a post' : COPY.perOrder(money2(cpo, CURRENCY)),
      width: Math.round((orders / top) * 1000) / 10,
      size: null,
      hint: [title, plural(orders, 'order'), where].join(' · '),
      route: ROUTES.library,
    }
  })
}

/** How many of the people reached by the ads went on to buy. */
function homeFunnel(range: HomeRange, now: Date): HomeAnalytics['funnel'] {
  const ratio = windowRatio(range, now)
  const steps = Object.entries(mockFunnel).map(([step, count]) => [step, Math.round(count * ratio)])
  return realHomeFunnel({ ...EMPTY_METRICS, ...Object.fromEntries(steps) }, false)
}
