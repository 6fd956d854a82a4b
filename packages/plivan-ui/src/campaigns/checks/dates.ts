const MONTHS = [
  'jan(?:uary)?',
  'feb(?:ruary)?',
  'mar(?:ch)?',
  'apr(?:il)?',
  'may',
  'june?',
  'july?',
  'aug(?:ust)?',
  'sept?(?:ember)?',
  'oct(?:ober)?',
  'nov(?:ember)?',
  'dec(?:ember)?',
].join('|')
const DAY = '(\\d{1,2})(?:st|nd|rd|th)?'

const MONTH_DAY_RE = new RegExp(
  `(?<![\\p{L}\\p{N}])(${MONTHS})\\.?\\s+${DAY}(?![\\p{L}\\p{N}])`,
  'giu',
)
const DAY_MONTH_RE = new RegExp(
  `(?<![\\p{L}\\p{N}])${DAY}(?:\\s+of)?\\s+(${MONTHS})(?![\\p{L}\\p{N}])`,
  'giu',
)
const SLASH_DATE_RE = /(?<![\d/.])(\d{1,2})\/(\d{1,2})(?:\/(\d{2}|\d{4}))?(?![\d/])/g
const DOT_DATE_RE = /(?<![\d.])(\d{1,2})\.(\d{1,2})\.(?:\d{2}|\d{4})?(?!\d)/g

/** Returns the first calendar date in a text, as it is written, or null. */
export function dateIn(text: string) {
  const found = [
    ...[...text.matchAll(MONTH_DAY_RE)].filter(([, month, day]) => isNamedDay(month, day)),
    ...[...text.matchAll(DAY_MONTH_RE)].filter(([, day, month]) => isNamedDay(month, day)),
    ...[...text.matchAll(SLASH_DATE_RE)].filter(
      ([, a, b, year]) => isMonthAndDay(a, b) && (year !== undefined || !isOtherPair(a, b)),
    ),
    ...[...text.matchAll(DOT_DATE_RE)].filter(([, a, b]) => isMonthAndDay(a, b)),
  ]
  return found.toSorted((a, b) => a.index - b.index)[0]?.[0] ?? null
}

/** In lower case, "may" is nearly always the verb. */
const isNamedDay = (month: string | undefined, day: string | undefined) =>
  month !== undefined && month !== 'may' && isWithin(Number(day), 31)

const isWithin = (value: number, max: number) => value >= 1 && value <= max

function isMonthAndDay(a: string | undefined, b: string | undefined) {
  const [first, second] = [Number(a), Number(b)]
  return (
    (isWithin(first, 12) && isWithin(second, 31)) || (isWithin(first, 31) && isWithin(second, 12))
  )
}

/** "1/2 price", "24/7" and "5/5 stars" are not dates. "12/25" is one. */
const isOtherPair = (a: string | undefined, b: string | undefined) =>
  `${a}/${b}` === '24/7' || (Number(a) <= Number(b) && PARTS.has(Number(b)))

/** The usual denominators of fractions and ratings. */
const PARTS = new Set([2, 3, 4, 5, 8, 10])
