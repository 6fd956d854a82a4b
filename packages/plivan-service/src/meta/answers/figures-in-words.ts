import type { InsightsReply, InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'

type Insights = z.input<typeof InsightsSchema>
type AdRow = Insights['ads'][number]

/** The figures in a few sentences, with the most important ones between double asterisks. */
export function summaryOf({ currency, totals, previous, ads }: Insights) {
  const money = moneyIn(currency)
  const [best] = sellersOf(ads)
  const worst = ads.filter(losesMoney).toSorted(bySpend)[0]
  const sentences = [
    `Your ads sold for **${money(totals.purchaseValue)}** and cost **${money(totals.spend)}**, ` +
      `${changeInWords(totals.purchaseValue, previous.purchaseValue)}.`,
    best && `**${best.name}** sells best, at ${money(costOf(best))} a purchase.`,
    worst && `**${worst.name}** cost ${money(worst.metrics.spend)} and does not pay off.`,
  ]
  return sentences.filter(Boolean).join(' ')
}

export const questionsAbout = ({ ads }: Insights) => [
  'Which ad sells best?',
  ads.some(losesMoney) ? 'Which ads should I pause?' : 'Where is there room for more budget?',
  'Who buys from my ads?',
  'Which country sells best?',
  'What changed since the period before?',
]

/** Finds out by its words what a question is about, and answers it from the figures. */
export function answerQuestion(question: string, insights: Insights): InsightsReply {
  const answer = ANSWERS.find(({ about }) => about.test(question))
  return answer?.reply(insights) ?? { text: summaryOf(insights), bullets: [] }
}

const ANSWERS: { about: RegExp; reply: (insights: Insights) => InsightsReply }[] = [
  {
    about: /pause|worst|lose|waste|expensive/i,
    reply: ({ ads, currency }) => {
      const losers = ads.filter(losesMoney).toSorted(bySpend)
      return losers.length > 0
        ? { text: 'These cost more than they bring in.', bullets: losers.map(adLine(currency)) }
        : { text: 'Every ad brings in more than it costs.', bullets: [] }
    },
  },
  {
    about: /who|age|women|men\b/i,
    reply: ({ byAgeGender, currency }) => ({
      text: 'Most is sold to these people.',
      bullets: mostSold(byAgeGender, currency, ({ age, gender }) => `${GENDERS[gender]} ${age}`),
    }),
  },
  {
    about: /countr|where do/i,
    reply: ({ byCountry, currency }) => ({
      text: 'Most is sold in these countries.',
      bullets: mostSold(byCountry, currency, ({ country }) => countryName(country)),
    }),
  },
  {
    about: /best|top|budget/i,
    reply: ({ ads, currency }) => ({
      text: 'These bring in most for what they cost.',
      bullets: sellersOf(ads).slice(0, 3).map(adLine(currency)),
    }),
  },
  {
    about: /why|chang|fall|fell|drop|since/i,
    reply: ({ totals, previous, currency }) => {
      const money = moneyIn(currency)
      return {
        text: `Sales are ${changeInWords(totals.purchaseValue, previous.purchaseValue)}.`,
        bullets: [
          `Sales: ${money(previous.purchaseValue)} → ${money(totals.purchaseValue)}`,
          `Spend: ${money(previous.spend)} → ${money(totals.spend)}`,
          `Purchases: ${previous.purchases} → ${totals.purchases}`,
        ],
      }
    },
  },
]

const GENDERS: Record<string, string> = { female: 'Women', male: 'Men', unknown: 'Others' }
const countries = new Intl.DisplayNames('en', { type: 'region' })
const countryName = (code: string | null | undefined) =>
  (code && countries.of(code)) ?? 'Other countries'

const moneyIn = (currency: string) => {
  const format = new Intl.NumberFormat('en-US', { style: 'currency', currency })
  return (amount: number) => format.format(amount).replace(/\.00$/, '')
}

const costOf = ({ metrics }: AdRow) => metrics.spend / metrics.purchases

/** An ad that has spent less may still find its buyers. */
const JUDGED_FROM = 50

const losesMoney = ({ metrics: { spend, purchaseValue } }: AdRow) =>
  spend > JUDGED_FROM && spend > purchaseValue

const bySpend = (a: AdRow, b: AdRow) => b.metrics.spend - a.metrics.spend

/** The ads that sold, the cheapest purchases first. */
export const sellersOf = (ads: AdRow[]) =>
  ads.filter(({ metrics }) => metrics.purchases > 1).toSorted((a, b) => costOf(a) - costOf(b))

const adLine =
  (currency: string) =>
  ({ name, metrics: { spend, purchases } }: AdRow) =>
    `**${name}**: ${moneyIn(currency)(spend)} for ${purchases === 1 ? '1 purchase' : `${purchases} purchases`}`

function mostSold<Row extends { metrics: Insights['totals'] }>(
  rows: Row[],
  currency: string,
  nameOf: (row: Row) => string,
) {
  const money = moneyIn(currency)
  return rows
    .toSorted((a, b) => b.metrics.purchaseValue - a.metrics.purchaseValue)
    .slice(0, 3)
    .map((row) => `**${nameOf(row)}**: ${money(row.metrics.purchaseValue)}`)
}

function changeInWords(now: number, before: number) {
  if (before === 0) return 'with nothing to compare it with'
  const percent = Math.round((100 * (now - before)) / before)
  if (percent === 0) return 'the same as in the period before'
  return `${Math.abs(percent)}% ${percent > 0 ? 'more' : 'less'} than in the period before`
}
