import type { InsightsReply, InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'
import {
  bySpend,
  JUDGED_FROM,
  losesMoney,
  moneyIn,
  purchasesIn,
  salesChange,
  sellersOf,
  summaryOf,
} from './figures-in-words.ts'
import { meantRow, type NamedRow, type Question } from './meant-row.ts'
import { standOut } from './stand-out.ts'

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
  const { question } = asked
  const found = standOut(question, insights) ?? answer?.reply(insights, question)
  if (found) return found
  const about = GENERAL.test(question) ? '' : 'The numbers do not tell that. What they do tell: '
  return { text: about + summaryOf(insights), bullets: [] }
}

/** Questions that a summary answers. */
const GENERAL =
  /\b(?:how (?:is|are|was|were|did|do)|what about|doing|going|should|improve|summar\w*|overview|numbers|results?|ads?)\b/i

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
  reply: (insights: Insights, question: string) => InsightsReply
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
    about: /\b(?:pause|worst|los(?:e|es|ing)|wast(?:e|es|ed|ing)|expensive)\b/i,
    reply({ ads, campaigns, currency }, question) {
      const isOnCampaigns = /\bcampaigns?\b/i.test(question)
      const rows: NamedRow[] = isOnCampaigns ? campaigns : ads
      const [one, many] = isOnCampaigns ? ['campaign', 'campaigns'] : ['ad', 'ads']
      const losers = rows.filter(losesMoney).toSorted(bySpend)
      if (losers.length > 0) {
        const text = `These ${many} cost more than they bring in.`
        return { text, bullets: losers.map(lineIn(currency)) }
      }
      const judged = moneyIn(currency)(JUDGED_FROM)
      const text = `Every ${one} that has spent more than ${judged} brings in more than it costs.`
      return { text, bullets: [] }
    },
  },
  {
    about: /\b(?:which|what|best|worst)\b.*\bday\b/i,
    reply: (insights) => ({ text: summaryOf(insights), bullets: [] }),
  },
  {
    about: /\b(?:profit|earn(?:ed|ing|s)?|revenue|mak(?:e|ing) money|worth it)\b/i,
    reply({ totals: { spend, purchaseValue }, currency }) {
      const money = moneyIn(currency)
      const left = purchaseValue - spend
      const rest =
        left < 0
          ? `That is ${money(-left)} less than they cost.`
          : `That leaves **${money(left)}**, before what your goods cost you.`
      const text = `Your ads sold for **${money(purchaseValue)}** and cost **${money(spend)}**.`
      return { text: `${text} ${rest}`, bullets: [] }
    },
  },
  {
    about: /\b(?:click\w*|visit\w*|views?|ctr|cpm|impressions|reach)\b/i,
    reply({ totals: { impressions, clicks, ctr, cpm }, currency }) {
      const [shown, clicked] = [impressions, clicks].map((count) => count.toLocaleString('en-US'))
      const text = `Your ads were shown **${shown} times** and got **${clicked} clicks**.`
      const rates = `CTR: ${(ctr ?? 0).toFixed(2)}%`
      return { text, bullets: [rates, `CPM: ${moneyIn(currency)(cpm ?? 0)}`] }
    },
  },
  {
    about: /\b(?:who|age|ages|women|men)\b/i,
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
    about: /\b(?:why|chang\w*|fall(?! campaign)|fell|drop\w*|since|compar\w*|better than)\b/i,
    reply(insights) {
      const { totals, previous, currency } = insights
      const money = moneyIn(currency)
      return {
        text: salesChange(insights),
        bullets: [
          `Sales: ${money(previous.purchaseValue)} → ${money(totals.purchaseValue)}`,
          `Spend: ${money(previous.spend)} → ${money(totals.spend)}`,
          `Purchases: ${previous.purchases} → ${totals.purchases}`,
        ],
      }
    },
  },
  {
    about: /\bhow many campaigns\b/i,
    reply({ campaigns }) {
      const running = campaigns.filter(({ effectiveStatus }) => effectiveStatus === 'ACTIVE')
      return {
        text: `**${running.length}** of your ${campaigns.length} campaigns are on.`,
        bullets: running.map(({ name }) => name),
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
      text: 'These ads bring in most for what they cost.',
      bullets: sellersOf(ads).slice(0, 3).map(lineIn(currency)),
    }),
  },
  {
    about:
      /\b(?:cost|pay)\b.*\b(?:purchase|order|sale|customer)\b|\b(?:purchase|order|sale|customer) costs?\b/i,
    figure: 'spend',
    reply({ totals: { spend, purchases }, currency }) {
      const money = moneyIn(currency)
      if (purchases === 0) {
        return { text: `You spent **${money(spend)}**, and nobody has bought yet.`, bullets: [] }
      }
      const sum = `${money(spend)} for ${purchasesIn(purchases)}`
      return { text: `A purchase cost you **${money(spend / purchases)}**: ${sum}.`, bullets: [] }
    },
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
