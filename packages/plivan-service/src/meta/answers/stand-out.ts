import type { InsightsReply, InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'
import { JUDGED_FROM, moneyIn, purchasesIn } from './figures-in-words.ts'
import type { NamedRow } from './meant-row.ts'

type Insights = z.input<typeof InsightsSchema>
type Metrics = NamedRow['metrics']

const MOST = /\b(?:most|highest|best|biggest|top)\b/i
const LEAST = /\b(?:least|lowest|worst|smallest|cheapest)\b/i
const DAY = /\b(?:which|what|best|worst)\b.*\bday\b/i

const KINDS = [
  { about: DAY, rowsOf: ({ byDay }: Insights) => byDay.map(dayRow) },
  { about: /\bcampaigns?\b/i, rowsOf: ({ campaigns }: Insights): NamedRow[] => campaigns },
  { about: /\bads?\b/i, rowsOf: ({ ads }: Insights): NamedRow[] => ads },
]

const MEASURES = [
  {
    about: /\b(?:spen[dt]s?|costs?)\b/i,
    from: 0,
    of: ({ spend }: Metrics) => spend,
    words: ['cost most', 'cost least'],
  },
  {
    about: /\b(?:roas|returns?|worst)\b/i,
    // A single purchase makes a small sum look splendid.
    from: JUDGED_FROM,
    of: ({ roas }: Metrics) => roas ?? 0,
    words: ['has the highest return', 'has the lowest return'],
  },
] as const

/** What sells best is another question: it also counts what the purchases cost. */
const SOLD_MOST = /\b(?:sold|sells?|sales)\b.*\b(?:most|least)\b|\b(?:most|least)\b.*\bsales\b/i
const SALES = {
  from: 0,
  of: ({ purchaseValue }: Metrics) => purchaseValue,
  words: ['sold most', 'sold least'],
} as const

/** Answers which campaign, ad or day stands out in what it cost, returned or sold. */
export function standOut(question: string, insights: Insights): InsightsReply | undefined {
  const kind = KINDS.find(({ about }) => about.test(question))
  const isLeast = LEAST.test(question)
  if (!kind || !(isLeast || MOST.test(question))) return undefined
  const asked = MEASURES.find(({ about }) => about.test(question))
  const isOnSales = kind.about === DAY ? asked?.from !== 0 : !asked && SOLD_MOST.test(question)
  const measure = isOnSales ? SALES : asked
  if (!measure) return undefined

  const sorted = kind
    .rowsOf(insights)
    .filter(({ metrics }) => metrics.spend > measure.from)
    .toSorted((a, b) => measure.of(b.metrics) - measure.of(a.metrics))
  const [first, ...others] = isLeast ? sorted.toReversed() : sorted
  if (!first) return { text: 'None has spent enough in these days to tell.', bullets: [] }
  const line = lineIn(insights.currency)
  return {
    text: `**${first.name}** ${measure.words[isLeast ? 1 : 0]}: ${line(first)}.`,
    bullets: others.slice(0, 2).map((row) => `**${row.name}**: ${line(row)}`),
  }
}

const lineIn =
  (currency: string) =>
  ({ metrics: { spend, purchases, purchaseValue, roas } }: NamedRow) => {
    const money = moneyIn(currency)
    const sold = `${purchasesIn(purchases)} worth ${money(purchaseValue)}`
    return `${sold} for ${money(spend)}, a return of ${(roas ?? 0).toFixed(2)}x`
  }

const dayNames = new Intl.DateTimeFormat('en-US', {
  weekday: 'long',
  month: 'long',
  day: 'numeric',
  timeZone: 'UTC',
})
const dayRow = ({ at, metrics }: Insights['byDay'][number]): NamedRow => ({
  name: dayNames.format(new Date(at)),
  metrics,
})
