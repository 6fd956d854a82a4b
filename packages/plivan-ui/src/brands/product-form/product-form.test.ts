import { expect, test } from 'vitest'
import { usedLastSlugs } from '../entry/used-products.ts'
import { currencyOfShop, withCurrency } from './product-form.ts'
import { productLink } from './product-link.ts'
import { type EditableProduct, formOf, productPatch } from './product-patch.ts'
import { productToAdd } from './product-to-add.ts'
import { minorUnits, stockCount } from './typed-numbers.ts'

test.each([
  ['38', 'USD', 3800],
  ['$38', 'USD', 3800],
  ['€ 1.234,50', 'EUR', 123_450],
  ['x40', 'USD', null],
  [' 1,234.5 ', 'USD', 123_450],
  ['1.234,50', 'EUR', 123_450],
  ['38,5', 'EUR', 3850],
  ['38.', 'USD', 3800],
  ['1,200', 'JPY', 1200],
  ['12.50', 'JPY', null],
  ['1200.00', 'JPY', 1200],
  ['1.234', 'USD', null],
  ['-5', 'USD', null],
  ['1,000,000.01', 'USD', null],
  ['₪39.90', 'USD', null],
  ['₪39.90', 'ILS', 3990],
  ['149,50 kr', 'DKK', 14_950],
  ['39 kr', 'USD', null],
  ['1.299,- kr', 'DKK', 129_900],
  ['1.299', 'DKK', 129_900],
  ['1.2999', 'DKK', null],
  ['1 299:-', 'SEK', 129_900],
  ['12.990', 'ISK', 12_990],
  ['R$ 99,90', 'BRL', 9990],
  ['', 'USD', null],
])('a price of %j in %s is %j', (typed, currency, amount) => {
  expect(minorUnits(typed, currency)).toBe(amount)
})

test.each([
  ['₪39.90', 'USD', 'ILS', '39.90'],
  ['149,50 kr', 'SEK', 'SEK', '149,50'],
  ['$39', 'CAD', 'CAD', '39'],
  ['39', 'DKK', 'DKK', '39'],
  // Several currencies use "kr", so the operator has to choose one.
  ['39 kr', 'USD', 'USD', '39 kr'],
])('%j typed in %s is a price in %s', (typed, chosen, currency, price) => {
  expect(withCurrency({ price: typed, currency: chosen })).toEqual({ price, currency })
})

test.each([
  ['1783', 'JPY', '¥1,783'],
  ['28.50', 'USD', '$28.50'],
  ['', 'JPY', undefined],
])('a brief names the price %j in %s as %j', (price, currency, words) => {
  const form = { name: 'Bowl', link: '', industry: '', description: '', sizes: [], sizeDraft: '' }
  expect(productToAdd({ ...form, price, currency, stock: '' }, undefined).input.words).toBe(words)
})

test('a new product begins in the currency of most others', () => {
  const sold = (currency?: string) => ({ slug: '', name: '', imageUrl: null, currency })
  expect(currencyOfShop([sold(), sold('CAD'), sold('DKK'), sold('DKK')])).toBe('DKK')
  expect(currencyOfShop([sold('DKK')], 'EUR')).toBe('DKK')
  expect(currencyOfShop([], 'EUR')).toBe('EUR')
  expect(currencyOfShop([])).toBe('USD')
})

test('stock is counted in whole numbers', () => {
  expect(['0', '1,200', '1.200', '1 200', '1.5', 'many', '1000001'].map(stockCount)).toEqual([
    0,
    1200,
    1200,
    1200,
    null,
    null,
    null,
  ])
})

test.each([
  ['shop.example/bowl?size=2', 'https://shop.example/bowl?size=2'],
  ['http://shop.example', 'http://shop.example'],
  ['blue bowl', ''],
  ['localhost', ''],
  ['', ''],
])('%j leads to %j', (typed, link) => {
  expect(productLink(typed)).toBe(link)
})

const bowl: EditableProduct = {
  slug: 'bowl',
  name: 'Bowl',
  imageUrl: null,
  industry: 'kitchen',
  details: {
    addedByHand: true,
    link: 'https://shop.example/bowl',
    description: 'Blue',
    sizes: ['Small'],
    price: 3850,
    currency: 'EUR',
    stock: null,
  },
}

test('an edit sends only what it changes, and null for what it clears', () => {
  const form = formOf(bowl, 'USD')
  expect(productPatch(bowl, form)).toEqual({})
  expect(productPatch(bowl, { ...form, link: ' ', description: '', price: '' })).toEqual({
    link: null,
    description: null,
    price: null,
  })
  const more = { name: ' Blue  bowl ', sizeDraft: 'Large ', currency: 'USD', stock: '0' }
  expect(productPatch(bowl, { ...form, ...more })).toEqual({
    name: 'Blue bowl',
    sizes: ['Small', 'Large'],
    price: 3850,
    currency: 'USD',
    stock: 0,
  })
  const fromPack = { ...bowl, details: { ...bowl.details, addedByHand: false } }
  expect(productPatch(fromPack, { ...form, name: 'Other', industry: 'home' })).toEqual({})
})

test('the products used last come first, each once', () => {
  const chat = (createdByUserId: string | null, ...uses: [product: string, at: string][]) => ({
    createdAt: '2026-03-01T09:00:00Z',
    createdByUserId,
    photoProducts: uses.map(([product, day]) => ({
      key: null,
      number: null,
      product,
      productName: product,
      at: `2026-03-${day}T09:00:00Z`,
    })),
  })
  const chats = [
    chat('me', ['mug', '02'], ['vase', '03']),
    chat(null, ['mug', '05']),
    chat('colleague', ['lamp', '09']),
  ]
  expect(usedLastSlugs(chats, 'me')).toEqual(['mug', 'vase'])
})
