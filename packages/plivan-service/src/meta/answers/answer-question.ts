import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import { inQuotes } from '../../reading/sentence.ts'
import { daysInWords } from '../../reading/take-days.ts'
import { addDays } from '../figures/account-clock.ts'
import type { DayWindow } from '../figures/window.ts'
import type { AdBooks } from './ad-books.ts'
import {
  bySpend,
  JUDGED_FROM,
  losesMoney,
  moneyIn,
  type NamedRow,
  purchasesIn,
  sellersOf,
  summaryOf,
} from './figures-in-words.ts'
import { type Figure, kindOfFigure, type Metrics } from './figures.ts'
import type { Insights } from './insights-answer.ts'
import {
  type AdQuestion,
  type Level,
  readQuestion,
  readQuestions,
  type Topic,
} from './read-question.ts'

interface Question {
  question: string
  /** What this question follows up on. */
  priorQuestion?: string | undefined
  priorAnswer?: string | undefined
}

export interface Told extends InsightsReply {
  /** The figures that it was answered from. */
  insights: Insights
  read: AdQuestion
}

/** Questions that the figures can answer. */
export const questionsAbout = ({ ads }: Insights) => [
  'Which campaign sold best?',
  'What did we spend, and what came back?',
  'How many purchases were there?',
  ads.some(losesMoney) ? 'Which ads should I pause?' : 'Which ads sell best?',
  'Who buys from my ads?',
  'What changed since the period before?',
]

const MOST_DAYS = 365

/** Answers all that was asked, or says what the numbers do not tell. */
export function answerQuestion(asked: Question, books: AdBooks): Told {
  const { usual, today } = books
  const all = readQuestions(asked.question, usual, today)
  if (all.length === 1) return answerRead(readFollowUp(asked, usual, today), books)
  const [first, ...others] = all
  return others.reduce(
    (told, read) => {
      const { text, bullets } = answerRead(read, books)
      return { ...told, text: `${told.text} ${text}`, bullets: [...told.bullets, ...bullets] }
    },
    answerRead(first, books),
  )
}

function answerRead(read: AdQuestion, books: AdBooks): Told {
  const { usual, today } = books
  const { days, unread } = read
  const told = (text: string, bullets: string[] = [], insights = usual) => ({
    text,
    bullets,
    insights,
    read,
  })
  if (unread.length > 0) {
    return told(`The numbers do not tell me about ${inQuotes(unread)}. ${WHAT_THEY_TELL}`)
  }
  if (days && days.since < addDays(today, -MOST_DAYS)) {
    return told(`There are no figures for the time ${daysInWords(days, today)}, only for a year.`)
  }
  const insights = days ? books.over(days) : usual
  const { text, bullets } = reply(read, insights, books)
  return told(text, bullets, insights)
}

const WHAT_THEY_TELL = 'They tell what your ads cost and sold, day by day and for each campaign.'

const POINTS_BACK =
  /^\W*(?:and|what about|how about|no|sorry|same|i meant?)\b|\b(?:it|its|that one|this one)\b/i

/** "And yesterday?" asks the same about other days, and "And Gift boxes?" the same about one campaign. */
function readFollowUp(
  { question, priorQuestion, priorAnswer }: Question,
  names: Insights,
  today: string,
) {
  // "And per click?" asks what one costs.
  const own = readQuestion(question.replace(/^\W*and (?=per\b)/i, 'cost '), names, today)
  const isPart = !own.topic && own.days !== undefined
  if (!priorQuestion || !(isPart || POINTS_BACK.test(question))) return own
  const before = readQuestion(priorQuestion, names, today)
  const named = [own, before, readQuestion(priorAnswer ?? '', names, today)]
  return {
    ...own,
    topic: own.topic ?? before.topic,
    days: own.days ?? before.days,
    names: named.find((each) => each.names.length > 0)?.names ?? [],
  }
}

