import { expect, test } from 'vitest'
import { budgetError, parseBudget, weeklyOf } from '../entry/budget.ts'
import { parseAges } from './ages.ts'
import { countryChoices, parseCountryCode } from './countries.ts'
import { groupOf } from './what-it-sells.ts'

test.each([
  ['10', 10],
  ['$ 10', 10],
  ['€1,250.5', 1250.5],
  ['1,000', 1000],
  ['1,00', undefined],
  ['10.123', undefined],
  ['10$', undefined],
  ['-5', undefined],
  ['1 000', undefined],
  ['0', undefined],
  ['10,001', undefined],
])('"%s" is a budget of %s', (text, amount) => {
  expect(parseBudget(text)).toBe(amount)
})

test('each wrong budget has its own reason', () => {
  const reasons = ['ten', '0', '1,000,000.25'].map((text) => budgetError(text))
  expect(new Set(reasons).size).toBe(3)
  expect(reasons[2]).toContain('$10,000')
})

test('the amount for a week is rounded to whole units', () => {
  expect([12.5, 1000].map((amount) => weeklyOf(amount, 'EUR'))).toEqual(['€88', '€7,000'])
})

test.each([
  ['', '', {}],
  ['25', '', { ageMin: 25 }],
  [' 18 ', '65', { ageMin: 18, ageMax: 65 }],
  ['44', '25', 'order'],
  ['17', '', 'outside'],
  ['', '3o', 'outside'],
])('ages from "%s" to "%s"', (min, max, ages) => {
  expect(parseAges(min, max)).toEqual(ages)
})

test('only real countries are accepted, under the code in use', () => {
  const typed = [' de ', 'uk', 'zz', 'EU', 'qq', 'Germany', '']
  expect(typed.map(parseCountryCode)).toEqual(['DE', 'GB', ...Array(5).fill(undefined)])
})

test('a country is listed once, with the first source that knows it', () => {
  const adSet = (campaignId: string, countries: string[]) => ({
    campaignId,
    targeting: {
      countries,
      interests: [],
      customAudiences: [],
      advantageAudience: false,
      publisherPlatforms: [],
      positions: [],
    },
  })
  const adSets = [adSet('other', ['US', 'CA']), adSet('own', ['us', 'Texas'])]
  expect(countryChoices(adSets, 'own', ['CA', 'gb'])).toEqual([
    { code: 'US', from: 'campaign' },
    { code: 'CA', from: 'account' },
    { code: 'GB', from: 'brand' },
  ])
})

test('a campaign for a product joins the open group, unless that is for another product', () => {
  const group = (id: string, productId = '') => ({
    id,
    name: id,
    productId,
    link: '',
    art: '',
    archived: false,
    campaignIds: [],
  })
  const [own, summer, pets] = [group('mugs', 'mug'), group('summer'), group('pets', 'bowl')]
  const product = { slug: 'mug', name: 'Mug', imageUrl: null, link: null }
  const mug = { id: 'product mug', name: 'Mug', product, group: own }
  expect([summer, pets, undefined].map((opened) => groupOf(mug, opened))).toEqual([
    summer,
    own,
    own,
  ])
  // A group that the operator selects wins over the one that the dialog was opened for.
  expect(groupOf({ id: 'group pets', name: 'pets', group: pets }, summer)).toBe(pets)
})
