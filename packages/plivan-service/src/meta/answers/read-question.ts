import { currenciesOf, MONEY_NAMES } from '@plivan/contract/currencies.ts'
import { MONEY_SIGN } from '@plivan/contract/money.ts'
import { plainWords } from '@plivan/contract/plain-words.ts'
import {
  anyPhrase,
  FILLERS,
  type Vocabulary,
  knownWords,
  openSentence,
  wordsOf,
} from '@plivan/contract/reading/sentence.ts'
import { type IdeaTable, createIdeaReader } from '@plivan/contract/reading/take-ideas.ts'
import { takeNames, takeNickname } from '@plivan/contract/reading/take-names.ts'
import { DAY_NAMES, datesInWords, takeDays } from '../../reading/take-days.ts'
import { addDays, daysBetween } from '../figures/account-clock.ts'
import type { DayWindow } from '../figures/window.ts'
import { type Figure, figureOfIdeas, kindOfFigure } from './figures.ts'

/** The ideas that people ask about, with the words that express them. */
const IDEAS = {
  spend: 'spend, spends, spent, spending, ad spend, expenses',
  cost: 'cost, costs, pay, paid, paying, costing, charge, charged, take from me, took from me, price, expensive, more expensive, how much per',
  order: 'order, orders, ordered, purchase, purchases, conversions, bought, buy, buys',
  customer: 'customer, customers, buyer, buyers',
  sales:
    'sell, sells, sold, selling, sale, sales, revenue, turnover, income, earn, earned, earnings, bring in, brings in, brought in, came in, comes in, money came, came back, comes back, make us, made us, make me, we make, we made, i make, i made, purchase value',
  click: 'click, clicks, clicked',
  rate: 'rate, percentage',
  ctr: 'ctr, click-through rate, click through rate, clickthrough rate',
  cpc: 'cpc',
  cpm: 'cpm, 1000 views, 1000 impressions, 1,000 views, 1,000 impressions, 1000 people, reach 1000 people',
  shown: 'shown, impression, impressions, view, views',
  people: 'people, persons, person, 1 person, ppl',
  saw: 'see, saw, seen, reach, reached',
  often: 'how often',
  times: 'how many times',
  frequency: 'frequency',
  cpa: 'cpa, cac, cost per acquisition',
  roas: 'return on ad spend, return on investment, roas, roi, return, returns',
  cart: 'cart, carts',
  budget: 'daily budget, daily budgets, budget, budgets',
  profit:
    'profit, profits, profitable, money is left, money left, after ads, after the ads, after ad costs, after ad spend, after paying for ads, left over, left after, is left after, money is left after, worth it, pay off, pays off, paid off, making money, make money, made money, earning money, break even',
  value: 'value, worth',
  basket:
    'aov, basket, basket value, order value, order size, customer spend, customer spends, customers spend',
  average: 'on average, average',
  many: 'how many, number of',
  most: 'most, highest, biggest, top, rank, sort',
  best: 'best',
  least: 'least, lowest, fewest, smallest',
  worst: 'worst',
  cheap: 'cheapest',
  dear: 'dearest, most expensive',
  /** As in "We have a sale on Friday". */
  offer: 'a sale, our sale, on sale',
  which: 'which, wich',
  product: 'product, products',
  /** As in "Which product sells best after a video?" */
  video: 'after a video, after videos, with a video, with videos, from videos',
  campaigns: 'campaign, campaigns',
  ads: 'ad, ads, adds, advert, adverts, advertising',
  day: 'day',
  daily: 'per day, a day, each day, every day, daily',
  /** Not supported: no answer lists a figure for each campaign or ad. */
  split: 'per campaign, for each campaign, each campaign, every campaign, per ad, each ad',
  pause: 'pause, stop, turn off, switch off',
  loss: 'lose money, loses money, losing money, lost money, cost more than they bring in, cost more than they brought in, cost more than they earn, cost more than they sell, waste, wastes, wasted, wasting, not pay off',
  who: 'who, age, ages, old, young, women, men, more women, more men',
  where: 'countries, country, where',
  change:
    'why, going up, going down, change, changed, changes, fall, fell, drop, dropped, rise, rose, grow, grew, go up, go down, went up, went down, down, up, so low, so high, getting more, than the week before, than the day before',
  before: 'since the period before, than before, the period before, the days before',
  summary:
    'doing, did we do, we did, perform, performing, performed, performance, results, numbers, figures, summary, summarise, summarize, overview',
} as const satisfies IdeaTable<string>
type Idea = keyof typeof IDEAS

const ideas = createIdeaReader(IDEAS)

