import type { Insights } from '@plivan/contract/records/insights.ts'
import { plural } from '../../lib/words.ts'
import { DATA_COPY } from '../data-copy.ts'
import { type HomeRange, isOneDay } from '../entry/home-ranges.ts'
import { withUpdatedAt } from '../entry/range-words.ts'
import { type FlowsResults, NO_FLOWS } from '../entry/sales-sources.ts'
import { realHomeChart } from './home-chart.ts'
import { realHomeCreatives } from './home-creatives.ts'
import { homeRealWindow, vsLine } from './home-dates.ts'
import { realHomeFunnel } from './home-funnel.ts'
import {
  formatHomeMetric,
  HOME_METRICS,
  type HomeMetric,
  homeDeltaOf,
  homeMetricLabel,
  homeValueOf,
} from './home-measures.ts'
import { realHomeBreakdown } from './home-sources.ts'

const COPY = DATA_COPY.home

interface AnalyticsInput {
  insights: Insights
  range: HomeRange
  /** The figure that the chart draws. */
  metric: HomeMetric
  now: Date
  /** The name of the ad account, if the figures cover only one of several. */
  account?: string | undefined
  results?: FlowsResults
}

/** The figures of the company's Home, formatted for display. */
export function buildRealHomeAnalytics({ results = NO_FLOWS, ...input }: AnalyticsInput) {
  const { insights, range, metric, account } = input
  const { totals, currency, hourly, ads, fetchedAt, firstParty } = insights
  const window = homeRealWindow(range, insights)
  return {
    range,
    metric,
    vsLine: (account ? `${account} · ` : '') + withUpdatedAt(vsLine(range, insights), fetchedAt),
    window,
    creativesWindow: `${COPY.measures.orders.label} · ${window.toLowerCase()}`,
    kpis: realHomeKpis(insights),
    chart: realHomeChart(input),
    breakdown: realHomeBreakdown({ totals, window, currency, ...results }),
    creatives: realHomeCreatives(ads, currency),
    funnel: realHomeFunnel(totals, hourly || isOneDay(range)),
    /** Shown under the figures when the shop's own orders are not known. */
    firstPartyNote: firstParty?.available === false ? DATA_COPY.ordersMissing : null,
  }
}

const realHomeKpis = ({ totals, previous, currency, campaigns }: Insights) =>
  HOME_METRICS.map((metric) => {
    const delta = homeDeltaOf(metric, homeValueOf(metric, totals), homeValueOf(metric, previous))
    const isSpread = metric === 'spend' && campaigns.length > 0
    return {
      metric,
      label: homeMetricLabel(metric),
      sub: isSpread
        ? COPY.spentOn(plural(campaigns.length, 'campaign'))
        : COPY.measures[metric].sub,
      value: formatHomeMetric(metric, delta.cur, currency),
      delta,
    }
  })
