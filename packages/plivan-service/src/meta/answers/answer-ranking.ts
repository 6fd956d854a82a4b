import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import type { AdBooks } from './ad-books.ts'
import type { NamedRow } from './figures-in-words.ts'
import { kindOfFigure, type Metrics } from './figures.ts'
import type { Insights } from './insights-answer.ts'
import { forSales, sumsByName, without } from './named-rows.ts'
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
  if (level === 'campaigns') return insights.campaigns
  if (level === 'ads') return sumsByName(insights.ads)
  const ads = insights.ads.filter(({ media }) => level === 'products' || media === 'video')
  const products = books.productsOfAds()
  const named = ads.map(({ id, metrics }) => ({ name: products.get(id) ?? '', metrics }))
  return sumsByName(named.filter(({ name }) => name))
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
  const from = figure === 'roas' ? books.minSpend : 0
  const isBegun = insights.until === books.today && insights.since < books.today
  const isOnFullDays = isLeast && among === 'byDay' && isBegun
  // An ad for visits is not the worst one because it sells little.
  const isOnSales =
    figure === 'roas' ||
    figure === 'profit' ||
    (isLeast && (figure === 'purchases' || figure === 'purchaseValue'))
  const isOnGoals = isOnSales && (among === 'campaigns' || among === 'ads')
  const selling = forSales(insights)
  const judged = isOnGoals && selling.campaigns.length > 0 ? { ...insights, ...selling } : insights
  const counted = isOnFullDays ? { ...judged, byDay: fullDays(insights, books) } : judged
  // Ads that cannot be judged yet are left out only when looking for the worst.
  const isOnLosses = from > 0 && isLeast
  const enough = isOnLosses ? { ...counted, ...without(books.early(counted), counted) } : counted
  const shown = rowsOf(among, enough, books).filter(({ metrics }) => metrics.spend > from)
  const [first, ...others] = shown
    // Zero can be the lowest figure, but never the highest.
    .filter(({ metrics }) => (isLeast && totals.purchases > 0 ? of(metrics) != null : of(metrics)))
    .toSorted(
      (a, b) =>
        ((of(b.metrics) ?? 0) - (of(a.metrics) ?? 0)) * (isLeast ? -1 : 1) ||
        a.metrics.spend - b.metrics.spend,
    )
  const [one, many] = LEVEL_WORDS[among]
  const goal = judged.campaigns.length < insights.campaigns.length ? 'sales ' : ''
  if (!first) {
    const none = `No ${goal}${one} has spent enough ${when} to tell.`
    return { text: noneIn(among, totals, when) ?? none, bullets: [] }
  }
  const valueOf = ({ metrics }: NamedRow) => write(of(metrics) ?? 0, currency)
  const said = say(`**${valueOf(first)}**`, `**${first.name}**`)
  const place = `, the ${isLeast ? 'least' : 'most'} of all ${isOnFullDays ? 'full ' : goal}${many} ${when}.`
  const noOther =
    from > 0 ? `No other ${goal}${one} has spent enough` : `There is no other ${goal}${one}`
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
  return purchases === 0 ? `Your ads sold nothing ${when}.` : undefined
}
