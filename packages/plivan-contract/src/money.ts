/*
 * Money as people write it: "$5", "149,50 kr", "CHF 49" or "20 euros". The server and the
 * application share this file, so that both read the same amount.
 */

import { currenciesOf, MONEY, NAMELESS, printed, signOf } from './currencies.ts'
import { escaped } from './word-patterns.ts'

/** Part of a pattern that finds any of the names. Names in lower case also match capitals. */
const anyOf = (names: readonly string[]) =>
  [...new Set(names)]
    .toSorted((a, b) => b.length - a.length)
    .map((name) =>
      escaped(name).replaceAll(/\p{Ll}/gu, (letter) => `[${letter}${letter.toUpperCase()}]`),
    )
    .join('|')

const FIRST_NAMES = anyOf(MONEY.flatMap(({ signs: [first = ''] }) => first.toLowerCase()))
/**
 * Part of a pattern with the flag "u": the sign before an amount in plain words. It skips "$1.5k",
 * which would otherwise count as $1.5.
 */
export const MONEY_SIGN = String.raw`(?:(?:${FIRST_NAMES}|\p{Sc})(?=\d[\d.,]*(?![\d.,\p{L}])))`

const SIGN = String.raw`(?:${anyOf(MONEY.flatMap(({ signs }) => signs))}|\p{Sc})`
/** "A 5 pound bag" and "5 pounds of coffee" are weights. */
const WEIGHT = String.raw`[Pp]ounds?(?: of\b|(?<!s) (?!(?:a|per|each|off|discount|voucher|coupon|gift)\b)\p{L})`
const WORD = `(?!${WEIGHT})(?:${anyOf(MONEY.flatMap(({ words }) => words))})`
/** Prices copied from a web page may contain invisible marks of the text direction. */
const BLANK = String.raw`[\s\u200e\u200f]{0,2}`
/** "1 299,00", "1’299" and "1.299,00" */
const SUM = String.raw`(?:\d{1,3}(?:[\s'’]\d{3})+(?:[.,]\d{1,2})?|\d(?:[\d.,]*\d)?)(?![\d.,'’]*\d)`
/** Matches the end of "99,-", "49:-" and "499/-", but not the smiley in "2:-)". */
const NO_CENTS = String.raw`[.,:/][-–—](?![\p{L}\p{N}()])`

const WRITTEN = new RegExp(
  [
    // "kr. 49" and "$49 USD", but not both prices of "$49 kr 300"
    String.raw`(?:(?<before>${SIGN}|${MONEY_SIGN})|(?<dotted>[Kk]r|[Rr]s)\.)${BLANK}(?<sum>${SUM})(?!-?\p{L})(?:${NO_CENTS})?(?:${BLANK}(?<code>${SIGN}|${WORD})(?!-?\p{L}|${BLANK}\d))?`,
    // "49 kr" and "a 10-euro voucher", but not "5 krone-shaped mugs"
    String.raw`(?<sumBefore>${SUM})(?:${NO_CENTS})?(?:${BLANK}(?<after>${SIGN})|(?:${BLANK}|-)(?<word>${WORD}))(?!-?\p{L}|\p{N})`,
    `(?<sumAlone>${SUM})${NO_CENTS}`,
  ]
    .map((form) => String.raw`(?<![\p{L}\p{N}\p{Sc}]|\d[.,])${form}`)
    .join('|'),
  'gu',
)

export interface Money {
  /** The sign that plain words use, such as "$" or "kr". */
  sign: string
  /** The digits, with points and commas. */
  sum: string
  /** The whole amount as it was written. */
  written: string
  at: number
}

