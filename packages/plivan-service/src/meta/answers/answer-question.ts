import { NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import { inQuotes } from '@plivan/contract/reading/sentence.ts'
import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import { daysInWords, askWhichDay } from '../../reading/take-days.ts'
import { addDays, daysBetween } from '../figures/account-clock.ts'
import type { AdBooks } from './ad-books.ts'
import { rowsOf, answerRanking } from './answer-ranking.ts'
import { budgetsIn, losersIn, SUBJECTS } from './answer-subjects.ts'
import { compared } from './compare-days.ts'
import { losesMoney, moneyIn, type NamedRow, purchasesIn, summaryOf } from './figures-in-words.ts'
import { kindOfFigure, type Metrics } from './figures.ts'
import type { Insights } from './insights-answer.ts'
import { forSales, rowsIn, without } from './named-rows.ts'
import { type AdQuestion, readQuestion, readQuestions } from './read-question.ts'

interface Question {
  question: string
  /** The previous question and answer, if this question follows up on them. */
  priorQuestion?: string | undefined
  priorAnswer?: string | undefined
  /** The questions before the previous one, oldest first. */
  earlier?: readonly string[]
}

export interface Told extends InsightsReply {
  /** The figures that the answer is based on. */
  insights: Insights
  read: AdQuestion
}

/** Returns questions that the figures can answer. */
export function questionsAbout({ minSpend, early, month, toJudge, runningIds }: AdBooks) {
  const running = runningIds()
  const judged = without(early(), forSales(toJudge().over(month)))
  const losing = judged.ads.filter(losesMoney(minSpend))
  return [
    NUMBER_QUESTIONS.bestCampaign,
    NUMBER_QUESTIONS.spendAndSales,
    NUMBER_QUESTIONS.purchases,
    losing.some(({ id }) => running.has(id))
      ? NUMBER_QUESTIONS.adsToPause
      : NUMBER_QUESTIONS.bestAds,
    NUMBER_QUESTIONS.buyers,
    NUMBER_QUESTIONS.changes,
  ]
}

/** On 31 December, "last year" began two years ago. */
const MOST_DAYS = 2 * 365

/** Answers every part of the question, or says what the figures cannot answer. */
export function answerQuestion(asked: Question, books: AdBooks): Told {
  const { usual, today } = books
  const names = { campaigns: usual.campaigns, ads: rowsIn(usual), currency: usual.currency }
  const all = readQuestions(asked.question, names, today)
  if (all.length === 1) return answerRead(readFollowUp(asked, names, today), books)
  const [first, ...others] = all
  return others.reduce(
    (told, read) => {
      const [, best] = (read.isOfThat && /\*\*(.+?)\*\*/.exec(told.text)) || []
      const found = names.ads.find(({ name }) => name === best)
      const { text, bullets } = answerRead(found ? { ...read, names: [found.name] } : read, books)
      return { ...told, text: `${told.text} ${text}`, bullets: [...told.bullets, ...bullets] }
    },
    answerRead(first, books),
  )
}

function answerRead(read: AdQuestion, shown: AdBooks): Told {
  const books = asksWhatPaysOff(read) ? shown.toJudge() : shown
  const { usual, today } = books
  const { topic, against, unread } = read
  // "Which ads should I pause today?" does not ask about the figures of today. "Last week" counts.
  const isLong = read.days && daysBetween(read.days.since, read.days.until).length >= 7
  const days = topic?.kind === 'pause' && !isLong ? books.month : read.days
  const told = (text: string, bullets: string[] = [], insights = usual) => ({
    text,
    bullets,
    insights,
    read,
  })
  if (unread.length > 0) {
    const unclear = `The numbers do not tell me about ${inQuotes(unread)}. ${WHAT_THEY_TELL}`
    return told(askWhichDay(unread.join(' ')) ?? unclear)
  }
  const unknown = [days, against].find((each) => each && each.since < addDays(today, -MOST_DAYS))
  if (unknown) {
    return told(`I have no figures ${daysInWords(unknown, today)}, only for the last two years.`)
  }
  const part = partAsked(read, usual)
  const insights = days || part ? books.over(days ?? usual, part?.id) : usual
  const { text, bullets } = reply(read, insights, books)
  const isAsShown = usual.attribution === shown.usual.attribution
  const note = isAsShown ? '' : ' This counts purchases up to 7 days after a click.'
  return told(`${text}${note}`, bullets, insights)
}

const asksWhatPaysOff = ({ topic }: AdQuestion) =>
  topic &&
  ('figure' in topic ? topic.figure === 'profit' : ['pause', 'losers'].includes(topic.kind))

/**
 * "Which ad of Gift boxes sells best?" and "Who buys from it?" are answered for that campaign only.
 */
const partAsked = ({ topic, names }: AdQuestion, { campaigns }: Insights) =>
  names.length === 1 && isAboutParts(topic)
    ? campaigns.find(({ name }) => name === names[0])
    : undefined

const isAboutParts = (topic: AdQuestion['topic']) =>
  topic?.kind === 'people' ||
  topic?.kind === 'countries' ||
  (topic?.kind === 'rank' && topic.among !== 'campaigns')

const WHAT_THEY_TELL = 'They tell what your ads cost and sold, day by day and for each campaign.'

const POINTS_BACK =
  /^\W*(?:and|what about|how about|no|sorry|same|i meant?)\b|\b(?:it|its|that one|this one|(?:did|is|was|were|of) (?:that|those|these))\b/i

/**
 * "And yesterday?" repeats the previous question for other days, and "And Gift boxes?" repeats it
 * for one campaign.
 */
function readFollowUp(
  { question, priorQuestion, priorAnswer, earlier = [] }: Question,
  names: Parameters<typeof readQuestion>[1],
  today: string,
): AdQuestion {
  const own = readQuestion(question, names, today)
  const isPart = !own.topic && (own.days !== undefined || own.names.length > 0)
  if (!priorQuestion || !(isPart || POINTS_BACK.test(question))) return own
  // The previous question may itself have followed up on an earlier one.
  const prior = { priorQuestion: earlier.at(-1), earlier: earlier.slice(0, -1) }
  const before = readFollowUp({ question: priorQuestion, ...prior }, names, today)
  const named = [own, before, readQuestion(priorAnswer ?? '', names, today)]
  return {
    ...own,
    topic: own.topic ?? before.topic,
    days: own.days ?? before.days,
    names: named.find((each) => each.names.length > 0)?.names ?? [],
  }
}

const ONLY_CAMPAIGNS = 'I can only tell that for a whole campaign, or for all ads together. '

function reply(read: AdQuestion, insights: Insights, books: AdBooks): InsightsReply {
  const { topic, names, against } = read
  const { currency } = insights
  const part = partAsked(read, insights)
  const when = `${part ? `in **${part.name}** ` : ''}${daysInWords(insights, books.today)}`
  const money = moneyIn(currency)
  if (topic?.kind === 'budget') return { text: budgetsIn(names, books, money), bullets: [] }
  const named = rowsIn(insights)
  const rows = names.flatMap((name) => named.find((row) => row.name === name) ?? [])
  if (rows.length < names.length) {
    return { text: `**${names.join('** and **')}** had no ads ${when}.`, bullets: [] }
  }
  if (topic?.kind === 'change' || against) {
    const figure = topic?.kind === 'figure' || topic?.kind === 'change' ? topic.figure : undefined
    return compared({ figure, against, of: rows[0] }, insights, books)
  }
  const summary = rows.map((row) => `${summaryLine(row, currency)} That was ${when}.`).join(' ')
  if (!topic || topic.kind === 'summary') {
    return {
      text:
        summary ||
        `${summaryOf(insights, books.toJudge().over(insights), books)} That was ${when}.`,
      bullets: [],
    }
  }
  // "Is Gift boxes my best campaign?" asks about all campaigns.
  const isOneOfMany =
    topic.kind === 'rank' &&
    topic.among !== 'byDay' &&
    rowsOf(topic.among, insights, books).some(({ name }) => names.includes(name))
  if (topic.kind !== 'figure' && summary && !part && !isOneOfMany) {
    return { text: `${isAboutParts(topic) ? ONLY_CAMPAIGNS : ''}${summary}`, bullets: [] }
  }
  if (topic.kind === 'rank') return answerRanking(topic, insights, { when, books })
  if (topic.kind === 'pause' || topic.kind === 'losers') {
    const { isOnCampaigns } = topic
    const running = topic.kind === 'pause' ? books.runningIds() : undefined
    const { minSpend } = books
    const early = books.early(insights)
    return losersIn(insights, { when, isOnCampaigns, minSpend, early, running })
  }
  if (topic.kind !== 'figure') return SUBJECTS[topic.kind](insights, when)

  const kind = kindOfFigure(topic.figure)
  const tell = (metrics: Metrics, name?: string) => {
    const value = kind.of(metrics)
    if (value == null) return `There was nothing to count ${when}.`
    const said = `${kind.say(`**${kind.write(value, currency)}**`, name && `**${name}**`)} ${when}`
    return topic.figure === 'spend' && value > 0
      ? `${said}, for ${returnOf(metrics, currency)}.`
      : `${said}.`
  }
  const lines = rows.map(({ name, metrics }) => tell(metrics, name))
  return { text: lines.join(' ') || tell(insights.totals), bullets: [] }
}

const returnOf = ({ purchases, purchaseValue, roas }: Metrics, currency: string) =>
  purchases === 0
    ? '**no purchases**'
    : `**${purchasesIn(purchases)}** worth ${moneyIn(currency)(purchaseValue)}: a return of ${(roas ?? 0).toFixed(2)}x`

const summaryLine = ({ name, metrics }: NamedRow, currency: string) =>
  `**${name}** cost **${moneyIn(currency)(metrics.spend)}** and brought ${returnOf(metrics, currency)}.`

/**
 * Explains why an answer differs from the chart next to it. The chart covers all campaigns in the
 * page's period. If the answer covers something else, the note says so and gives the chart's
 * figure. If a campaign is selected on the page, "What did we spend?" covers only that campaign,
 * and the note names it.
 */
export function noteOnChart({ read, insights }: Told, { usual, today }: AdBooks) {
  if (read.unread.length > 0) return ''
  if (usual.campaignId) {
    const chosen = usual.campaigns.find(({ id }) => id === usual.campaignId)
    return chosen && read.names.length === 0
      ? ` Only the campaign **${chosen.name}** is counted.`
      : ''
  }
  const isSame = insights.since === usual.since && insights.until === usual.until
  if (isSame && read.names.length === 0) return ''
  const counted = ` The chart counts all campaigns ${daysInWords(usual, today)}`
  if (read.topic?.kind !== 'figure') return isSame ? '' : `${counted}.`
  const { of, write } = kindOfFigure(read.topic.figure)
  const value = of(usual.totals)
  return value == null ? `${counted}.` : `${counted}: **${write(value, usual.currency)}**.`
}
