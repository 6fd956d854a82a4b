import { PRODUCT_PRICE_MAX, PRODUCT_STOCK_MAX } from '@plivan/contract/records/product.ts'
import { currencyExponent } from '../../lib/affixes.ts'
import { withoutSign } from '../../lib/typed-amount.ts'

/** Prices as shops write them: "1,234.50", "1.234,50", "38" and "38,5". */
const PRICES = [/^(\d{1,3}(?:,\d{3})+|\d+)(?:\.(\d*))?$/, /^(\d{1,3}(?:\.\d{3})+|\d+),(\d*)$/]

/** A typed price in the smallest unit of its currency, or null when it cannot be read. */
export function minorUnits(typed: string, currency: string) {
  const [, whole, written = ''] =
    PRICES.map((form) => form.exec(withoutSign(typed))).find(Boolean) ?? []
  // Habit adds them in currencies too that have no smaller unit.
  const decimals = written === '00' ? '' : written
  const exponent = currencyExponent(currency)
  if (whole === undefined || decimals.length > exponent) return null
  const amount = Number(whole.replace(/\D/g, '') + decimals.padEnd(exponent, '0'))
  return amount <= PRODUCT_PRICE_MAX ? amount : null
}

/** A typed number of pieces, or null when it cannot be read. */
export function stockCount(typed: string) {
  const digits = /^(?:\d+|\d{1,3}(?:,\d{3})+)$/.exec(typed.trim())?.[0]
  const count = Number(digits?.replaceAll(',', ''))
  return count <= PRODUCT_STOCK_MAX ? count : null
}

/** Something was typed that is no number of its kind. */
export const unreadable = (typed: string, read: (typed: string) => number | null) =>
  typed.trim() !== '' && read(typed) === null
