import { majorUnits } from './affixes.ts'

/** Money in the platform's own form, for prices and bills: "$29", "$29.50", "€1,234.56". */
export function money(amount: number, currency: string) {
  const decimals = Number.isInteger(amount) ? 0 : 2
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

/** Takes the currency's smallest unit, which is a whole yen and a hundredth of a dollar. */
export const formatMoney = (cents: number, currency?: string | null) =>
  money(majorUnits(cents, currency), currency || 'USD')