/** Words that do not change the meaning of a question about figures. */
const QUESTION_FILLERS = wordsOf(`
  ${[...FILLERS].join(' ')}
  how what what's whats about all together far altogether each 1 per go went money bring brings brought
  came come gave gets getting makes generate generated generates add added adds put their anyone anybody stuff group live win won compare should facebook meta fb single facebook's something anything high low items pieces amount current currently blended overall only same
`)
const KNOWN = knownWords(ideas.words, QUESTION_FILLERS)

/**
 * Phrases that do not change the answer: asides such as "right now", and numbers such as "more than
 * $500", "fell 37%" and "the top 3", which the figures themselves show.
 */
const ASIDE =
  /\b(?:these days|at the moment|right now|lately|recently|nowadays|until now|for (?:my|our|the) (?:boss|manager|team|accountant))\b/
const THRESHOLD = new RegExp(
  String.raw`\b(?:more|less) than ${MONEY_SIGN}?\d[\d.,]*(?! (?:items|pieces)\b)|(?<=\btop )\d+|(?<=\b(?:fall|fell|drop|dropped|rise|rose|grow|grew|go|went|down|up|changed?)\b.*)(?: by)? \d[\d.,]*%`,
  'u',
)
/** "More today than yesterday" is also a comparison. */
const MORE = '(?:more|less|fewer|better|worse|higher|lower)'
const AGAINST = new RegExp(
  String.raw`\b(?:compared? (?:with|to)|versus|vs|(?<=^\W*compare .+)(?:with|to|and)|(?<=\b${MORE}\b.*)than(?! (?:${MONEY_SIGN} ?)?\d))\b`,
  'i',
)
/** Excludes "Should I spend more?", which asks for advice. */
const HOW_IT_CHANGED = new RegExp(String.raw`(?<!\b(?:should|could|can|will|would)\b.*)\b${MORE}\b`)

const PER_ONE = /\bper (?:order|purchase|sale|conversion|click|customer|buyer)\b/

/** What can be ranked by a figure. "filmed" stands for products that are shown in a video. */
export type Level = 'campaigns' | 'ads' | 'byDay' | 'products' | 'filmed'

export type Topic =
  | { kind: 'figure'; figure: Figure }
  | { kind: 'rank'; figure: Figure; among: Level; isLeast: boolean }
  /** Asks what changed, and since when. */
  | { kind: 'change'; figure: Figure | undefined }
  | {
      kind: 'budget' | 'losers' | 'pause' | 'people' | 'countries' | 'running' | 'summary'
      isOnCampaigns: boolean
    }

export interface AdQuestion {
  /** Undefined for "And yesterday?", or if the combination of words has no known meaning. */
  topic: Topic | undefined
  /** The campaigns and ads that the question names. */
  names: string[]
  /**
   * Whether the question is about the campaign or ad that was just found, as in "And what did it
   * cost?"
   */
  isOfThat?: boolean
  days: DayWindow | undefined
  /** The period that `days` is compared with. */
  against: DayWindow | undefined
  /** Whether any word refers to ads or their results. */
  isAboutAds: boolean
  /**
   * The parts that were not understood, such as "on radio". The question must not be answered as if
   * they were not there.
   */
  unread: string[]
}

interface AdNames {
  campaigns: readonly { name: string }[]
  ads: readonly { name: string }[]
  /** The currency of all amounts. */
  currency?: string
}

const HOW_TO = /\b(?:how|where) (?:do|can|could|should|would) (?:i|we)\b/i
const isFigure = (idea: Idea) => figureOfIdeas([idea]) !== undefined && idea !== 'cost'

const AND = /\?\s+|[,;]\s+(?:and\s+)?|\s+(?:and|&)\s+/i

/** Reads all questions about ads in a text. "Spend yesterday, and orders?" contains two. */
export function readQuestions(
  text: string,
  names: AdNames,
  today: string,
): [AdQuestion, ...AdQuestion[]] {
  const whole = readQuestion(text, names, today)
  // Ignores parts such as "Hello" and "Thank you!"
  const asked = text
    .split(AND)
    .filter((part) => openSentence(part).left(QUESTION_FILLERS).length > 0)
  const parts = asked.map((part) => readQuestion(part, names, today))
  const [first = whole, ...others] = parts
  const isEachFigure = parts.every(
    ({ topic }, at) =>
      topic?.kind === 'figure' ||
      // Matches "What did we spend, and which ad sold best?", but not "How many clicks, and which
      // ad got the most?"
      (topic?.kind === 'rank' &&
        /^which\b(?!.* (?:got|had|has) the most\W*$)/i.test(asked[at] ?? '')),
  )
  const isOne = whole.topic && whole.unread.length === 0 && !isEachFigure
  if (isOne || !first.topic || parts.some(({ unread }) => unread.length > 0)) return [whole]
  const days = parts.find((part) => part.days)?.days
  const named = parts.find((part) => part.names.length > 0)?.names ?? []
  const complete = (part: AdQuestion, at = 0) => ({
    ...part,
    isOfThat:
      parts[at - 1]?.topic?.kind === 'rank' && /\b(?:it|they|them)\b/i.test(asked[at] ?? ''),
    topic: part.topic ?? first.topic,
    days: part.days ?? days,
    names: part.names.length > 0 ? part.names : named,
  })
  return [complete(first), ...others.map((part, at) => complete(part, at + 1))]
}

