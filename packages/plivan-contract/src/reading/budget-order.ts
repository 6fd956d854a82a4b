import { MONEY_SIGN } from '../money.ts'
import { type BudgetAsk, budgetAskIn, likelyAsk, normalizeBudgetOrder } from './budget-ask.ts'
import { isQuestion } from './is-question.ts'
import { FILLERS, knownWords, openSentence, wordsOf } from './sentence.ts'
import { createIdeaReader } from './take-ideas.ts'
import { takeNames, takeNickname } from './take-names.ts'

const WAYS =
  'raise, raising, raised, lowered, increased, reduced, increase, lower, reduce, decrease, cut, bump, boost, double, halve, set, change, take, bring, drop'
const ideas = createIdeaReader({
  budget: 'budget, budgets, daily budget, spend limit',
  way: WAYS,
  /** These words change a budget only when an amount is given. */
  set: 'make, put, turn, give, spend, add, go, use, move it, switch it',
  more: 'more, more money, less, up, down, higher, smaller, a day, in day, per day, each day, every day, daily, half, twice, instead, how about, what about, campaign, campaigns',
})
const ORDER_FILLERS = wordsOf(
  `${[...FILLERS].join(' ')}  existing current new should only enough fine same think guess better`,
)
/** All words that an order to change a budget may contain, besides names and amounts. */
export const BUDGET_WORDS = new Set([...ideas.words, ...ORDER_FILLERS])
const KNOWN = knownWords(BUDGET_WORDS)

/**
 * Patterns for the text around a shortened campaign name: "set candles to" means "Candles for
 * evenings". "In the evenings to" only says when, and "set the daily budget to" names no campaign.
 */
const CHANGED = {
  before: String.raw`(?<=(?<!\p{L})(?:${WAYS.replaceAll(', ', '|')}|of) (?:the |my |our )?)(?!(?:${[...BUDGET_WORDS].join('|')})(?!\p{L}))`,
  after: '(?= (?:to|by) )',
}

/** Matches complete amounts only, so that "$1.5k" does not count as $1.5. */
const AMOUNT = new RegExp(
  String.raw`(?<!\b(?:last|past) |[\d.,\p{L}\p{Sc}])(${MONEY_SIGN}?)\d[\d.,]*(?<![.,])(?![\d.,]*\p{L})%?`,
  'u',
)
/** In "Put this one into Gift boxes", "one" is not an amount. */
const THIS_ONE = /\b(this|that) (?:one|1)\b(?![.,]?\d)/gi
/** "Add 2 videos to Gift boxes" is not about money. */
const CREATIVES = /\b(?:videos?|reels?|clips?|films?|pictures?|photos?|images?)\b/

/** Phrases such as "for today" or "per ad". The amount is then not a lasting daily budget. */
const OTHER_SPAN =
  /\bfor (?:now|the moment|the time being|today)\b|\b(?:for|in|on) (?:an?|the|this|1) day\b|\b(?:per|an?|each|every) ads?\b|(?<=\d )(?:twice|double|half|this quarter)\b/

const DAILY = /\b(?:an?|per|each|every) day\b/

export interface BudgetOrder<Campaign> {
  campaigns: Campaign[]
  /** The currency signs of the amounts, such as "kr". */
  signs: string[]
  /** Whether the order is complete. A name or an amount alone only answers a question. */
  isWhole: boolean
  /**
   * Whether the text says how the budget changes. "By 10%" does not, and continues an earlier
   * message.
   */
  saysHow: boolean
  /** The change that is asked for. */
  ask: BudgetAsk
  /** What an unclear `ask` most likely means. */
  likely: ReturnType<typeof likelyAsk>
  /**
   * Words that were not understood, such as "until friday". If there are any, no budget may be
   * changed.
   */
  unread: string[]
}

/** Reads an order to change a budget, or a reply that continues one. Undefined for other texts. */
export function readBudgetOrder<Campaign extends { name: string }>(
  text: string,
  all: readonly Campaign[],
): BudgetOrder<Campaign> | undefined {
  const sentence = openSentence(text.replace(THIS_ONE, '$1'), { words: KNOWN, named: all })
  const named = takeNames(sentence, all)
  const nickname =
    takeNickname(sentence, all, ' (?:campaign|ads?)') ??
    (named.length === 0 ? takeNickname(sentence, all, CHANGED.after, CHANGED.before) : undefined)
  if (isQuestion(named.reduce((rest, { name }) => rest.replace(name, 'it'), text))) return undefined
  const wanted = normalizeBudgetOrder(sentence.rest())
  const span = sentence.take(OTHER_SPAN)?.words
  const amounts = sentence.takeAll(AMOUNT)
  const said = new Set(ideas.take(sentence).map(({ idea }) => idea))
  const campaigns = nickname ? [...named, nickname] : named
  const isOfBudget = said.has('budget') || said.has('way')
  if (!isOfBudget && CREATIVES.test(sentence.rest())) return undefined
  const isOrder = isOfBudget || amounts.length > 0
  if (!isOrder && campaigns.length === 0) return undefined
  const signs = amounts.flatMap(({ groups: [sign] }) => sign || [])
  // "Set Lamps to $50 a day" can only mean a campaign, even if there is none of that name.
  const isDaily = said.has('way') && signs.length > 0 && DAILY.test(sentence.said)
  return {
    campaigns,
    signs,
    isWhole: isOrder && (campaigns.length > 0 || said.has('budget') || isDaily),
    saysHow: said.size > 0,
    ask: budgetAskIn(wanted),
    likely: likelyAsk(wanted),
    unread: [...sentence.left(ORDER_FILLERS), ...(span ? [span] : [])],
  }
}
