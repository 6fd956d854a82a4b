import { currencyExponent } from '@plivan/contract/currencies.ts'
import { expect, test } from 'vitest'
import { currencyCode, inCurrency, majorUnits } from './affixes.ts'
import { formatMoney, money } from './currency.ts'
import { exactMoney, formatUsd, fx, money2, moneyText, num, pct, usd, usdShort } from './figures.ts'
import { formatBytes } from './format-size.ts'

test.each([
  [moneyText(1234), '$1,234'],
  [moneyText(12.5), '$12.5'],
  [moneyText(1234.567), '$1,234.57'],
  [moneyText(-5, 'EUR'), '€-5'],
  [money2(1234.5), '$1234.50'],
  [money2(1.005), '$1.01'],
  // All money formats write currencies without decimals in the same way.
  [money2(1782.6, 'JPY'), '¥1,783'],
  [usdShort(1782.6, 'JPY'), '¥1,783'],
  [usd(1782.6, 'JPY'), '¥1,783'],
  [moneyText(1782.6, 'JPY'), '¥1,783'],
  [exactMoney(1782.6, 'JPY'), '¥1,783'],
  [money2(13500.5, 'KRW'), '₩13,501'],
  [exactMoney(1234.5), '$1234.5'],
  [moneyText(12.5, 'JPY'), '¥13'],
  [num(1234567.891), '1,234,567.891'],
  // The difference of two sums is often a tiny negative number.
  [num(0.3 - 0.1 - 0.2), '0'],
  [moneyText(0.3 - 0.1 - 0.2), '$0'],
  [usdShort(0.3 - 0.1 - 0.2), '$0'],
  [usd(12.5), '$12.50'],
  [usd(99.99), '$99.99'],
  [usd(100.4), '$100'],
  [usd(1234.56), '$1,235'],
  [usd(12), '$12'],
  [usd(undefined), '$0'],
  [usdShort(12.3), '$12.30'],
  [usdShort(1234), '$1,234'],
  [usdShort(1234.5), '$1234.50'],
  [fx(2), '2.00x'],
  [fx(undefined), '0.00x'],
  [pct(12.5), '12.50%'],
  [formatUsd(0), '$0'],
  [formatUsd(0.004), '$0.004'],
  [formatUsd(0.0001), '$0.000'],
  [formatUsd(1234.5), '$1234.50'],
  [formatUsd(-1), ''],
])('a figure reads "%s"', (shown, text) => {
  expect(shown).toBe(text)
})

test('an invalid currency code counts as dollars', () => {
  expect([' eur ', 'EURO', '', undefined].map(currencyCode)).toEqual(['EUR', 'USD', 'USD', 'USD'])
  expect(inCurrency('5', 'U5D')).toBe('$5')
})

test('the number of minor units depends on the currency', () => {
  expect(majorUnits(1999, 'USD')).toBe(19.99)
  expect(majorUnits(500, 'JPY')).toBe(500)
  expect(majorUnits(1500, 'KWD')).toBe(1.5)
  expect(majorUnits(4990, 'HUF')).toBe(4990)
  expect(currencyExponent('nonsense')).toBe(2)
})

test.each([
  [formatMoney(2900, 'usd'), '$29'],
  [formatMoney(2950), '$29.50'],
  [formatMoney(123456, 'EUR'), '€1,234.56'],
  [formatMoney(2900, 'JPY'), '¥2,900'],
  [formatMoney(3875, 'KWD'), 'KWD\u00a03.875'],
  [formatMoney(2900, 'US'), '29 US'],
  [money(1500, 'usd'), '$1,500'],
  [money(12.5, 'EUR'), '€12.50'],
  [money(1782.6, 'JPY'), '¥1,783'],
])('a price reads %s', (shown, text) => {
  expect(shown).toBe(text)
})

test.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1536, '1.5 KB'],
  [10_240, '10 KB'],
  [1_048_575, '1024 KB'],
  [1_048_576, '1 MB'],
  [1024 ** 5, '1024 TB'],
  [-1, ''],
  [undefined, ''],
])('%s bytes are shown as "%s"', (bytes, text) => {
  expect(formatBytes(bytes)).toBe(text)
})
