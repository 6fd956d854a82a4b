import { expect, test } from 'vitest'
import { insightsQuery, queryString, withExplicitAdsOnly } from './query.ts'

test.each([
  [{ archived: true, member: '' }, '?archived=true'],
  [{ a: false, b: null, c: undefined }, ''],
  [{ offset: 0, search: 'mug & cup' }, '?offset=0&search=mug+%26+cup'],
])('the query string of %j is "%s"', (params, query) => {
  expect(queryString(params)).toBe(query)
})

test('a request for ad numbers sends its fields in order and no others', () => {
  const query = {
    account: 'a1',
    compare: 'week',
    attribution: 'click_7d',
    range: 'today',
    key: 'x',
  } as const
  expect(insightsQuery(query)).toBe('?range=today&attribution=click_7d&compare=week&account=a1')
})

test('of all false values, only adsOnly is written into the address', () => {
  expect(queryString(withExplicitAdsOnly({ adsOnly: false, mine: false }))).toBe('?adsOnly=false')
  expect(queryString(withExplicitAdsOnly({ adsOnly: undefined, first: 40 }))).toBe('?first=40')
})