/** Reads a question about ads. Words that are not understood are returned in `unread`. */
export function readQuestion(
  text: string,
  { campaigns, ads, currency = '' }: AdNames,
  today: string,
): AdQuestion {
  const all = [...campaigns, ...ads].filter(({ name }) => isMeant(name, text))
  const known = { words: KNOWN, named: all, kinds: [DAY_NAMES] }
  const [asked, other] = sidesOf(datesInWords(text), known, today)
  const sentence = openSentence(asked, known)
  const rest = openSentence(other, known)
  const whole = takeNames(sentence, all)
  const nickname = takeNickname(sentence, campaigns, ' (?:campaign|ads?)')
  const names = [...new Set([...whole, ...(nickname ? [nickname] : [])].map(({ name }) => name))]
  const others = takeDays(rest, today)
  const days = takeDays(sentence, today) ?? (others && periodAfter(others, today))
  // On a Friday, "yesterday compared with last Thursday" means the Thursday before.
  const isSame = days && others?.since === days.since && others.until === days.until
  const against = isSame ? takeDays(openSentence(other, known), addDays(days.since, -1)) : others
  sentence.take(THRESHOLD)
  sentence.take(ASIDE)
  sentence.take(moneyOf(currency))
  const said = new Set([...ideas.take(sentence), ...ideas.take(rest)].map(({ idea }) => idea))
  if (!other) sentence.takeAll(AGAINST)
  if (against || (days && said.has('change'))) sentence.take(HOW_IT_CHANGED)
  // "And per click?" asks for the cost of one click.
  if (said.size === 1 && PER_ONE.test(sentence.said)) said.add('cost')
  const topic =
    said.size === 0 && against
      ? { kind: 'change' as const, figure: undefined }
      : topicOf(said, /\b(?:do(?:es)?|can|may)\b/.test(sentence.said))
  const left = [sentence, rest].flatMap((each) => each.left(QUESTION_FILLERS))
  if (against && !days) left.push(other.trim().replace(/\W+$/, ''))
  // Every word is known, but the combination asks for nothing that can be answered.
  const isUnclear = !topic && left.length === 0 && [...said].some((idea) => !LEVELS.has(idea))
  return {
    topic,
    names,
    days,
    against,
    isAboutAds:
      names.length > 0 || (!HOW_TO.test(text) && (topic !== undefined || [...said].some(isFigure))),
    unread: isUnclear ? [asked.trim().replace(/[?.!]+$/, '')] : left,
  }
}

/**
 * Splits a comparison into the question and the period to compare with. A comparison of two
 * campaigns is not split, because both are answered.
 */
function sidesOf(text: string, known: Vocabulary, today: string): [string, string] {
  const [asked = '', other = ''] = text.split(AGAINST)
  const isOnDays = takeDays(openSentence(other, known), today) !== undefined
  const named = takeNames(openSentence(text, known), known.named ?? [])
  return isOnDays && named.length < 2 ? [asked, other] : [text, '']
}

/**
 * Matches "in kroner" and "how many pesos", which add nothing if that is the account's currency,
 * but not "per peso".
 */
function moneyOf(currency: string) {
  const names = [...MONEY_NAMES].filter((name) => currenciesOf(name).includes(currency))
  const any = names.length > 0 ? anyPhrase(names).source : '(?!)'
  return new RegExp(String.raw`(?<!\b(?:per|each|every) )(?:\b(?:how many|in) )?${any}`, 'u')
}

/**
 * Whether a text really names a campaign. A campaign called "Sales" is meant only if it is written
 * like a name, so not in "Why did sales fall?". But "the january sale" means a campaign with that
 * name, not the sales of January.
 */
const isMeant = (name: string, text: string) =>
  text.indexOf(name, 1) > 0 ||
  / sale\b/i.test(name) ||
  (plainWords(name).match(/\p{L}+/gu) ?? []).some((word) => !KNOWN.has(word))

/**
 * Returns the period that is compared with an earlier one: this month for "more than last month",
 * today for "more than on Friday".
 */
