import type { Insights, InsightsReply } from '@plivan/contract/records/insights.ts'
import type { MiniChartData } from '../../kit/charts/chart-data.ts'
import { fx, num, usd } from '../../lib/figures.ts'
import { DATA_COPY } from '../data-copy.ts'
import { rangeLabel } from '../entry/range-words.ts'
import { adsRangeOf } from '../figures/filters.ts'
import { roasOf } from '../figures/measures.ts'

const COPY = DATA_COPY.answerCharts

/** The operator's rating of an answer. */
export type Vote = 'good' | 'bad'

export interface AskResult {
  question: string
  /** Double asterisks mark bold text. */
  text: string
  bullets: readonly string[]
  /** True if the numbers were loaded when the answer arrived. */
  known: boolean
  chart: { title: string; chart: MiniChartData } | null
  failed?: boolean
  /** True if an earlier answer to the same question about the same numbers was reused. */
  fromCache?: boolean
}

/** Builds an answer with the chart that fits its question. Without numbers, there is no chart. */
export const askResultOf = (
  question: string,
  { text, bullets }: InsightsReply,
  insights?: Insights,
): AskResult => ({
  question,
  text,
  bullets,
  known: insights !== undefined,
  chart: insights ? answerChart(question.toLowerCase(), text, insights) : null,
})

export const askFailed = (question: string, reason: string): AskResult => ({
  question,
  text: DATA_COPY.ask.failed(reason),
  bullets: [],
  known: false,
  chart: null,
  failed: true,
})

const CAMPAIGNS_SHOWN = 5

function answerChart(question: string, text: string, insights: Insights): AskResult['chart'] {
  const { totals, campaigns, currency, campaignId } = insights
  const { spend, purchases, purchaseValue } = totals
  const chosen = campaigns.find(({ id }) => id === campaignId)
  // Nothing else on the board shows which campaign was chosen.
  const range = [rangeLabel(adsRangeOf(insights.range)), chosen?.name].filter(Boolean).join(' · ')
  const roas = fx(totals.roas ?? roasOf(totals))
  const asks = (...words: string[]) => words.some((word) => question.includes(word))
  const stat = (title: string, value: string, sub: string) => ({
    title,
    chart: { kind: 'stat', value, sub } as const,
  })

  if (asks('campaign') && campaigns.length > 0) return campaignsChart(insights)
  if (asks('spend', 'spent', 'budget', 'cost')) {
    return stat(COPY.spend(range), usd(spend, currency), COPY.boughtFor(purchases, roas))
  }
  if (asks('purchase', 'order', 'sale', 'bought', 'buy')) {
    return stat(COPY.purchases(range), num(purchases), COPY.worth(usd(purchaseValue, currency)))
  }
  if (asks('roas', 'return')) {
    return stat(COPY.roas(range), roas, `${usd(purchaseValue, currency)} ÷ ${usd(spend, currency)}`)
  }
  if (campaigns.length > 0) return campaignsChart(insights)
  return { title: COPY.fallback, chart: { kind: 'empty', message: text } }
}

const campaignsChart = ({ campaigns, currency }: Insights): AskResult['chart'] => ({
  title: COPY.campaigns,
  chart: {
    kind: 'hbars',
    rank: true,
    rows: campaigns
      .toSorted((a, b) => b.metrics.purchases - a.metrics.purchases)
      .slice(0, CAMPAIGNS_SHOWN)
      .map(({ name, metrics: { purchases, spend } }) => ({
        label: name,
        value: purchases,
        text: `${num(purchases)} · ${usd(spend, currency)}`,
      })),
  },
})
