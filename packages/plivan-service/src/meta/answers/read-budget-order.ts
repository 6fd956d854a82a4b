import { isQuestion } from '../../reading/is-question.ts'
import { FILLERS, openSentence, wordsOf } from '../../reading/sentence.ts'
import { readerOf } from '../../reading/take-ideas.ts'
import { takeNames, takeNickname } from '../../reading/take-names.ts'

const ideas = readerOf({
  budget: 'budget, budgets, daily budget, spend limit',
  way: 'raise, raising, increase, lower, reduce, decrease, cut, bump, boost, double, halve, set, change',
  /** They order another budget only beside an amount. */
  set: 'make, put, give, spend, add, go, use, move it, switch it',
  more: 'more, less, up, down, higher, a day, per day, each day, every day, daily, in half, by half, half, twice, instead, campaign, campaigns',
})
const ORDER_FILLERS = wordsOf(`${[...FILLERS].join(' ')} its existing current new should have`)
const KNOWN = new Set([...ideas.words, ...ORDER_FILLERS])

const AMOUNT = /([$€£]?)\d[\d.,]*(?<![.,])%?/
/** "No, make it 30" takes back what was said before, and forbids nothing. */
const TAKEN_BACK = /^\W*(?:(?:oh|sorry|actually|ah|hm+)\W+)*no(?=,| wait| make| set| actually)/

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
  const sentence = openSentence(text, KNOWN, all)
  const named = takeNames(sentence, all)
  const nickname = takeNickname(sentence, all, ' (?:campaign|ads?)')
  if (isQuestion(named.reduce((rest, { name }) => rest.replace(name, 'it'), text))) return undefined
  sentence.take(TAKEN_BACK)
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
    unread: sentence.left(ORDER_FILLERS),
  }
}