function periodAfter({ since, until }: DayWindow, today: string): DayWindow | undefined {
  if (since === until) return { since: today, until: today }
  const now = { since: addDays(until, 1), until: today }
  // The next month counts even if it is longer, as December is longer than November.
  const isNextMonth = since.endsWith('-01') && now.since === `${today.slice(0, 7)}-01`
  const isAsLong =
    now.since <= today && daysBetween(now.since, today).length <= daysBetween(since, until).length
  return isNextMonth || isAsLong ? now : undefined
}

const LEVELS: ReadonlyMap<Idea, Level> = new Map([
  ['campaigns', 'campaigns'],
  ['ads', 'ads'],
  ['day', 'byDay'],
])
const BESIDE_RANKS: ReadonlySet<Idea> = new Set(['which', 'summary', 'product', 'video'])
/**
 * Whether each word asks for the smallest figure. For "best" and "worst", that depends on the
 * figure.
 */
const RANKS = { most: false, dear: false, least: true, cheap: true, best: null, worst: null }

type SubjectKind = Exclude<Topic['kind'], 'figure' | 'rank' | 'change'>
/**
 * Subjects with their own answers: the ideas that ask for them, and the ideas that may accompany
 * these.
 */
const SUBJECTS: readonly (readonly [SubjectKind, readonly Idea[], readonly Idea[]])[] = [
  ['pause', ['pause'], ['loss', 'which', 'ads', 'campaigns']],
  ['losers', ['loss'], ['which', 'ads', 'campaigns']],
  ['running', ['many', 'campaigns'], []],
  ['budget', ['budget'], ['daily', 'campaigns']],
  ['summary', ['summary'], ['ads', 'campaigns']],
  ['summary', ['ads'], []],
  ...(['order', 'sales', 'customer'] as const).flatMap((sold) => {
    const beside = ['order', 'sales', 'customer', 'most', 'best', 'which', 'ads'] as const
    return [
      ['people', ['who', sold], beside] as const,
      ['countries', ['where', sold], beside] as const,
    ]
  }),
]

function topicOf(said: ReadonlySet<Idea>, isUsual: boolean): Topic | undefined {
  const subject = SUBJECTS.find(
    ([, about, beside]) =>
      about.every((idea) => said.has(idea)) &&
      [...said].every((idea) => about.includes(idea) || beside.includes(idea)),
  )
  if (subject) return { kind: subject[0], isOnCampaigns: said.has('campaigns') }

  const without = (...others: Idea[]) => [...said].filter((idea) => !others.includes(idea))
  if (said.has('change')) {
    const measured = without('change', 'before', 'ads', 'campaigns')
    if (measured.length === 0) return { kind: 'change', figure: undefined }
    // "Why does it cost more?" asks about the cost per purchase.
    const figure = measured.join() === 'cost' ? 'costPerPurchase' : figureOfIdeas(measured)
    return figure && { kind: 'change', figure }
  }
  const rank = (Object.keys(RANKS) as (keyof typeof RANKS)[]).find((idea) => said.has(idea))
  if (rank) return rankOf(said, rank)
  // "What do ads cost per day?" asks for their budget. The actual cost of each day is not answered.
  const perDay = said.has('daily') && isUsual && figureOfIdeas(without('ads', 'campaigns', 'daily'))
  if (perDay === 'spend') return { kind: 'budget', isOnCampaigns: true }
  const figure = figureOfIdeas(without('ads', 'campaigns', 'summary'))
  return figure && { kind: 'figure', figure }
}

/** Reads which campaign, ad, day or product is asked for, and by which figure it is ranked. */
function rankOf(said: ReadonlySet<Idea>, rank: keyof typeof RANKS): Topic | undefined {
  const product = said.has('video') ? 'filmed' : 'products'
  const among = said.has('product') ? product : [...LEVELS].find(([idea]) => said.has(idea))?.[1]
  const isPrice = rank === 'cheap' || rank === 'dear'
  const measured = new Set<Idea>([
    ...[...said].filter((idea) => idea !== rank && !LEVELS.has(idea) && !BESIDE_RANKS.has(idea)),
    ...(isPrice ? (['cost'] as const) : []),
  ])
  const usual = among === 'byDay' ? 'purchaseValue' : rank === 'worst' ? 'roas' : 'purchases'
  const isSold = measured.size === 1 && measured.has('sales') && rank === 'best'
  const figure = measured.size === 0 || isSold ? usual : figureOfIdeas(measured)
  if (!among || !figure) return undefined
  const isLeast = RANKS[rank] ?? (rank === 'best') === Boolean(kindOfFigure(figure).isCost)
  return { kind: 'rank', figure, among, isLeast }
}
