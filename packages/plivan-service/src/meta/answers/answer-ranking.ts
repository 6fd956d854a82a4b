import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import { AD_FIGURES } from '../figures/tally.ts'
import type { AdBooks } from './ad-books.ts'
import { minSpendToJudge, type NamedRow } from './figures-in-words.ts'
import { kindOfFigure, type Metrics } from './figures.ts'
import type { Insights } from './insights-answer.ts'
import type { Level, Topic } from './read-question.ts'

const dayNames = new Intl.DateTimeFormat('en-US', {
  weekday: 'long',
  month: 'long',
  day: 'numeric',
  timeZone: 'UTC',
})

const LEVEL_WORDS: Record<Level, readonly [string, string]> = {
  campaigns: ['campaign', 'campaigns'],
  ads: ['ad', 'ads'],
  byDay: ['day', 'days'],
  products: ['product', 'products'],
  filmed: ['product', 'products with a video'],
}

/** Returns the campaigns, ads, days or products with their figures. */
export function rowsOf(level: Level, insights: Insights, books: AdBooks): NamedRow[] {
  if (level === 'byDay') {
    return insights.byDay.map(({ at, metrics }) => ({
      name: dayNames.format(new Date(at)),
      metrics,
    }))
  }
  if (level === 'campaigns' || level === 'ads') return insights[level]
  const ads = insights.ads.filter(({ media }) => level === 'products' || media === 'video')
  return productsIn(ads, books.productsOfAds())
}

/** Names the campaign, ad, day or product with the highest or lowest figure, and the next two. */
export function answerRanking(
  { figure, among, isLeast }: Extract<Topic, { kind: 'rank' }>,
  insights: Insights,
  { when, books }: { when: string; books: AdBooks },
): InsightsReply {
  const { of, write, say } = kindOfFigure(figure)
  const { currency, totals } = insights
  // With a small spend, a single purchase would make the return look excellent.
  const from = figure === 'roas' ? minSpendToJudge(currency) : 0
  const isBegun = insights.until === books.today && insights.since < books.today
  const isOnFullDays = isLeast && among === 'byDay' && isBegun
  const counted = isOnFullDays ? { ...insights, byDay: fullDays(insights, books) } : insights
  const shown = rowsOf(among, counted, books).filter(({ metrics }) => metrics.spend > from)
  const [first, ...others] = shown
    // Zero can be the lowest figure, but never the highest.
    .filter(({ metrics }) => (isLeast && totals.purchases > 0 ? of(metrics) != null : of(metrics)))
    .toSorted(
      (a, b) =>
        ((of(b.metrics) ?? 0) - (of(a.metrics) ?? 0)) * (isLeast ? -1 : 1) ||
        a.metrics.spend - b.metrics.spend,
    )
  if (!first) return { text: noneIn(among, totals, when), bullets: [] }

  const valueOf = ({ metrics }: NamedRow) => write(of(metrics) ?? 0, currency)
  const [one, many] = LEVEL_WORDS[among]
  const said = say(`**${valueOf(first)}**`, `**${first.name}**`)
  const place = `, the ${isLeast ? 'least' : 'most'} of all ${isOnFullDays ? 'full ' : ''}${many} ${when}.`
  const noOther = from > 0 ? `No other ${one} has spent enough` : `There is no other ${one}`
  const alone = `${among === 'byDay' ? '' : ` ${when}`}. ${noOther} to compare it with.`
  return {
    text: said + (shown.length > 1 ? place : alone),
    bullets: others.slice(0, 2).map((row) => `**${row.name}**: ${valueOf(row)}`),
  }
}

/** Excludes today, which is incomplete and would be the worst day every morning. */
const fullDays = ({ byDay }: Insights, { today }: AdBooks) => byDay.filter(({ at }) => at !== today)

function noneIn(among: Level, { spend, purchases }: Metrics, when: string) {
  if (among === 'products' || among === 'filmed') {
    const ads = among === 'filmed' ? 'videos' : 'ads'
    return `None of the ${ads} that lead to a product sold anything ${when}.`
  }
  if (spend === 0) return `No ads ran ${when}.`
  if (purchases === 0) return `Your ads sold nothing ${when}.`
  return `None has spent enough ${when} to tell.`
}

/** Adds up the figures of the ads for each product. */
function productsIn(ads: Insights['ads'], products: ReadonlyMap<string, string>): NamedRow[] {
  const sums = new Map<string, Metrics>()
  for (const { id, metrics } of ads) {
    const name = products.get(id)
    if (!name) continue
    const before = sums.get(name)
    const sum = { ...metrics }
    for (const figure of AD_FIGURES) sum[figure] += before?.[figure] ?? 0
    sum.roas = sum.spend > 0 ? sum.purchaseValue / sum.spend : null
    sum.frequency = sum.reach > 0 ? sum.impressions / sum.reach : null
    sums.set(name, sum)
  }
  return [...sums].map(([name, metrics]) => ({ name, metrics }))
}
