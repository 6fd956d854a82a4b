import { expect, test } from 'vitest'
import { libraryFeedKey, libraryListQuery } from '../feed/feed-filter.ts'
import { fetchLibraryPage, libraryQueriesOf } from '../feed/library-pager.ts'
import { libraryCreatedValue, libraryProductValue, statusesValue } from './filter-words.ts'
import {
  feedFilterOf,
  NO_FILTER,
  parseLibraryFilter,
  writeLibraryFilter,
} from './library-filter.ts'
import { productRows } from './product-rows.ts'

const filterOf = (query: string) => parseLibraryFilter(new URLSearchParams(query))

test.each([
  ['', ''],
  ['type=video&product=mug,none&created=week', 'type=video&product=mug%2Cnone&created=week'],
  ['type=film&created=someday', ''],
  // Days without `created`; the second one does not exist.
  ['from=2026-11-02&to=2026-02-30', 'created=custom&from=2026-11-02'],
  ['created=today&from=2026-11-02', 'created=today'],
  // An empty status list stays in the address; the usual statuses are left out.
  ['status=', 'status='],
  ['status=ready,draft,generating,review', ''],
  ['status=rejected,ready,lost', 'status=ready%2Crejected'],
  ['rejected=true', 'status=review%2Cgenerating%2Cready%2Cdraft%2Crejected'],
  ['by=me', 'by=me'],
  ['by=ben,me,ben', 'by=me%2Cben'],
  ['q=%20soap%20', 'q=soap'],
  ['from-mail=1&archived=true', 'archived=true&from-mail=1'],
])('the address "%s" is written as "%s"', (query, written) => {
  const params = new URLSearchParams(query)
  expect(writeLibraryFilter(params, parseLibraryFilter(params)).toString()).toBe(written)
})

test('with no status selected, nothing is requested, shown or downloaded', async () => {
  const filter = feedFilterOf(filterOf('status='), { adsOnly: true, today: '2026-11-05' })
  expect(await fetchLibraryPage(filter, {})).toMatchObject({ items: [], total: 0 })
  expect(libraryQueriesOf(filter)).toEqual([])
  expect(libraryFeedKey(filter)).not.toBe(libraryFeedKey({ ...filter, status: undefined }))
})

test('an imported file is found by its original file name', () => {
  const { q } = libraryListQuery({ type: 'all', q: ' Summer-sale_final v2' })
  expect(q).toBe('Summer sale final v2')
})

test('days are sent to the server as times in the operator’s time zone', () => {
  const filter = feedFilterOf(filterOf('created=week'), { adsOnly: false, today: '2026-11-05' })
  expect(libraryListQuery(filter)).toMatchObject({
    from: new Date('2026-10-30T00:00:00').toISOString(),
    to: new Date('2026-11-06T00:00:00').toISOString(),
    adsOnly: false,
  })
})

test.each([
  ['does not count products', { products: [] }, ['mug']],
  ['finds nothing for any product', { products: [], type: {} }, []],
])('the product filter lists the right products if the server %s', (_, facets, slugs) => {
  const mug = { slug: 'mug', name: 'Mug', imageUrl: null }
  expect(productRows([mug], facets, []).map(({ slug }) => slug)).toEqual(slugs)
})

test('the buttons name what is chosen', () => {
  const nameOf = (slug: string) => slug.toUpperCase()
  expect(libraryProductValue([], nameOf)).toBe('All')
  expect(libraryProductValue(['none'], nameOf)).toBe('No product')
  expect(libraryProductValue(['mug', 'none', 'vase'], nameOf)).toBe('MUG +2')
  const days = { created: 'custom', from: '2026-11-02', to: null } as const
  expect(libraryCreatedValue(days, 'en-US')).toBe('Since Nov 2')
  expect(libraryCreatedValue({ ...days, from: null, to: '2026-11-11' }, 'en-US')).toBe(
    'Until Nov 11',
  )
  expect(statusesValue(NO_FILTER.status)).toBe('All')
  expect(statusesValue([])).toBe('None')
  expect(statusesValue(['ready', 'rejected'])).toBe('Ready +1')
})
