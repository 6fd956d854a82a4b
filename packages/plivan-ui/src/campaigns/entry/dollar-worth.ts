import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'

/** What a usual shop's customers pay for an order, in dollars. */
export const USUAL_ORDER = 56

/** Of how many units each currency needs about for a dollar. It only has to tell 10 from 100. */
const UNITS = {
  1: 'USD EUR GBP CHF CAD AUD NZD SGD',
  4: 'PLN ILS MYR AED SAR QAR RON PEN BGN',
  7: 'DKK SEK NOK CNY HKD BRL BOB GTQ MOP',
  20: 'CZK MXN ZAR MAD HNL TWD THB NIO',
  50: 'TRY PHP EGP UYU DOP UAH',
  100: 'JPY INR ISK BDT KES DZD RUB',
  300: 'HUF PKR LKR CRC KZT',
  1000: 'KRW CLP ARS NGN',
  4000: 'COP PYG',
  20_000: 'IDR VND',
}
const WORTH = new Map(
  Object.entries(UNITS).flatMap(([units, codes]) =>
    codes.split(' ').map((code) => [code, Number(units)] as const),
  ),
)

/** How many units of its money an account needs for what costs others a dollar, if that is known. */
export const dollarWorth = ({ currency }: Pick<MetaTree, 'currency'>) => WORTH.get(currency)

/** So many orders tell what a shop's orders come to. */
const ENOUGH_ORDERS = 10

/** What an order comes to. The fewer there are, the more a usual one counts. */
export function orderWorth({ ads, currency }: Pick<MetaTree, 'ads' | 'currency'>) {
  const dollar = dollarWorth({ currency })
  const sumOf = (field: 'purchases' | 'purchaseValue') =>
    ads.reduce((sum, { metrics }) => sum + metrics[field], 0)
  const [orders, sales] = [sumOf('purchases'), sumOf('purchaseValue')]
  const share = sales > 0 ? Math.min(1, orders / ENOUGH_ORDERS) : 0
  if (share === 1) return sales / orders
  return dollar && USUAL_ORDER * dollar * (1 - share) + (share && (sales / orders) * share)
}