/** Finds all amounts of money in a text. */
export function sumsIn(text: string): Money[] {
  const all: Money[] = []
  // `matchAll` would copy this long pattern each time. The last search finds nothing and so resets
  // the pattern's position.
  for (let found = WRITTEN.exec(text); found; found = WRITTEN.exec(text)) {
    const { 0: written, index: at, groups = {} } = found
    const sign = signIn(groups)
    const sum = groups.sum ?? groups.sumBefore ?? groups.sumAlone ?? ''
    if (sign) all.push({ sign, sum: sum.replaceAll(/[\s'’]/g, ''), written, at })
  }
  return all
}

function signIn({ before, dotted, code, after, word }: Readonly<Record<string, string>>) {
  const name = before ?? dotted ?? after ?? word ?? NAMELESS
  if (!code) return signOf(name)
  // "$49 MXN" is in pesos. "$49 kr" contradicts itself and is skipped.
  const [of, others] = [currenciesOf(name), currenciesOf(code)]
  if (!of.some((currency) => others.includes(currency))) return undefined
  return signOf(others.length < of.length ? code : name)
}

/** Replaces each amount of money in a text with what `write` returns. */
export function rewriteMoney(text: string, write: (money: Money) => string) {
  let [written, end] = ['', 0]
  for (const money of sumsIn(text)) {
    written += text.slice(end, money.at) + write(money)
    end = money.at + money.written.length
  }
  return written + text.slice(end)
}

/** Writes all amounts alike: "20 Euros" becomes "€20", and "149,50 kr" becomes "kr149,50". */
export const plainMoney = (text: string) => rewriteMoney(text, ({ sign, sum }) => sign + sum)

/** Turns the amounts of plain words back into a readable form: "kr49" becomes "49 kr". */
export const shownMoney = (plain: string) =>
  rewriteMoney(plain, ({ sign, sum }) => {
    if (sign === NAMELESS) return `${sum},-`
    return IS_SIGN.test(sign) ? sign + sum : `${sum} ${printed(sign)}`
  })

const IS_SIGN = /^\p{Sc}/u
const WORD_IN = /\p{L}{4}/u

/**
 * Returns an amount from plain words as it was written in the original `text`, such as "149,50 kr".
 * Spelled-out money is shortened: "20 bucks" becomes "$20", and "fifty kroner" becomes "50 kr".
 */
export function moneyAsWritten(plain: string, text: string) {
  const found = sumsIn(text).find(({ sign, sum }) => sign + sum === plain)
  const isSpelled = found && IS_SIGN.test(plain) && WORD_IN.test(found.written)
  if (found && !isSpelled) return found.written
  // An amount without a name of money is shown as its number alone.
  return plain.startsWith(NAMELESS) ? plain.slice(NAMELESS.length) : shownMoney(plain)
}

/** "1,234.50", "1.234,50", "1,00,000", "38" and "38,5" */
const SUMS = [
  /^(\d{1,3}(?:,\d{3})+|\d{1,2}(?:,\d{2})+,\d{3}|\d+)(?:\.(\d*))?$/,
  /^(\d{1,3}(?:\.\d{3})+|\d+),(\d*)$/,
  /^(\d{1,3}(?:\.\d{3}){2,})$/,
]

/** Splits a number as people write it into whole units and decimals. */
export function digitsOf(sum: string) {
  const [, whole, decimals = ''] = SUMS.map((form) => form.exec(sum)).find(Boolean) ?? []
  return whole === undefined ? undefined : { whole: whole.replaceAll(/\D/g, ''), decimals }
}

/** The value of a sum. Undefined for "1.250", which may mean 1250 or 1.25. */
export function amountOf(sum: string) {
  const digits = digitsOf(sum)
  return digits && digits.decimals.length <= 2
    ? Number(`${digits.whole}.${digits.decimals}`)
    : undefined
}

/** To compare prices, "1.250" counts as 1250, although it may also mean 1.25. */
export const priceOf = ({ sum }: Pick<Money, 'sum'>) =>
  amountOf(sum) ?? Number(sum.replaceAll(/\D/g, ''))
const onlySumIn = (text: string) => sumsIn(text).find(({ written }) => written === text)

/** Whether two prices are the same money: "24,90 €" is "€24.90", and "199 kr" may be "DKK 199". */
export function isSameMoney(price = '', other = '') {
  const [one, another] = [onlySumIn(price), onlySumIn(other)]
  if (!one || !another || priceOf(one) !== priceOf(another)) return false
  const [of, others] = [currenciesOf(one.sign), currenciesOf(another.sign)]
  return !of[0] || !others[0] || of.some((currency) => others.includes(currency))
}

/** Reads the text of a money field: a sum, with or without its sign. */
export function parseMoney(text: string): Pick<Money, 'sign' | 'sum'> {
  // Japanese keyboards write "￥1,500" in full-width characters.
  const typed = text
    .normalize('NFKC')
    .replaceAll(/[\u200e\u200f]/g, '')
    .trim()
    // Danish prices end in "kr."
    .replace(/(?<=\p{L})\.$/u, '')
  const found = sumsIn(typed).find(({ written }) => written === typed)
  return found ?? { sign: '', sum: typed.replaceAll(/(?<=\d)[\s'’](?=\d{3}(?!\d))/g, '') }
}