function reply(read: AdQuestion, insights: Insights, books: AdBooks): InsightsReply {
  const { topic, names, against } = read
  const { currency, campaigns, ads } = insights
  const when = daysInWords(insights, books.today)
  const money = moneyIn(currency)
  if (topic?.kind === 'budget') return { text: budgetsIn(names, books, money), bullets: [] }
  const rows = names.flatMap(
    (name) => [...campaigns, ...ads].find((row) => row.name === name) ?? [],
  )
  if (rows.length < names.length) {
    return { text: `**${names.join('** and **')}** had no ads ${when}.`, bullets: [] }
  }
  if (topic?.kind === 'change' || against) {
    const figure = topic?.kind === 'figure' || topic?.kind === 'change' ? topic.figure : undefined
    return compared({ figure, against, of: rows[0] }, insights, books)
  }
  if (!topic || topic.kind === 'summary') {
    const lines = rows.map((row) => `${inAll(row, currency)} That was ${when}.`)
    return { text: lines.join(' ') || `${summaryOf(insights)} That was ${when}.`, bullets: [] }
  }
  if (topic.kind === 'rank') return standOut(topic, insights, when)
  if (topic.kind !== 'figure') return SUBJECTS[topic.kind](insights, when, topic.isOnCampaigns)

  const kind = kindOfFigure(topic.figure)
  const tell = (metrics: Metrics, name?: string) => {
    const value = kind.of(metrics)
    if (value == null) return `There was nothing to count ${when}.`
    const said = `${kind.say(`**${kind.write(value, currency)}**`, name && `**${name}**`)} ${when}`
    return topic.figure === 'spend' ? `${said}, for ${returnOf(metrics, currency)}.` : `${said}.`
  }
  const lines = rows.map(({ name, metrics }) => tell(metrics, name))
  return { text: lines.join(' ') || tell(insights.totals), bullets: [] }
}

const returnOf = ({ purchases, purchaseValue, roas }: Metrics, currency: string) =>
  `**${purchasesIn(purchases)}** worth ${moneyIn(currency)(purchaseValue)}: a return of ${(roas ?? 0).toFixed(2)}x`

const inAll = ({ name, metrics }: NamedRow, currency: string) =>
  `**${name}** cost **${moneyIn(currency)(metrics.spend)}** and brought ${returnOf(metrics, currency)}.`

function budgetsIn(
  names: string[],
  { budgetOf, usual }: AdBooks,
  money: (amount: number) => string,
) {
  const known = names.flatMap((name) => {
    const budget = budgetOf(name)
    return budget === undefined ? [] : [`**${name}** may spend **${money(budget)}** a day.`]
  })
  const sum = usual.campaigns
    .filter(isRunning)
    .reduce((all, { name }) => all + (budgetOf(name) ?? 0), 0)
  const all = `Together, your campaigns that are on may spend **${money(sum)}** a day.`
  return known.join(' ') || `${all} Which one do you mean?`
}

interface Comparison {
  figure: Figure | undefined
  against: DayWindow | undefined
  of: NamedRow | undefined
}

/** What a figure is now, and what it was in other days. */
function compared(
  { figure = 'purchaseValue', against, of }: Comparison,
  now: Insights,
  books: AdBooks,
): InsightsReply {
  const isSame = against?.since === now.since && against.until === now.until
  // "Last Wednesday", said of a Wednesday, is a week before it.
  const back = (day: string) => addDays(day, isSame ? -7 : 0)
  const days = against
    ? { since: back(against.since), until: back(against.until) }
    : { since: now.previousSince, until: now.previousUntil }
  const then = against || of ? books.over(days) : undefined
  const before = of
    ? [...(then?.campaigns ?? []), ...(then?.ads ?? [])].find(({ name }) => name === of.name)
        ?.metrics
    : (then?.totals ?? now.previous)
  const after = of?.metrics ?? now.totals
  const { currency } = now
  const kind = kindOfFigure(figure)
  const write = (metrics: Metrics | undefined) => {
    const value = metrics && kind.of(metrics)
    return value == null ? 'nothing' : kind.write(value, currency)
  }
  const money = moneyIn(currency)
  const [whenNow, whenThen] = [now, days].map((each) => daysInWords(each, books.today))
  const text = `${kind.say(`**${write(after)}**`, of && `**${of.name}**`)} ${whenNow}, and ${write(before)} ${whenThen}`
  return {
    text: `${text}${differenceOf(kind.of(after), before && kind.of(before))}.`,
    bullets: before
      ? [
          `Sales: ${money(before.purchaseValue)} → ${money(after.purchaseValue)}`,
          `Spend: ${money(before.spend)} → ${money(after.spend)}`,
          `Purchases: ${before.purchases} → ${after.purchases}`,
        ]
      : [],
  }
}

function differenceOf(now: number | null | undefined, before: number | null | undefined) {
  if (!before || now == null) return ''
  const percent = Math.round((100 * (now - before)) / before)
  return percent === 0 ? ', the same' : `, ${Math.abs(percent)}% ${percent > 0 ? 'more' : 'less'}`
}

