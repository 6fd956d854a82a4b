import type { ProductAdRow, ProductAdsView } from '@plivan/contract/records/product-ads.ts'
import { expect, test } from 'vitest'
import { productAdActions, productAdProgress, productAdSubline } from './product-ad-row.ts'
import { agoSentence } from './product-ad-times.ts'
import { checkResultMessage, productAdsNotices, productAdsStrip } from './product-ads-news.ts'
import { productAdsRefreshDelay } from './refresh-events.ts'

const MINUTE = 60_000
const at = (hours: number, minutes = 0) => new Date(2026, 4, 12, hours, minutes)
const NOW = at(15).getTime()

const rowOf = (more: Partial<ProductAdRow> = {}): ProductAdRow => ({
  categoryId: 'Kitchen',
  productId: 'mug',
  title: 'Mug',
  imageUrl: null,
  state: 'making_images',
  liveAt: at(14, 59).toISOString(),
  imagesDone: 0,
  videosDone: 0,
  imageTicketId: 'pictures',
  videoTicketId: null,
  ...more,
})

const viewOf = (more: Partial<ProductAdsView> = {}): ProductAdsView => ({
  items: [],
  counts: { all: 2, progress: 1, review: 0, known: 1 },
  lastCheck: { at: at(14).toISOString(), catalogProducts: 9 },
  intervalMs: 61.5 * MINUTE,
  catalogDown: null,
  auto: true,
  ownerProblem: null,
  images: 4,
  videos: 2,
  ...more,
})

test.each([
  [at(13, 59), NOW, '1 hour ago'],
  [at(14, 59), NOW, '1 minute ago'],
  [new Date(2026, 4, 11, 12), NOW, 'yesterday'],
  [new Date(2026, 4, 11, 23, 50), at(0, 10).getTime(), '20 minutes ago'],
])('the age of %s is worded by the operator’s local days', (time, now, words) => {
  expect(agoSentence(time.toISOString(), now)).toBe(words)
})

test.each([
  ['image', { imagesDone: 1 }, { done: 1, of: 4, running: 1 }],
  ['image', { imagesDone: 4, state: 'images_review' }, { done: 4, of: 4, running: 0 }],
  ['image', { imageTicketId: null }, undefined],
  ['video', {}, undefined],
  ['video', { videoTicketId: 'videos' }, { done: 0, of: 4, running: 1 }],
  ['video', { videoTicketId: 'pictures' }, { done: 0, of: 4, running: 0 }],
] as const)('progress of each %s with %j', (kind, row, progress) => {
  expect(productAdProgress(rowOf(row), kind, 4)).toEqual(progress)
})

test('a row says who started it, and offers what can be done', () => {
  const row = rowOf({ startedByUserId: 'me', state: 'failed', videoTicketId: 'videos' })
  expect(productAdSubline(row, NOW, 'me')).toBe('Kitchen · 1 minute ago · started by you')
  expect(productAdActions(row, viewOf())).toMatchObject({ make: false, retry: true, open: 'open' })
  expect(productAdActions(row, viewOf()).tickets).toHaveLength(2)
})

test('the time until the next check shows in whole minutes, if there will be one', () => {
  expect(productAdsStrip(viewOf(), NOW)).toMatchObject({
    lastCheck: '1 hour ago',
    next: '2 minutes',
  })
  expect(productAdsStrip(viewOf({ intervalMs: 60.9 * MINUTE }), NOW).next).toBeNull()
  const catalogDown = { since: at(14).toISOString() }
  expect(productAdsStrip(viewOf({ catalogDown }), NOW).next).toBeNull()
})

test('notices are sorted by importance', () => {
  const kinds = (more: Partial<ProductAdsView>) =>
    productAdsNotices(viewOf(more), NOW).map(({ kind }) => kind)
  const counts = { all: 2, progress: 0, review: 0, known: 2 }
  const catalogDown = { since: at(14).toISOString() }
  expect(kinds({ counts, auto: false, ownerProblem: 'plan_ended', catalogDown })).toEqual([
    'owner',
    'catalog',
    'auto_off',
    'first_day',
  ])
  expect(kinds({ counts: { ...counts, all: 0, known: 0 } })).toEqual([])
})

const found = (count: number) =>
  Array.from({ length: count }, (_, place) => rowOf({ title: `Mug ${place + 1}` }))
const once = rowOf({ liveAt: null, state: 'waiting' })

test.each([
  [
    { started: found(4), waiting: [once] },
    'success',
    '4 new products: Mug 1, Mug 2, Mug 3 and 1 more',
  ],
  [{ waiting: [rowOf()] }, 'warning', 'A new product waits for its ads'],
  [{ waiting: [once] }, 'info', 'Seen for the first time: Mug'],
  [{ hidden: found(2) }, 'info', '2 new products are hidden'],
  [{ previousAt: null }, 'info', 'The marketplace is read: 9 products'],
  [{}, 'info', 'Nothing new since the last check 1 hour ago'],
])('a check that finds %j', (answer, level, title) => {
  const nothing = { started: [], waiting: [], hidden: [], joined: false }
  const check = { error: null, catalogProducts: 9 }
  const previousAt = at(14).toISOString()
  const message = checkResultMessage({ ...nothing, check, previousAt, ...answer }, viewOf(), NOW)
  expect(message).toMatchObject({ level, title })
})

test('the list is read again only after events that can change the status of ads', () => {
  expect(['execution.completed', 'execution.progress'].map(productAdsRefreshDelay)).toEqual([
    1500,
    null,
  ])
})
