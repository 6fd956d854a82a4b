import type { LibraryItem, LibraryPage } from '@plivan/contract/records/library.ts'
import { expect, test } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { libraryTextOffer } from '../editing/text-offer.ts'
import { FULL_SUPPORT } from './feed-state.ts'
import { createLibraryFeed } from './library-feed.ts'
import type { fetchLibraryPage } from './library-pager.ts'

/** An item created the given number of minutes after midnight. */
const itemAt = (minute: number, more: Partial<LibraryItem> = {}) =>
  libraryItemOf(`m${minute}`, {
    variantId: `v${minute}`,
    createdAt: new Date(Date.UTC(2026, 10, 5, 0, minute)).toISOString(),
    ...more,
  })

const PAGE = 3

/** A fake server with these items and a page size of three. */
function serverWith(items: LibraryItem[]) {
  const server = { items, asked: 0, answer: async () => {} }
  const fetchPage: typeof fetchLibraryPage = async (_filter, { type, after }) => {
    server.asked += 1
    const rows = server.items
      .filter((item) => !type || item.type === type)
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
    const start = after ? rows.findIndex(({ id }) => id === after) + 1 : 0
    const page: LibraryPage = {
      items: rows.slice(start, start + PAGE),
      hasNextPage: start + PAGE < rows.length,
      endCursor: rows.slice(start, start + PAGE).at(-1)?.id ?? null,
      total: rows.length,
    }
    await server.answer()
    return page
  }
  return { server, fetchPage }
}

async function openFeed(items: LibraryItem[], type: 'all' | 'image' = 'all') {
  const { server, fetchPage } = serverWith(items)
  const feed = createLibraryFeed({ type }, FULL_SUPPORT, fetchPage)
  const stop = feed.start()
  const ids = () => feed.rows().map(({ id }) => id)
  const isReady = () =>
    expect.poll(() => feed.store.getState()).toMatchObject({ status: 'ready', refreshing: false })
  await isReady()
  return { feed, server, stop, ids, isReady }
}

const minutes = (...all: number[]) => all.map((minute) => itemAt(minute))

test('more new items than fit on one page leave no gap', async () => {
  const { feed, server, ids } = await openFeed(minutes(1, 2, 3, 4, 5))
  expect(ids()).toEqual(['m5', 'm4', 'm3'])
  server.items = [...server.items, ...minutes(6, 7, 8, 9, 10, 11, 12)]
  feed.refresh({ quiet: true })
  await expect.poll(ids).toEqual(['m12', 'm11', 'm10', 'm9', 'm8', 'm7', 'm6', 'm5', 'm4', 'm3'])
  feed.loadMore()
  await expect.poll(() => ids().slice(-3)).toEqual(['m3', 'm2', 'm1'])
})

test('items of two types are listed in one order, however they are spread over pages', async () => {
  const ads = [9, 8, 7, 2].map((minute) => itemAt(minute, { type: 'image_ad' }))
  const uploads = [6, 5, 4, 3, 1].map((minute) => itemAt(minute, { type: 'image' }))
  const { feed, ids } = await openFeed([...ads, ...uploads], 'image')
  for (const count of [6, 9]) {
    feed.loadMore()
    await expect.poll(() => ids().length).toBeGreaterThanOrEqual(count)
  }
  expect(ids()).toEqual(['m9', 'm8', 'm7', 'm6', 'm5', 'm4', 'm3', 'm2', 'm1'])
})

test('an item that the server lists twice is shown once', async () => {
  const { ids } = await openFeed(minutes(1, 2, 2))
  expect(ids()).toEqual(['m2', 'm1'])
})

test('a new name is kept when an older answer arrives later', async () => {
  const { feed, server, isReady } = await openFeed(minutes(1, 2))
  const held = deferred<void>()
  server.answer = () => held.promise
  feed.refresh()
  feed.replace(itemAt(2, { name: 'Evening, sorted' }))
  held.resolve()
  await isReady()
  expect(feed.rows()[0]?.name).toBe('Evening, sorted')
})

