import { isQuestion } from '../../reading/is-question.ts'
import { FILLERS, knownWords, openSentence, wordsOf } from '../../reading/sentence.ts'
import { readerOf } from '../../reading/take-ideas.ts'
import { takeNames, takeNickname } from '../../reading/take-names.ts'

const ideas = readerOf({
  budget: 'budget, budgets, daily budget, spend limit',
  way: 'raise, raising, raised, lowered, increased, reduced, increase, lower, reduce, decrease, cut, bump, boost, double, halve, set, change, take, bring, drop',
  /** They order another budget only beside an amount. */
  set: 'make, put, turn, give, spend, add, go, use, move it, switch it',
  more: 'more, more money, less, up, down, higher, smaller, a day, in day, per day, each day, every day, daily, half, twice, instead, how about, what about, campaign, campaigns',
})
const ORDER_FILLERS = wordsOf(
  `${[...FILLERS].join(' ')}  existing current new should only enough fine same think guess better`,
)
const KNOWN = knownWords(ideas.words, ORDER_FILLERS)

const AMOUNT = /(?<!\b(?:last|past) |[\d.,])([$€£₪]?)\d[\d.,]*(?<![.,])%?/
/** It would end some day, and nobody here would end it. */
const FOR_A_WHILE = /\bfor (?:now|the moment|the time being|today)\b/

export interface BudgetOrder<Campaign> {
  campaigns: Campaign[]
  /** The sign of the money that an amount is in, or empty. */
  sign: string | undefined
  /** It orders something by itself. A name or an amount alone only answers a question. */
  isWhole: boolean
  /** What nobody here has understood, such as "until friday". No budget may be changed then. */
  unread: string[]
}

/** Reads an order for another budget, or a reply that goes on with one. Undefined for anything else. */
export function readBudgetOrder<Campaign extends { name: string }>(
  text: string,
  all: readonly Campaign[],
): BudgetOrder<Campaign> | undefined {
  const sentence = openSentence(text, { words: KNOWN, named: all })
  const named = takeNames(sentence, all)
  const nickname = takeNickname(sentence, all, ' (?:campaign|ads?)')
  if (isQuestion(named.reduce((rest, { name }) => rest.replace(name, 'it'), text))) return undefined
  const forAWhile = sentence.take(FOR_A_WHILE)?.words
  const amounts = sentence.takeAll(AMOUNT)
  const said = new Set(ideas.take(sentence).map(({ idea }) => idea))
  const campaigns = nickname ? [...named, nickname] : named
  const isAmount = amounts.length > 0
  const isOrder = said.has('budget') || said.has('way') || isAmount
  if (!isOrder && campaigns.length === 0) return undefined
  return {
    campaigns,
    sign: amounts.map(({ groups: [sign] }) => sign).find(Boolean),
    isWhole: isOrder && (campaigns.length > 0 || said.has('budget')),
    unread: [...sentence.left(ORDER_FILLERS), ...(forAWhile ? [forAWhile] : [])],
  }
}
