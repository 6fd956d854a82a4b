import { currencyMatches, currencyExponent } from '@plivan/contract/currencies.ts'
import { digitsOf, parseMoney } from '@plivan/contract/money.ts'
import { PRODUCT_PRICE_MAX, PRODUCT_STOCK_MAX } from '@plivan/contract/records/product.ts'

/** Currencies of countries that group digits with points, where "1.299" is more than a thousand. */
const POINT_GROUPS = new Set(
  'ARS BRL CLP COP CZK DKK EUR HUF IDR ISK NOK PLN RON SEK TRY UAH VND'.split(' '),
)

/** Parses a typed price into the smallest unit of its currency. Null if it is invalid. */
export function minorUnits(typed: string, currency: string) {
  const { sign, sum } = parseMoney(typed)
  const isGrouped = POINT_GROUPS.has(currency) && /^\d{1,3}\.\d{3}$/.test(sum)
  const digits = digitsOf(isGrouped ? sum.replace('.', '') : sum)
  // "₪39" is not a price in dollars.
  if (!digits || !currencyMatches(currency, sign)) return null
  // People also type ".00" for currencies without a smaller unit.
  const decimals = digits.decimals === '00' ? '' : digits.decimals
  const exponent = currencyExponent(currency)
  if (decimals.length > exponent) return null
  const amount = Number(digits.whole + decimals.padEnd(exponent, '0'))
  return amount <= PRODUCT_PRICE_MAX ? amount : null
}

/** Parses a typed stock count. Null if it is invalid. */
export function stockCount(typed: string) {
  // Stock is counted in whole pieces, so "1.200" is as clear as "1,200".
  const digits = /^(?:\d+|\d{1,3}(?:([,.'’\s])\d{3})(?:\1\d{3})*)$/.exec(typed.trim())?.[0]
  const count = Number(digits?.replaceAll(/\D/g, ''))
  return count <= PRODUCT_STOCK_MAX ? count : null
}

/** True when the typed text is not a number of the expected kind. */
export const unreadable = (typed: string, read: (typed: string) => number | null) =>
  typed.trim() !== '' && read(typed) === null
