import { expect, test } from 'vitest'
import { currenciesOf, MONEY, USUAL_CURRENCIES } from './currencies.ts'
import { unitsForADollar } from './dollar-worth.ts'
import {
  amountOf,
  moneyAsWritten,
  isSameMoney,
  plainMoney,
  rewriteMoney,
  shownMoney,
  sumsIn,
  parseMoney,
} from './money.ts'
import { plainWords } from './plain-words.ts'

test.each([
  // The text with its amount in brackets, and the amount in plain words
  ['End on the price, [149,50 kr].', 'kr149,50'],
  ['[kr. 49] only', 'kr49'],
  ['now [1 299 kr]', 'kr1299'],
  ['now [kr 1 299]', 'kr1299'],
  ['[99,-] today', '¤99'],
  ['[49:-]', '¤49'],
  ['[99 DKK]', 'dkk99'],
  ['[CHF 49] a piece', 'chf49'],
  ['[CHF 1’299.–]', 'chf1299'],
  ['[49 zł]', 'pln49'],
  ['[R$ 99,90]', 'brl99,90'],
  ['[NT$500]', 'twd500'],
  ['[Rs. 499/-]', 'rs499'],
  ['[₪39.90]', '₪39.90'],
  ['[39 ש״ח]', '₪39'],
  ['[€ 1.299,00]', '€1.299,00'],
  ['[1500円]', 'jpy1500'],
  ['[4 990 Ft]', 'huf4990'],
  ['[$499 MXN]', 'mxn499'],
  ['[TRY 500]', '₺500'],
  ['let’s try [20 €] a day', '€20'],
  ['2 posters at [€10]', '€10'],
  ['a [$5] voucher', '$5'],
  ['[₽50]', '₽50'],
])('“%s” is %s in plain words', (marked, plain) => {
  const text = marked.replaceAll(/[[\]]/g, '')
  expect(rewriteMoney(text, ({ written }) => `[${written}]`)).toBe(marked)
  expect(plainWords(text)).toContain(plain)
  expect(plainMoney(plain)).toBe(plain)
  expect(moneyAsWritten(plain, text)).toBe(/\[(.*)\]/.exec(marked)?.[1])
})

test.each([
  ['20 bucks', '$20'],
  ['a 20-euro voucher', '€20'],
  ['fifty kroner', '50 kr'],
  ['fifty CHF', '50 CHF'],
])('the amount in “%s” is printed as %s', (text, printed) => {
  const [money = ''] = /(?:\p{Sc}|\p{L}+)\d+/u.exec(plainWords(text)) ?? []
  expect(moneyAsWritten(money, text)).toBe(printed)
})

test.each([
  ['24,90 €', '€24.90', true],
  ['199 kr', 'DKK\u00a0199', true],
  ['4.990 Ft', 'HUF 4,990', true],
  ['$1200', '$1,200', true],
  ['28,-', 'SEK 28', true],
  ['€24', '$24', false],
  ['Only $24', '$24', false],
])('“%s” is the same money as “%s”: %s', (price, other, isSame) => {
  expect(isSameMoney(price, other)).toBe(isSame)
})

test('amounts in plain words are turned back into a readable form', () => {
  expect(shownMoney('not for ¤99, dkk49 or €20')).toBe('not for 99,-, 49 DKK or €20')
})

test.each([
  'Mug number 3',
  'try 2 videos',
  '2 for 1',
  'size 40',
  'A4',
  'a 6 ft lamp',
  '5 krone-shaped mugs of 2',
  'a 5 pound bag of dog food',
  '5 pounds of coffee',
  'R2-D2',
  'all in EUR. 3 videos',
  'I like number 2:-)',
  // Reading only a part of these would give a wrong amount.
  '$1.5k',
  '$49 kr',
  '١٢٣ ₪',
])('“%s” contains no readable amount of money', (text) => expect(sumsIn(text)).toEqual([]))

test.each(
  Object.entries({
    'da-DK': 'DKK',
    'sv-SE': 'SEK',
    'nb-NO': 'NOK',
    'is-IS': 'ISK',
    'he-IL': 'ILS',
    'es-MX': 'MXN',
    'ja-JP': 'JPY',
    'de-CH': 'CHF',
    'fr-CH': 'CHF',
    'fr-FR': 'EUR',
    'de-AT': 'EUR',
    'en-GB': 'GBP',
    'pl-PL': 'PLN',
    'cs-CZ': 'CZK',
    'hu-HU': 'HUF',
    'ro-RO': 'RON',
    'tr-TR': 'TRY',
    'uk-UA': 'UAH',
    'pt-BR': 'BRL',
    'es-CO': 'COP',
    'en-IN': 'INR',
    'en-PK': 'PKR',
    'id-ID': 'IDR',
    'vi-VN': 'VND',
    'th-TH': 'THB',
    'ko-KR': 'KRW',
    'zh-CN': 'CNY',
    'en-HK': 'HKD',
    'en-ZA': 'ZAR',
    'fr-CA': 'CAD',
  }),
)('prices copied from a shop in %s are read as %s', (language, currency) => {
  const format = new Intl.NumberFormat(language, { style: 'currency', currency })
  const sums = sumsIn(`From ${format.format(1_234_567.5)} on`)
  expect(sums).toHaveLength(1)
  const [{ sign, sum } = { sign: '', sum: '' }] = sums
  expect(currenciesOf(sign)).toContain(currency)
  expect(Math.abs((amountOf(sum) ?? 0) - 1_234_567.5)).toBeLessThan(1)
})

test.each(MONEY)('every way to write $currencies is recognised', ({ signs, words, currencies }) => {
  const texts = [
    ...signs.flatMap((sign) => [`${sign}20`, `${sign} 20`, `20${sign}`, `20 ${sign}`]),
    ...words.map((word) => `20 ${word}`),
  ]
  for (const text of texts) {
    expect(sumsIn(`Only ${text}.`)).toMatchObject([{ sum: '20', written: text }])
    expect(currenciesOf(plainMoney(text).replace('20', ''))).toEqual(currencies)
  }
})

test.each(USUAL_CURRENCIES)(
  'prices that this application writes in %s can be read back',
  (currency) => {
    for (const currencyDisplay of ['symbol', 'narrowSymbol', 'code'] as const) {
      const style = { style: 'currency', currency, currencyDisplay } as const
      const [found] = sumsIn(`Only ${(20).toLocaleString('en-US', style)}`)
      expect(currenciesOf(found?.sign ?? '')).toContain(currency)
    }
  },
)

test('the value of every currency for prices is known', () => {
  expect(USUAL_CURRENCIES.filter((currency) => !unitsForADollar(currency))).toEqual([])
})

test.each([
  ['1,234.50', 1234.5],
  ['1.234,50', 1234.5],
  ['149,5', 149.5],
  ['1.250', undefined],
  ['ten', undefined],
])('“%s” is the amount %s', (sum, amount) => {
  expect(amountOf(sum)).toBe(amount)
})

test.each([
  [' 39,90 ₪ ', '₪', '39,90'],
  ['￥１，５００', '¥', '1,500'],
  ['1 299', '', '1299'],
  ['1.299,00 kr.', 'kr', '1.299,00'],
  ['39 kr or so', '', '39 kr or so'],
])('“%s” typed into a field has the sign “%s” and the amount “%s”', (typed, sign, sum) => {
  expect(parseMoney(typed)).toMatchObject({ sign, sum })
})
