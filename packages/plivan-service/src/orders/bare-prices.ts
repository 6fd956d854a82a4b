import { NAMELESS } from '@plivan/contract/currencies.ts'
import { MONEY_SIGN, sumsIn } from '@plivan/contract/money.ts'
import { anyOf, escaped } from '@plivan/contract/word-patterns.ts'

const SUM = String.raw`(?<![\p{L}\d.,:\p{Sc}])\d(?:[\d.,]*\d)?(?![\d.,]*\d)`
/** "18 euros", "18 seconds" and "18%" are read by others. "18 a bag" is money as well. */
const ALONE = String.raw`(?!%| ?(?!${anyOf('now, please, pls, and, but, not, instead, each, apiece, an?, per, for, until, before, was, (?:after|with) (?:the )?discount')}\b)[\p{L}\p{Sc}])`
const ONLY = '(?: (?:only|just|about|around))*'
const NOW = String.raw`,? (?:(?:and|but|it|they|is|are|it['’]?s|they['’]?re|reduced|only|just|for|at|to) )*(?:now|today)(?: (?:it|they|is|are|it['’]?s|they['’]?re|only|just|for|at))*`
const WAS = String.raw`\b(?:was|were|used to (?:be|cost)|before|usually|normally)`
/** "7.50" may be a price, "7.30" a time, "5.11" a day and "2.0" a version. */
const WITH_CENTS = new RegExp(
  String.raw`(?<!\b${anyOf('sizes?, rated, version, number, no, from, until, till, by, opens?, starts?')}[ .]+)(?<![\p{L}\p{N}\p{Sc}.,:/-])\d{1,4}[.,](?:(?!30|45)[2-9]\d(?=\s*(?:$|[\n;!?)]|[.,](?!\d)|${anyOf('and, but, now, before, please, pls')}\b))|\d\d(?= (?:each|apiece|per|an?)\b(?! day\b)))`,
  'giu',
)

/** Numbers that can only be prices, though they have no sign. */
const BARE = [
  // "Price 18", "The price is wrong, it should say 18" and "It has gone up to 18"
  String.raw`(?<=(?<!\d for the )\bprice(?: tag)?,?(?: (?:is|was) wrong[,.]?)?(?: (?:is|of|at|to|now|it|it['’]?s|should|must|be|say|has|changed))*:? )${SUM}${ALONE}`,
  String.raw`(?<=\b(?:went|gone|goes) (?:up|down) to )${SUM}${ALONE}`,
  // "They cost 18", "I sell them for 18"
  String.raw`(?<=\b(?:costs?|charge|asking|(?:sells?|selling)(?: (?:it|them|these|this))? for)${ONLY} )${SUM}${ALONE}`,
  // "It was €70, now 49", "used to be 70, now 49"
  String.raw`(?<=${WAS}${ONLY} )${SUM}(?=${NOW} ${MONEY_SIGN}?\d)`,
  String.raw`(?<=${WAS}${ONLY} ${MONEY_SIGN}?\d[\d.,]*${NOW} )${SUM}${ALONE}`,
  // "€120, before it was 150"
  String.raw`(?<=${MONEY_SIGN}\d[\d.,]*(?:[^.!?\n]*[,.(])? ?(?:but )?(?:(?:it|they) )?(?:before,? )?(?:(?:it|they) )?(?:was|were|used to be) )${SUM}(?=,? before\b|\s*(?:$|[\n.,;!?)]))`,
  // "25 instead of €30"
  String.raw`${SUM}(?=,? (?:instead of|not) ${MONEY_SIGN}\d)`,
  // "Personal training, 50 an hour"
  String.raw`(?<=(?:^|[\n.,;:(–-] ?|\b(?:its?|it['’]s|is|are|for|at) ))\d\d+(?= (?:(?:an|per) hour|pp|per person)\b)`,
  // "For 30 instead of 38"
  String.raw`(?<=\b(?:for|sale) )${SUM}(?= instead of \d[\d.,]*(?:$|[\n,;!?]))`,
  String.raw`(?<=${MONEY_SIGN}\d[\d.,]*,? (?:instead of|not|but|to) )${SUM}${ALONE}`,
].map((pattern) => new RegExp(pattern, 'giu'))

/** "45, not 49" and "change 49 to 45" correct what costs 49. "It was 60 before" tells what it did cost. */
const corrected = (sum: string) =>
  new RegExp(
    String.raw`(?<=\d,? (?:instead of|not) )${escaped(sum)}${ALONE}|(?<![\p{L}\d.,:\p{Sc}])${escaped(sum)}(?=,? (?:but|to) \d)|(?<=\b(?:it|they|price) (?:was|were) )${SUM}(?= before\b\D*$)`,
    'giu',
  )

/** Writes the sign of the shop's money before numbers that can only be prices. */
export function withSigns(text: string, known: readonly string[] = []) {
  // The newest price comes first, and may have been told without a sign.
  const [newest = '', ...others] = known
  const told = [newest.replace(/^(?=\d[\d.,]*$)/, NAMELESS), ...others].flatMap(sumsIn)
  const named = [...sumsIn(text), ...told].find((money) => money.sign !== NAMELESS)
  const sign = named?.sign ?? NAMELESS
  const [price] = told
  const signed = (words: string, pattern: RegExp) => words.replace(pattern, (sum) => sign + sum)
  const priced = [...(price ? [corrected(price.sum)] : []), ...BARE].reduce(signed, text)
  return sumsIn(priced).length > 0 ? priced : signed(priced, WITH_CENTS)
}
