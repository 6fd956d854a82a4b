import type { InsightsReply, InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'
import {
  bySpend,
  changeInWords,
  losesMoney,
  moneyIn,
  purchasesIn,
  sellersOf,
  summaryOf,
} from './figures-in-words.ts'
import { meantRow, type NamedRow, type Question } from './meant-row.ts'

type Insights = z.input<typeof InsightsSchema>
type Metrics = Insights['totals']

/** Questions that the figures can answer. */
export const questionsAbout = ({ ads }: Insights) => [
  'Which campaign sold best?',
  'What did we spend, and what came back?',
  'How many purchases were there?',
  ads.some(losesMoney) ? 'Which ads should I pause?' : 'Which ads sell best?',
  'Who buys from my ads?',
  'What changed since the period before?',
]

/** Finds out by its words what a question is about, and answers it from the figures. */
export function answerQuestion(asked: Question, insights: Insights): InsightsReply {
  const answer = answerTo(asked.question) ?? answerTo(asked.priorQuestion)
  const meant = meantRow(asked, insights)
  if (meant) return { text: aboutOne(meant, answer?.figure, insights.currency), bullets: [] }
  return answer?.reply(insights) ?? { text: summaryOf(insights), bullets: [] }
}

/**
 * The chart beside an answer counts all campaigns, also when the question was about one. Then this
 * says so, and how much that is.
 */
export function noteOnChart(asked: Question, insights: Insights) {
  const figure = answerTo(asked.question)?.figure
  if (!figure || insights.campaignId || !meantRow(asked, insights)) return ''
  return ` The chart counts all campaigns: ${inWords(insights.totals, insights.currency)[figure]}.`
}

const answerTo = (question = '') => ANSWERS.find(({ about }) => about.test(question))

const inWords = ({ spend, purchases, purchaseValue, roas }: Metrics, currency: string) => ({
  spend: `**${moneyIn(currency)(spend)}**`,
  purchases: `**${purchasesIn(purchases)}**`,
  sales: moneyIn(currency)(purchaseValue),
  roas: `a return of **${(roas ?? 0).toFixed(2)}x**`,
})

function aboutOne({ name, metrics }: NamedRow, figure: Answer['figure'], currency: string) {
  const { spend, purchases, sales, roas } = inWords(metrics, currency)
  if (figure === 'spend') return `**${name}** cost ${spend}, for ${purchases}.`
  if (figure === 'purchases') return `**${name}** brought ${purchases}, worth ${sales}.`
  if (figure === 'roas') return `**${name}** has ${roas}: ${sales} for ${spend}.`
  return `**${name}** cost ${spend} and brought ${purchases}, worth ${sales}: ${roas}.`
}

interface Answer {
  about: RegExp
  /** What the chart beside the answer shows of all campaigns, when it is a single figure. */
  figure?: 'spend' | 'purchases' | 'roas'
  reply: (insights: Insights) => InsightsReply
}

const ANSWERS: Answer[] = [
  {
    about: /cost per|costs? (?:me )?(?:so much )?more|more expensive|why.*(?:expensive|costs?)\b/i,
    reply: ({ totals, previous, currency }) => {
      const money = moneyIn(currency)
      if (totals.purchases === 0) return { text: 'Nothing was sold in these days.', bullets: [] }
      const costOf = ({ spend, purchases }: Metrics) => money(spend / purchases)
      const before = previous.purchases > 0 ? `Before it was ${costOf(previous)}.` : ''
      return {
        text: `A purchase costs you **${costOf(totals)}** now. ${before}`.trim(),
        bullets: [
          `Spend: ${money(previous.spend)} → ${money(totals.spend)}`,
          `Purchases: ${previous.purchases} → ${totals.purchases}`,
        ],
      }
    },
  },
  {
    about:
      /campaign.*(?:worst|los(?:e|es|ing)\b|waste)|(?:worst|los(?:e|es|ing)\b|waste).*campaign/i,
    reply: ({ campaigns, currency }) => losersAmong(campaigns, 'campaign', currency),
  },
  {
    about: /pause|worst|los(?:e|es|ing)\b|waste|expensive/i,
    reply: ({ ads, currency }) => losersAmong(ads, 'ad', currency),
  },
  {
    about: /\b(who|age|ages|women|men)\b/i,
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
    about: /why|chang|fall|fell|drop|since|compar|better than/i,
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
  {
    about: /campaign/i,
    reply: ({ campaigns, currency }) => {
      const [best, ...others] = campaigns
        .filter(({ metrics }) => metrics.purchases > 0)
        .toSorted((a, b) => b.metrics.purchases - a.metrics.purchases)
      if (!best) return { text: 'No campaign has sold anything in these days.', bullets: [] }
      const { spend, purchases } = inWords(best.metrics, currency)
      return {
        text: `**${best.name}** sold best, with ${purchases} for ${spend}.`,
        bullets: others.slice(0, 2).map(lineIn(currency)),
      }
    },
  },
  {
    about: /best|top|more budget|spend more|more sales|sell more/i,
    reply: ({ ads, currency }) => ({
      text: 'These bring in most for what they cost.',
      bullets: sellersOf(ads).slice(0, 3).map(lineIn(currency)),
    }),
  },
  {
    about: /spend|spent|budget|cost/i,
    figure: 'spend',
    reply: ({ totals, currency }) => {
      const { spend, purchases, sales, roas } = inWords(totals, currency)
      return { text: `You spent ${spend} for ${purchases}, worth ${sales}: ${roas}.`, bullets: [] }
    },
  },
  {
    about: /purchase|order|sale|bought|buy/i,
    figure: 'purchases',
    reply: ({ totals, currency }) => {
      const { purchases, sales } = inWords(totals, currency)
      return { text: `Your ads brought ${purchases}, worth ${sales}.`, bullets: [] }
    },
  },
  {
    about: /roas|return/i,
    figure: 'roas',
    reply: ({ totals, currency }) => {
      const { spend, sales, roas } = inWords(totals, currency)
      return { text: `Your ads have ${roas}: ${sales} for ${spend}.`, bullets: [] }
    },
  },
]

function losersAmong(rows: NamedRow[], kind: string, currency: string): InsightsReply {
  const losers = rows.filter(losesMoney).toSorted(bySpend)
  return losers.length > 0
    ? { text: 'These cost more than they bring in.', bullets: losers.map(lineIn(currency)) }
    : { text: `Every ${kind} brings in more than it costs.`, bullets: [] }
}

const GENDERS: Record<string, string> = { female: 'Women', male: 'Men', unknown: 'Others' }
const countries = new Intl.DisplayNames('en', { type: 'region' })
const countryName = (code: string | null | undefined) =>
  (code && countries.of(code)) ?? 'Other countries'

const lineIn =
  (currency: string) =>
  ({ name, metrics: { spend, purchases } }: NamedRow) =>
    `**${name}**: ${purchasesIn(purchases)} for ${moneyIn(currency)(spend)}`

function mostSold<Row extends { metrics: Metrics }>(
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
