/** Roughly how many units of each currency make a dollar. Only the order of magnitude matters. */
const UNITS = {
  0.4: 'BHD JOD KWD OMR',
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

/** Roughly how many units of a currency make a dollar, or undefined for an unknown currency. */
export const unitsForADollar = (currency: string) => WORTH.get(currency)
