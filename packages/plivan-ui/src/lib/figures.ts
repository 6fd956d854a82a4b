import { inCurrency } from './affixes.ts'

type Currency = string | null | undefined

/** Whole, or with up to two decimals: "$1,234", "$12.5". */
export const money = (n: number, currency?: Currency) => inCurrency(grouped(n, 2), currency)

export const num = (n: number) => grouped(n, 3)

/** What rounds to nothing has no minus sign. */
const grouped = (n: number, decimals: number) =>
  n.toLocaleString('en-US', { maximumFractionDigits: decimals, signDisplay: 'negative' })

/** Always two decimals: "$1234.50". */
export const money2 = (n: number, currency?: Currency) => inCurrency(fixed(n, 2), currency)

/** Small amounts keep their cents, larger ones are whole. */
export function usd(v: number | null | undefined, currency?: Currency) {
  const amount = v ?? 0
  return amount < 100 && !Number.isInteger(amount)
    ? money2(amount, currency)
    : money(roundTo(amount, 0), currency)
}

export function usdShort(n: number, currency?: Currency) {
  const amount = roundTo(n, 2)
  return Number.isInteger(amount) ? money(amount, currency) : money2(amount, currency)
}

export const fx = (v?: number | null) => `${fixed(v ?? 0, 2)}x`
export const pct = (v?: number | null) => `${fixed(v ?? 0, 2)}%`

/** What a run cost, in dollars and without thousands separators. */
export function formatUsd(amount: number) {
  if (!Number.isFinite(amount) || amount < 0) return ''
  if (amount === 0) return '$0'
  return `$${fixed(amount, amount < 0.01 ? 3 : 2)}`
}

const fixed = (n: number, decimals: number) => roundTo(n, decimals).toFixed(decimals)

/** Half away from zero, as written: 1.005 is 1.01 although the binary number lies below it. */
function roundTo(n: number, decimals: number) {
  const shifted = Number(`${Math.abs(n)}e${decimals}`)
  // Numbers so large or small that they are written with an exponent have no half to care for.
  if (Number.isNaN(shifted)) return Number(n.toFixed(decimals))
  return Math.sign(n) * Number(`${Math.round(shifted)}e-${decimals}`)
}
