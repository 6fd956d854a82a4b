import { currencyExponent } from '@plivan/contract/currencies.ts'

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

/** The text before and after an amount in the currency, such as "$". */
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

/** Adds the currency to a formatted amount: "12.50" becomes "$12.50". */
export function inCurrency(figure: string, currency?: string | null) {
  const { pre, post } = affixOf(currency)
  return `${pre}${figure}${post}`
}

export const majorUnits = (minor: number, currency?: string | null) =>
  minor / 10 ** currencyExponent(currency)
