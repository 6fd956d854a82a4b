/*
 * Money as people write it: "$5", "149,50 kr", "CHF 49" or "20 euros". The server and the application
 * both read it here, so that neither takes an amount for something else than the other does.
 */

import { escaped } from './word-patterns.ts'

/**
 * What money is called, and the currencies that it may mean: only the shop or its ad account tells one
 * dollar or crown from another. Plain words write the first name. Where that is letters, they are plain
 * ones: in "kr49" nobody finds a number of its own.
 */
const MONEY = [
  ['$ dollar dollars buck bucks', 'USD AUD CAD HKD MXN NZD SGD'],
  ['€ eur euro euros', 'EUR'],
  ['£ gbp pound pounds quid', 'GBP'],
  ['usd us$', 'USD'],
  ['aed dirham dirhams', 'AED'],
  ['aud a$ au$', 'AUD'],
  ['brl r$ reais', 'BRL'],
  ['cad c$ ca$', 'CAD'],
  ['chf franc francs', 'CHF'],
  ['¥', 'JPY CNY'],
  ['cny rmb yuan', 'CNY'],
  ['czk kč koruna korun', 'CZK'],
  ['kr krone kroner krona kronor', 'DKK ISK NOK SEK'],
  ['dkk', 'DKK'],
  ['hkd hk$', 'HKD'],
  ['huf forint forints', 'HUF'],
  ['₪ ils nis shekel shekels', 'ILS'],
  ['₹ inr rupee rupees', 'INR'],
  ['isk', 'ISK'],
  ['jpy yen', 'JPY'],
  ['₩ krw', 'KRW'],
  ['mxn mx$ peso pesos', 'MXN'],
  ['nok', 'NOK'],
  ['nzd nz$', 'NZD'],
  ['pln zł zl zloty zlotys', 'PLN'],
  ['ron lei', 'RON'],
  ['sek', 'SEK'],
  ['sgd s$', 'SGD'],
  ['฿ thb baht', 'THB'],
  ['₺ tl lira', 'TRY'],
  ['₴ uah hryvnia', 'UAH'],
  ['zar rand', 'ZAR'],
] as const

/** The currencies that shops use, the most usual ones first. */
export const USUAL_CURRENCIES: readonly string[] = [
  ...new Set(['USD', 'EUR', 'GBP', ...MONEY.flatMap(([, codes]) => codes.split(' ')).toSorted()]),
]

const signs = new Map(
  MONEY.flatMap(([names]) => {
    const [sign = '', ...others] = names.split(' ')
    return [sign, ...others].map((name) => [name, sign] as const)
  }),
)

/** Everything that people call money. */
export const MONEY_NAMES: ReadonlySet<string> = new Set(signs.keys())

const anyOf = (names: Iterable<string>) =>
  `(?:${[...names]
    .toSorted((a, b) => b.length - a.length)
    .map(escaped)
    .join('|')})`

/** Part of a pattern: what stands before an amount in plain words. */
export const MONEY_SIGN = anyOf(new Set(signs.values()))

const NAME = anyOf(MONEY_NAMES)
const SUM = String.raw`\d(?:[\d.,]*\d)?(?![\d.,]*\d)`
/** "1 299,00 kr" */
const SPACED_SUM = String.raw`\d{1,3}(?:\s\d{3})+(?:[.,]\d\d)?`
const WRITTEN = new RegExp(
  String.raw`(?<![\p{L}\p{N}\p{Sc}]|\d[.,])(?:(${NAME}|kr\.)\s?(${SUM})|(${SPACED_SUM}|${SUM})\s?(${NAME})(?!-?[\p{L}\p{N}]))`,
  'giu',
)

export interface Money {
  /** As plain words write it, such as "$" or "kr". */
  sign: string
  sum: string
  /** As somebody wrote it. */
  written: string
}

/** All money in a text. */
export const sumsIn = (text: string): Money[] =>
  [...text.matchAll(WRITTEN)].map(([written, before, sum, other, after]) => ({
    sign: signs.get((before ?? after ?? '').toLowerCase().replace('.', '')) ?? '',
    sum: (sum ?? other ?? '').replaceAll(/\s/g, ''),
    written,
  }))

/** Writes all money of a text alike: "20 Euros" is "€20", and "149,50 kr" is "kr149,50". */
export const plainMoney = (text: string) =>
  text.replace(WRITTEN, (written) => {
    const [{ sign, sum } = { sign: '', sum: written }] = sumsIn(written)
    return sign + sum
  })

/** Money of plain words to be printed: as it stands in the text that they came from, such as "149,50 kr". */
export function asWritten(plain: string, text: string) {
  if (/^\p{Sc}/u.test(plain)) return plain
  const isSame = ({ sign, sum }: Money) => sign + sum === plain
  const [{ sign, sum } = { sign: '', sum: plain }] = sumsIn(plain)
  const name = sign.length === 3 ? sign.toUpperCase() : sign
  return sumsIn(text).find(isSame)?.written ?? `${sum} ${name}`.trim()
}

/** The currencies that a name of money, such as "kr" or "₪", may mean. */
export const currenciesOf = (name: string) =>
  MONEY.find(([names]) => names.split(' ').includes(name.toLowerCase()))?.[1].split(' ') ?? []

/** "1,234.50", "1.234,50", "38" and "38,5" */
const SUMS = [/^(\d{1,3}(?:,\d{3})+|\d+)(?:\.(\d*))?$/, /^(\d{1,3}(?:\.\d{3})+|\d+),(\d*)$/]

/** The whole money and the decimals of a number as people write it. */
export function digitsOf(sum: string) {
  const [, whole, decimals = ''] = SUMS.map((form) => form.exec(sum)).find(Boolean) ?? []
  return whole === undefined ? undefined : { whole: whole.replaceAll(/\D/g, ''), decimals }
}

/** The amount of a sum. "1.250" may be either of two amounts, so that neither is taken. */
export function amountOf(sum: string) {
  const digits = digitsOf(sum)
  return digits && digits.decimals.length <= 2
    ? Number(`${digits.whole}.${digits.decimals}`)
    : undefined
}

/** What stands in a field for money: a sum, with or without its sign. */
export function typedMoney(text: string): Pick<Money, 'sign' | 'sum'> {
  const typed = text.trim()
  const found = sumsIn(typed).find(({ written }) => written === typed)
  return found ?? { sign: '', sum: typed }
}
