import { NAMELESS } from '@plivan/contract/currencies.ts'
import { MONEY_SIGN, sumsIn } from '@plivan/contract/money.ts'
import { anyOf, escaped } from '@plivan/contract/word-patterns.ts'
import { MEDIA } from './job-marks.ts'
import { ON_SALE, PIECE, SIZE, THEN_LESS } from './price-marks.ts'

const SUM = String.raw`(?<![\p{L}\d.,:\p{Sc}])\d(?:[\d.,]*\d)?(?![\d.,]*\d)`
/** "18 euros", "18 seconds" and "18%" are read by others. "18 a bag" is money as well. */
const ALONE = String.raw`(?!%| ?(?!${anyOf('now, please, pls, and, but, not, instead, each, apiece, an?, per, for, until, till, this, before, was, (?:after|with) (?:the )?discount')}\b)[\p{L}\p{Sc}])`
const ONLY = '(?: (?:only|just|about|around))*'
const NOW = String.raw`,? (?:(?:and|but|it|they|is|are|it['’]?s|they['’]?re|reduced|only|just|for|at|to) )*(?:now|today|so)(?: (?:now|it|they|is|are|it['’]?s|they['’]?re|only|just|for|at))*`
const USED_TO = 'used to (?:be|cost)'
const WAS = String.raw`\b(?:was|were|${USED_TO}|before|usually|normally|(?:normal|regular|usual|old|full) price(?: (?:is|was))?)`
const EACH = `(?:each|apiece|pp|per person|(?:an?|per) (?:hour|week|month|year|${PIECE}))`
/** "7.50" may be a price, "7.30" a time, "5.11" a day and "2.0" a version. */
const WITH_CENTS = new RegExp(
  String.raw`(?<!\b${anyOf('sizes?, rated, version, number, no, from, until, till, by, opens?, starts?')}[ .]+)(?<![\p{L}\p{N}\p{Sc}.,:/-])\d{1,4}[.,](?:(?!30|45)[2-9]\d(?=\s*(?:$|[\n;!?()]|[.,](?!\d)|${anyOf('and, but, now, before, please, pls')}\b))|\d\d(?= (?:each|apiece|per|an?|for (?:an? ${PIECE}|${SIZE}))\b(?! day\b)))`,
  'giu',
)

/** Numbers that can only be prices, though they have no sign. */
const BARE = [
  // "Price 18", "The price is wrong, it should say 18" and "It has gone up to 18"
  String.raw`(?<=(?<!\d for the )\bprice(?: tag)?,?(?: (?:is|was) wrong[,.]?)?(?: (?:is|of|at|to|now|it|it['’]?s|should|must|be|say|has|changed))*:? )${SUM}${ALONE}`,
  String.raw`(?<=\b(?:(?:went|gone|goes) (?:up|down)|reduced|raised) to )${SUM}${ALONE}`,
  // "They cost 18", "I sell them for 18"
  String.raw`(?<=\b(?:costs?|charge|asking|(?:sells?|selling)(?: (?:it|them|these|this))? for)${ONLY} )${SUM}${ALONE}`,
  // "It was €70, now 49", "used to be 70, now 49"
  String.raw`(?<=${WAS}${ONLY} )${SUM}(?=${NOW} (?:${MONEY_SIGN}\d|${SUM}${ALONE}))`,
  String.raw`(?<=${WAS}${ONLY} ${MONEY_SIGN}?\d[\d.,]*${NOW} )${SUM}${ALONE}`,
  // "It used to be €95 and it's 70 now"
  String.raw`(?<=${WAS}${ONLY} ${MONEY_SIGN}\d[^.!?\n]*\b(?:its?|it['’]s|they['’]?re) )${SUM}(?= now\b)`,
  // "Personal training, 50 an hour", "They're 25 each", but not "Two videos, 15 each"
  String.raw`(?<=(?:^(?=\d+ ${EACH},? (?:but|and|it|they)\b)|[\n.,;:!?(–-] ?|\b(?:its?|it['’]s|they['’]?re|is|are|for|at) ))(?<!\d[.,:]|(?:${MEDIA.source}|\b(?:it|this|them|ones))[,:] )\d\d+(?= ${EACH}\b)`,
  // "Set of 5 at 899"
  String.raw`(?<=\b${PIECE} of \d+ (?:at|for|is|costs) )${SUM}${ALONE}`,
  // "58 but on sale for 45"
  `${SUM}(?=${THEN_LESS})`,
  `(?<=${ON_SALE})${SUM}${ALONE}`,
  // "€120, before it was 150"
  String.raw`(?<=${MONEY_SIGN}\d[\d.,]*(?:[^.!?\n]*[,.(])? ?(?:but )?(?:(?:it|they) )?(?:before,? )?(?:(?:it|they) )?(?:was|were|${USED_TO}) )${SUM}(?=,? before\b|\s*(?:$|[\n.,;!?)]))`,
  // "25 instead of €30", "down from 89 to €59"
  String.raw`${SUM}(?=,? (?:instead of|not|down from) ${MONEY_SIGN}\d)`,
  String.raw`(?<=\bfrom )${SUM}(?= (?:down )?to ${MONEY_SIGN}\d)`,
  // "For 30 instead of 38", "40 instead of 55 until Friday"
  String.raw`(?<=\b(?:for|sale) )${SUM}(?= instead of \d[\d.,]*(?:$|[\n,;!?]))`,
  String.raw`${SUM}(?= instead of \d[\d.,]* (?:until|till|today|this (?:week|month))\b)`,
  String.raw`(?<=${MONEY_SIGN}\d[\d.,]*,? (?:instead of|not|but|to|down from) )${SUM}${ALONE}`,
].map((pattern) => new RegExp(pattern, 'giu'))

