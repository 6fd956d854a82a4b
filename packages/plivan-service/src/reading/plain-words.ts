import { escaped } from '../word-patterns.ts'

const UNITS =
  'one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen'.split(
    ' ',
  )
const TENS = 'twenty thirty forty fifty sixty seventy eighty ninety'.split(' ')
const UNIT = UNITS.toReversed().join('|')
/** "twenty-five", "two hundred" */
const NUMBER = new RegExp(
  String.raw`\b(?:(${TENS.join('|')})(?:[ -](${UNITS.slice(0, 9).join('|')}))?|(${UNIT}))(?: (hundred|thousand))?\b`,
  'g',
)
const AMOUNTS = [
  [/\bhalf a dozen\b/g, '6'],
  [/\b(?:a |one )?dozen\b/g, '12'],
  [/\ba (?:couple|pair)(?: of)?\b/g, '2'],
  [/\ba few\b/g, '3'],
  [/\ba hundred\b/g, '100'],
  [/\ba thousand\b/g, '1000'],
] as const

const SUM = String.raw`(\d[\d.,]*(?<![.,]))`
/** Signs stand before a sum, as in "$5", and "%" behind it. */
const SIGNS = [
  ['$', 'dollars?|bucks|usd'],
  ['€', 'euros?|eur'],
  ['£', 'pounds?|gbp'],
].flatMap(([sign = '', words = '']) => [
  {
    pattern: new RegExp(
      String.raw`(?<![$€£]\s?)(?<![\d.,])${SUM}\s?(?:${escaped(sign)}|(?:${words})\b)`,
      'g',
    ),
    sign,
  },
  { pattern: new RegExp(String.raw`(?:${escaped(sign)}|\b(?:${words}))\s?${SUM}`, 'g'), sign },
])

/**
 * A text as readers compare it: small letters, straight apostrophes, single spaces, and every number in
 * digits. "Thirty-eight Euros" is "€38", and "20 percent" is "20%".
 */
export function plainWords(text: string) {
  const words = text.toLowerCase().replaceAll(/[’‘]/g, "'").replaceAll(/\s+/g, ' ').trim()
  const counted = AMOUNTS.reduce((all, [pattern, digits]) => all.replace(pattern, digits), words)
  const inDigits = counted.replace(NUMBER, (_, ten = '', unit = '', alone = '', times = '') => {
    const tens = ten ? 20 + 10 * TENS.indexOf(ten) : 0
    const sum = tens + 1 + UNITS.indexOf(unit || alone)
    return String(sum * (times === 'hundred' ? 100 : times === 'thousand' ? 1000 : 1))
  })
  return SIGNS.reduce(
    (all, { pattern, sign }) => all.replace(pattern, (_, sum: string) => sign + sum),
    inDigits,
  ).replace(/(\d) ?(?:%|percent\b|per cent\b|pct\b)/g, '$1%')
}
