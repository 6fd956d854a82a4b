/**
 * Each row lists the signs and codes that are written before or after an amount, the words that are
 * only written after it, and the currencies that they can mean, the most common first. Whether a
 * krone is Danish or Swedish depends on the shop or its ad account.
 *
 * `plainMoney` replaces all names of a row with the first one. A name in lower case also matches
 * capitals. A name in capitals matches only capitals, because "try" is a word and "TRY" is a
 * currency. "_" stands for a space.
 */
export const MONEY = [
  ['$', 'dollar dollars buck bucks', 'USD CAD AUD NZD MXN ARS CLP COP HKD SGD TWD'],
  ['€ eur', 'euro euros', 'EUR'],
  ['£ gbp', 'pound pounds quid', 'GBP'],
  ['¥ ￥', '', 'JPY CNY'],
  ['kr', 'krone kroner krona kronor', 'DKK NOK SEK ISK'],
  ['peso', 'pesos', 'MXN ARS CLP COP PHP'],
  ['rs', 'rupee rupees', 'INR PKR'],
  ['aed', 'dirham dirhams', 'AED'],
  ['ars', '', 'ARS'],
  ['aud a$ au$', 'australian_dollars aussie_dollars', 'AUD'],
  ['bhd', '', 'BHD'],
  ['brl r$', 'reais', 'BRL'],
  ['cad c$ ca$', 'canadian_dollars', 'CAD'],
  ['chf', 'franc francs swiss_francs', 'CHF'],
  ['clp', '', 'CLP'],
  ['cny cn¥ rmb', 'yuan 元', 'CNY'],
  ['COP', '', 'COP'],
  ['czk kč', 'koruna korun', 'CZK'],
  ['dkk', 'danish_kroner', 'DKK'],
  ['egp e£', '', 'EGP'],
  ['hkd hk$', '', 'HKD'],
  ['huf Ft', 'forint forints', 'HUF'],
  ['idr rp', 'rupiah', 'IDR'],
  ['₪ ils nis', 'shekel shekels שקל שקלים ש״ח ש"ח', 'ILS'],
  ['₹ inr', '', 'INR'],
  ['isk', '', 'ISK'],
  ['JOD', '', 'JOD'],
  ['jpy', 'yen 円', 'JPY'],
  ['kes', '', 'KES'],
  ['₩ krw', '', 'KRW'],
  ['kwd', '', 'KWD'],
  ['MAD', '', 'MAD'],
  ['mxn mx$', '', 'MXN'],
  ['myr RM', 'ringgit', 'MYR'],
  ['₦ ngn', 'naira', 'NGN'],
  ['nok', 'norwegian_kroner', 'NOK'],
  ['nzd nz$', 'new_zealand_dollars kiwi_dollars', 'NZD'],
  ['omr', '', 'OMR'],
  ['PEN S/', '', 'PEN'],
  ['₱ PHP', '', 'PHP'],
  ['pkr', '', 'PKR'],
  ['pln zł zl', 'zloty zlotys', 'PLN'],
  ['qar', '', 'QAR'],
  ['RON lei', 'ron', 'RON'],
  ['sar', 'riyal riyals', 'SAR'],
  ['sek', 'swedish_kronor', 'SEK'],
  ['sgd s$', '', 'SGD'],
  ['฿ thb', 'baht', 'THB'],
  ['₺ TRY', 'tl lira', 'TRY'],
  ['twd nt$', '', 'TWD'],
  ['₴ uah', 'hryvnia', 'UAH'],
  ['usd us$', 'us_dollars american_dollars', 'USD'],
  ['₫ vnd', 'dong', 'VND'],
  ['zar R', 'rand', 'ZAR'],
].map(([signs = '', words = '', currencies = '']) => ({
  signs: signs.split(' '),
  words: words
    .split(' ')
    .filter(Boolean)
    .map((word) => word.replaceAll('_', ' ')),
  currencies: currencies.split(' '),
}))

/** The currencies that shops use. */
export const USUAL_CURRENCIES: readonly string[] = [
  ...new Set(['USD', 'EUR', 'GBP', ...MONEY.flatMap(({ currencies }) => currencies).toSorted()]),
]

/** Maps each name in lower case to its sign in plain words and its possible currencies. */
const signs = new Map(
  MONEY.flatMap((money) => {
    const [sign = '', ...others] = [...money.signs, ...money.words].map((name) =>
      name.toLowerCase(),
    )
    return [sign, ...others].map((name) => [name, { sign, currencies: money.currencies }] as const)
  }),
)

/** All names of money, in lower case. */
export const MONEY_NAMES: ReadonlySet<string> = new Set(signs.keys())

/** The sign that plain words use for a name of money, or the name itself if it is unknown. */
export const signOf = (name: string) => signs.get(name.toLowerCase())?.sign ?? name

/** Codes are printed in capitals. */
export const printed = (sign: string) => (/^[a-z]{3}$/.test(sign) ? sign.toUpperCase() : sign)

/** The currencies that a name of money, such as "kr" or "₪", may mean. */
export const currenciesOf = (name: string): readonly string[] =>
  signs.get(name.toLowerCase())?.currencies ?? []

/** The sign for amounts without a currency, such as "99,-". */
export const NAMELESS = '¤'

/**
 * Whether a name of money can mean this currency. An amount without a name is in the shop's own
 * currency.
 */
export const currencyMatches = (currency: string, name: string) =>
  !name || name === NAMELESS || currenciesOf(name).includes(currency)

const WITHOUT_CENTS = new Set(
  'AFN ALL BIF CLP COP DJF GNF HUF IDR IQD IRR ISK JPY KMF KPW KRW LAK LBP MGA MMK PKR PYG RSD RWF SLL SOS SYP UGX VND VUV XAF XOF XPF YER'.split(
    ' ',
  ),
)
const WITH_THOUSANDTHS = new Set('BHD JOD KWD LYD OMR TND'.split(' '))

/**
 * The number of decimals in which prices are stored: 2 for USD, 0 for JPY, 3 for KWD. The lists are
 * kept here because those of browsers and Node.js differ, and change from version to version.
 */
export function currencyExponent(currency?: string | null) {
  const code = currency?.toUpperCase() ?? ''
  return WITHOUT_CENTS.has(code) ? 0 : WITH_THOUSANDTHS.has(code) ? 3 : 2
}