/** "It's" of a message that says no more, so that it is not about how long a film is. */
const ALL_OF_IT = String.raw`^\W*(?:(?:and|but|so|no|sorry|actually),? )?`
/** Numbers that are prices once a price was told. */
const corrected = (sum: string) =>
  new RegExp(
    [
      // "45, not 49" and "change 49 to 45" correct what costs 49.
      String.raw`(?<=\d,? (?:instead of|not) )${escaped(sum)}${ALONE}`,
      String.raw`(?<![\p{L}\d.,:\p{Sc}])${escaped(sum)}(?=,? (?:but|to) \d)`,
      // "It was 60 before", "they used to be 60", "they were 60"
      String.raw`(?<=(?:^|\b(?:it|they|price) )(?:was|were) )${SUM}(?= before\b\D*$)`,
      String.raw`(?<=\b(?:${USED_TO}|old price(?: (?:is|was))?) |${ALL_OF_IT}they were )${SUM}${ALONE}`,
      String.raw`(?<=${ALL_OF_IT}(?:its?|it['’]s|they['’]re) )${SUM}(?= now\W*$)`,
      // No film has 290 seconds.
      String.raw`(?<=\bmake it )\d{3,}(?:[.,]\d\d)?${ALONE}`,
    ].join('|'),
    'giu',
  )

/** "In dollars" and "Sorry, it's euros, not dollars" tell the money of the price that was told last. */
const MONEY_ALONE =
  /^\W*(?:(?:sorry|oh|and|it['’]?s|that['’]?s|they['’]?re|(?:the )?prices? (?:is|are)|all|in),? )*(\p{L}+(?: \p{L}+)?|\p{Sc})(?:,? (?:by the way|btw|please|pls|of course|not \p{L}+))*\W*$/iu

/** Writes the sign of the shop's money before numbers that can only be prices. */
export function withSigns(text: string, known: readonly string[] = []) {
  // The newest price comes first, and may have been told without a sign.
  const [newest = '', ...others] = known
  const last = sumsIn(newest.replace(/^(?=\d[\d.,]*$)/, NAMELESS))
  const [, currency] = MONEY_ALONE.exec(text) ?? []
  const [meant] = currency ? last.flatMap(({ sum }) => sumsIn(`${sum} ${currency}`)) : []
  if (meant) return `price ${meant.sign}${meant.sum}`
  const told = [...last, ...others.flatMap(sumsIn)]
  const named = [...sumsIn(text), ...told].find((money) => money.sign !== NAMELESS)
  const sign = named?.sign ?? NAMELESS
  const [price] = told
  const signed = (words: string, pattern: RegExp) => words.replace(pattern, (sum) => sign + sum)
  const priced = [...(price ? [corrected(price.sum)] : []), ...BARE].reduce(signed, text)
  return sumsIn(priced).length > 0 ? priced : signed(priced, WITH_CENTS)
}