const dayNames = new Intl.DateTimeFormat('en-US', {
  weekday: 'long',
  month: 'long',
  day: 'numeric',
  timeZone: 'UTC',
})
const rowsOf = (level: Level, insights: Insights): NamedRow[] =>
  level === 'byDay'
    ? insights.byDay.map(({ at, metrics }) => ({ name: dayNames.format(new Date(at)), metrics }))
    : insights[level]
const LEVEL_WORDS = { campaigns: 'campaigns', ads: 'ads', byDay: 'days' }

function standOut(
  { figure, among, isLeast }: Extract<Topic, { kind: 'rank' }>,
  insights: Insights,
  when: string,
): InsightsReply {
  const { of, write, say } = kindOfFigure(figure)
  const { currency } = insights
  // A single purchase makes a small sum look splendid.
  const from = figure === 'roas' ? JUDGED_FROM : 0
  const [first, ...others] = rowsOf(among, insights)
    .filter(({ metrics }) => metrics.spend > from && of(metrics))
    .toSorted((a, b) => ((of(b.metrics) ?? 0) - (of(a.metrics) ?? 0)) * (isLeast ? -1 : 1))
  if (!first) return { text: `None has spent enough ${when} to tell.`, bullets: [] }
  const valueOf = ({ metrics }: NamedRow) => write(of(metrics) ?? 0, currency)
  const place = `the ${isLeast ? 'least' : 'most'} of all ${LEVEL_WORDS[among]}`
  return {
    text: `${say(`**${valueOf(first)}**`, `**${first.name}**`)}, ${place} ${when}.`,
    bullets: others.slice(0, 2).map((row) => `**${row.name}**: ${valueOf(row)}`),
  }
}

type Subject = Exclude<Topic['kind'], 'figure' | 'rank' | 'change' | 'summary' | 'budget'>

const SUBJECTS: Record<
  Subject,
  (insights: Insights, when: string, isOnCampaigns: boolean) => InsightsReply
> = {
  losers({ ads, campaigns, currency }, when, isOnCampaigns) {
    const rows: NamedRow[] = isOnCampaigns ? campaigns : ads
    const [one, many] = isOnCampaigns ? ['campaign', 'campaigns'] : ['ad', 'ads']
    const losers = rows.filter(losesMoney).toSorted(bySpend)
    if (losers.length > 0) {
      const text = `These ${many} cost more than they brought in ${when}.`
      return { text, bullets: losers.map(lineIn(currency)) }
    }
    const judged = moneyIn(currency)(JUDGED_FROM)
    const text = `Every ${one} that spent more than ${judged} ${when} brought in more than it cost.`
    return { text, bullets: [] }
  },
  sellers: ({ ads, currency }, when) => ({
    text: `These ads brought in most for what they cost ${when}.`,
    bullets: sellersOf(ads).slice(0, 3).map(lineIn(currency)),
  }),
  people: ({ byAgeGender, currency }, when) => ({
    text: `Most was sold to these people ${when}.`,
    bullets: mostSold(byAgeGender, currency, ({ age, gender }) => `${GENDERS[gender]} ${age}`),
  }),
  countries: ({ byCountry, currency }, when) => ({
    text: `Most was sold in these countries ${when}.`,
    bullets: mostSold(byCountry, currency, ({ country }) => countryName(country)),
  }),
  running({ campaigns }) {
    const running = campaigns.filter(isRunning)
    return {
      text: `**${running.length}** of your ${campaigns.length} campaigns are on.`,
      bullets: running.map(({ name }) => name),
    }
  },
}

const isRunning = ({ effectiveStatus }: Insights['campaigns'][number]) =>
  effectiveStatus === 'ACTIVE'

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

/**
 * The chart beside an answer counts all campaigns in the days of the page. Where the answer counts
 * something else, this says so, and how much the chart shows.
 */
export function noteOnChart({ read, insights }: Told, { usual, today }: AdBooks) {
  const isSame = insights === usual && read.names.length === 0
  const figure = read.topic?.kind === 'figure' ? read.topic.figure : undefined
  if (!figure || isSame || usual.campaignId || read.unread.length > 0) return ''
  const { of, write } = kindOfFigure(figure)
  const value = write(of(usual.totals) ?? 0, usual.currency)
  return ` The chart counts all campaigns ${daysInWords(usual, today)}: **${value}**.`
}
