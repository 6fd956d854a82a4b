import { currencyExponent } from '@plivan/contract/currencies.ts'
import { inCurrency } from './affixes.ts'

/** The currency of the ad account. Without one, amounts are shown in dollars. */
type Currency = string | null | undefined

/** Money has two decimals, or none where the currency has none, such as yen. */
export const decimalsOf = (currency: Currency) => (currencyExponent(currency) === 0 ? 0 : 2)

/** Money in running text, whole or with up to two decimals: "$1,234", "$12.5". */
export const moneyText = (n: number, currency?: Currency) =>
  inCurrency(grouped(n, decimalsOf(currency)), currency)

/** The nearest amount that can be paid: to the cent, or whole where the currency has no decimals. */
export const roundToPayable = (n: number, currency?: Currency) => roundTo(n, decimalsOf(currency))

/** A count or a measure: "1,234", "0.125". */
export const num = (n: number) => grouped(n, 3)

/** A value that rounds to zero has no minus sign. */
const formatOf = (maximumFractionDigits: number) =>
  new Intl.NumberFormat('en-US', { maximumFractionDigits, signDisplay: 'negative' })

/** Created once, because creating a format takes longer than rendering a table cell. */
const formats = { 0: formatOf(0), 2: formatOf(2), 3: formatOf(3) }

const grouped = (n: number, decimals: keyof typeof formats) => formats[decimals].format(n)

/** Money with two decimals and without separators: "$1234.50", but "¥1,235". */
export const money2 = (n: number, currency?: Currency) => plainMoney(n, fixed(n, 2), currency)

/** Money with the decimals that the number has, and without separators: "$1234.5", but "¥1,235". */
export const exactMoney = (n: number, currency?: Currency) => plainMoney(n, String(n), currency)

/** Currencies without decimals have long amounts, so all formats group their digits. */
const plainMoney = (n: number, figure: string, currency: Currency) =>
  decimalsOf(currency) === 0 ? moneyText(n, currency) : inCurrency(figure, currency)

/** Money in a table, in any currency: "$12.50", or rounded to whole units from 100 up: "$1,235". */
export function usd(v: number | null | undefined, currency?: Currency) {
  const amount = v ?? 0
  return amount < 100 && !Number.isInteger(amount)
    ? money2(amount, currency)
    : moneyText(roundTo(amount, 0), currency)
}

/** Money to the cent, in any currency; whole amounts have no decimals: "$12.30", "$1,234". */
export function usdShort(n: number, currency?: Currency) {
  const amount = roundTo(n, 2)
  return Number.isInteger(amount) ? moneyText(amount, currency) : money2(amount, currency)
}

/** The return on ad spend: "2.50x". */
export const fx = (v?: number | null) => `${fixed(v ?? 0, 2)}x`

export const pct = (v?: number | null) => `${fixed(v ?? 0, 2)}%`

/** The cost of a run, always in dollars: "$0.004", "$1234.50". Empty for an impossible amount. */
export function formatUsd(amount: number) {
  if (!Number.isFinite(amount) || amount < 0) return ''
  if (amount === 0) return '$0'
  return `$${fixed(amount, amount < 0.01 ? 3 : 2)}`
}

const fixed = (n: number, decimals: number) => roundTo(n, decimals).toFixed(decimals)

/** Rounds halves away from zero, based on the number's decimal notation: 1.005 becomes 1.01. */
function roundTo(n: number, decimals: number) {
  const shifted = Number(`${Math.abs(n)}e${decimals}`)
  // Very large and very small numbers are already written with an exponent.
  if (Number.isNaN(shifted)) return Number(n.toFixed(decimals))
  return Math.sign(n) * Number(`${Math.round(shifted)}e-${decimals}`)
}
