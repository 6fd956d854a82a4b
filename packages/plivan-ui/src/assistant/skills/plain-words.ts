import { affixOf, currencyCode } from '../../lib/affixes.ts'
import { BUDGET_WORDS, SMALL_WORDS } from './match-renders.ts'
import { normalised, singular } from './words.ts'

const PLAIN_WORDS = new Set([
  ...SMALL_WORDS,
  ...BUDGET_WORDS,
  ...(
    'put add double doubling twice halve halving raising lowering adding ' +
    'hi hey hello thanks ok okay yes give'
  ).split(' '),
])

/** "for a day" is over tomorrow, and "per ad" counts each of them. */
const OTHER_SPAN = /\b(?:for|in|on) (?:a|an|the|this|1|one) day\b|\b(?:per|an?) ad\b/i
/** "$50 this quarter", "$50 twice a day" */
const COUNTED = /\b(?:twice|double|doubling|quarter|half|halve|halving)\b/i

/**
 * Whether a message about a budget holds nothing but what is understood here, beside the name of its
 * campaign. Any other word, such as "never", "week" or "if", may turn its meaning round.
 */
export function isPlain(message: string, currency?: string) {
  if (OTHER_SPAN.test(message) || (COUNTED.test(message) && /\d/.test(message))) return false
  const own = currencyCode(currency).toLowerCase()
  return (
    !speaksOfOther(message, currency) &&
    normalised(message)
      .split(' ')
      .every(
        (word) =>
          /^\p{N}*$/u.test(word) ||
          word === own ||
          PLAIN_WORDS.has(word) ||
          PLAIN_WORDS.has(singular(word)),
      )
  )
}

const MONEY_WORDS = [
  [/\beuros?\b/i, '€'],
  [/\bpounds?\b/i, '£'],
  [/\b(?:dollars?|bucks)\b/i, '$'],
] as const
/** Several countries have dollars, which only a code tells apart. */
const CODES = /\b(?:usd|eur|gbp)\b/gi

/** Whether an amount is in other money than that of the ad account. */
function speaksOfOther(message: string, currency: string | undefined) {
  const { pre, post } = affixOf(currency)
  const signs = message.match(/\p{Sc}/gu) ?? []
  const named = MONEY_WORDS.flatMap(([words, sign]) => (words.test(message) ? sign : []))
  const codes = message.match(CODES) ?? []
  return (
    [...signs, ...named].some((sign) => !(pre + post).includes(sign)) ||
    codes.some((code) => code.toUpperCase() !== currencyCode(currency))
  )
}
