import { currencyExponent } from '@plivan/contract/currencies.ts'
import { majorUnits } from './affixes.ts'

/**
 * Formats prices and bills in the currency's main unit: "$29", "$29.50", "€1,234.56". For the
 * figures of ads, use `moneyText` and the functions next to it.
 */
export function money(amount: number, currency: string) {
  const decimals = Number.isInteger(amount) ? 0 : currencyExponent(currency)
  const digits = { minimumFractionDigits: decimals, maximumFractionDigits: decimals }
  try {
    return new Intl.NumberFormat('en-US', {
      style: 'currency',
      currency: currency.toUpperCase(),
      ...digits,
    }).format(amount)
  } catch {
    return `${amount.toLocaleString('en-US')} ${currency}`.trim()
  }
}

/** Like `money`, for an amount in the currency's smallest unit: 2950 is "$29.50", but "¥2,950". */
export const formatMoney = (cents: number, currency?: string | null) =>
  money(majorUnits(cents, currency), currency || 'USD')