test('a saved film is listed at once, even if its source is not', async () => {
  const { feed, ids } = await openFeed(minutes(1, 2))
  const text = { from: 'older', layers: [], error: null, renderedAt: null }
  const saved = itemAt(3, { textVersion: { ...text, status: 'rendering' } })
  // A colleague's text version is only added if its source or a sibling is listed.
  feed.placeTextVersion(saved)
  expect(ids()).toEqual(['m2', 'm1'])
  feed.placeSaved(saved)
  feed.placeSaved(saved)
  expect(ids()).toEqual(['m3', 'm2', 'm1'])
  expect(feed.store.getState().total).toBe(3)
})

test.each(['rendering', 'failed'] as const)(
  'a %s text version stays in the list, even if the server does not list it',
  async (status) => {
    const { feed, server, ids } = await openFeed(minutes(1, 2))
    const text = { from: 'm2', layers: [], error: null, renderedAt: null }
    feed.placeSaved(itemAt(3, { textVersion: { ...text, status } }))
    server.items = minutes(1, 2, 4)
    feed.refresh({ quiet: true })
    await expect.poll(ids).toEqual(['m4', 'm3', 'm2', 'm1'])
  },
)

test('only the part of a list that was read again loses items that no longer match', async () => {
  const { feed, server, ids } = await openFeed(minutes(1, 2, 3, 4, 5, 6))
  feed.loadMore()
  await expect.poll(() => ids().length).toBe(6)
  server.items = minutes(2, 3, 4, 6)
  feed.refresh({ quiet: true })
  await expect.poll(ids).toEqual(['m6', 'm4', 'm3', 'm2', 'm1'])
})

test('a list that sends no request says nothing about what the server supports', async () => {
  const feed = createLibraryFeed({ type: 'all', status: [] })
  const stop = feed.start()
  await expect.poll(() => feed.store.getState().status).toBe('ready')
  expect(libraryTextOffer(itemAt(1))).toBe('add')
  stop()
})

test('a failed read shows its error only to a waiting operator, and can be retried', async () => {
  const { feed, server, ids, isReady } = await openFeed(minutes(1, 2, 3, 4))
  const state = feed.store.getState
  server.answer = () => Promise.reject(new Error('Out of order'))
  feed.refresh({ quiet: true })
  await expect.poll(() => server.asked).toBe(2)
  expect(state().error).toBeNull()
  feed.loadMore()
  await expect.poll(state).toMatchObject({ status: 'error', error: 'Out of order', failed: 'more' })
  expect(ids()).toHaveLength(3)
  server.answer = async () => {}
  feed.retry()
  await isReady()
  expect(ids()).toHaveLength(4)
})

test('a new item appears even if the first refresh after it fails', async () => {
  const { feed, server, ids } = await openFeed(minutes(1))
  server.items = minutes(1, 2)
  server.answer = async () => {
    server.answer = async () => {}
    throw new Error('Out of order')
  }
  feed.refresh({ quiet: true })
  await expect.poll(ids).toEqual(['m2', 'm1'])
  expect(feed.store.getState().error).toBeNull()
})

test('an answer that arrives after the list was closed is ignored', async () => {
  const { feed, server, stop, ids } = await openFeed(minutes(1))
  const held = deferred<void>()
  server.answer = () => held.promise
  server.items = minutes(1, 2)
  feed.refresh()
  stop()
  held.resolve()
  await held.promise
  await Promise.resolve()
  expect(ids()).toEqual(['m1'])
})

test('a first page that hangs is requested again, and its late answer is dropped', async () => {
  const { server, fetchPage } = serverWith(minutes(1))
  const late = deferred<void>()
  server.answer = () => late.promise
  const feed = createLibraryFeed({ type: 'all' }, FULL_SUPPORT, fetchPage)
  feed.start()
  server.answer = async () => {}
  server.items = minutes(1, 2)
  feed.restart()
  const ids = () => feed.rows().map(({ id }) => id)
  await expect.poll(ids).toEqual(['m2', 'm1'])
  late.resolve()
  await late.promise
  expect(ids()).toEqual(['m2', 'm1'])
})
