import { expect, test } from 'vitest'
import { amountOf, asWritten, currenciesOf, plainMoney, sumsIn, typedMoney } from './money.ts'

test.each([
  ['End on the price, 149,50 kr.', 'kr149,50', '149,50 kr'],
  ['kr. 49 only', 'kr49', 'kr. 49'],
  ['now 1 299 kr', 'kr1299', '1 299 kr'],
  ['99 DKK', 'dkk99', '99 DKK'],
  ['CHF 49 a piece', 'chf49', 'CHF 49'],
  ['49 zł', 'pln49', '49 zł'],
  ['R$ 99', 'brl99', 'R$ 99'],
  ['₪39.90', '₪39.90', '₪39.90'],
  ['20 Euros', '€20', '€20'],
])('“%s” holds %s, printed as “%s”', (text, plain, printed) => {
  const [{ sign, sum } = { sign: '', sum: '' }] = sumsIn(text)
  expect(sign + sum).toBe(plain)
  expect(plainMoney(plainMoney(text))).toContain(plain)
  expect(asWritten(plain, text)).toBe(printed)
})

test.each(['Mug number 3', 'try 2 videos', '5 krone-shaped mugs of 2', 'size 40', 'A4'])(
  '“%s” holds no money',
  (text) => expect(sumsIn(text)).toEqual([]),
)

test('a sign tells the currencies that it may mean', () => {
  expect(currenciesOf('₪')).toEqual(['ILS'])
  expect(currenciesOf('kr')).toEqual(['DKK', 'ISK', 'NOK', 'SEK'])
  expect(currenciesOf('$')).toContain('MXN')
  expect(currenciesOf('USD')).toEqual(['USD'])
  expect(currenciesOf('')).toEqual([])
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

test('a field may hold the sign too, and nothing else', () => {
  expect(typedMoney(' 39,90 ₪ ')).toMatchObject({ sign: '₪', sum: '39,90' })
  expect(typedMoney('39 kr or so')).toEqual({ sign: '', sum: '39 kr or so' })
})
