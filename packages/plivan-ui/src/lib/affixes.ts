export const DEFAULT_CURRENCY = 'USD'

export interface Affixes {
  pre: string
  post: string
}

const DOLLAR: Affixes = { pre: '$', post: '' }
const known = new Map<string, Affixes>([[DEFAULT_CURRENCY, DOLLAR]])

export function currencyCode(currency?: string | null) {
  const code = currency?.trim().toUpperCase() ?? ''
  return /^[A-Z]{3}$/.test(code) ? code : DEFAULT_CURRENCY
}

/** What stands before and after a figure in a currency. */
export function affixOf(currency?: string | null) {
  const code = currencyCode(currency)
  const affixes = known.get(code) ?? readAffixes(code)
  known.set(code, affixes)
  return affixes
}

function readAffixes(code: string): Affixes {
  try {
    const text = new Intl.NumberFormat('en-US', {
      style: 'currency',
      currency: code,
      currencyDisplay: 'narrowSymbol',
    }).format(1)
    const [, pre, post] = /^(\D*)[\d.]*\d(\D*)$/.exec(text) ?? []
    return pre === undefined || post === undefined ? DOLLAR : { pre, post }
  } catch {
    return DOLLAR
  }
}

/** Puts a figure, already written, into its currency. */
export function inCurrency(figure: string, currency?: string | null) {
  const { pre, post } = affixOf(currency)
  return `${pre}${figure}${post}`
}

/** How many decimals the currency's minor unit has: 2 for USD, 0 for JPY, 3 for KWD. */
export function currencyExponent(currency?: string | null) {
  if (!currency) return 2
  try {
    const format = new Intl.NumberFormat('en-US', { style: 'currency', currency })
    return format.resolvedOptions().maximumFractionDigits ?? 2
  } catch {
    return 2
  }
}

export const majorUnits = (minor: number, currency?: string | null) =>
  minor / 10 ** currencyExponent(currency)
