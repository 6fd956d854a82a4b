import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { beforeEach, expect, test } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import {
  checkProductAds,
  loadProductAds,
  makeProductAds,
  readProductAdsAnew,
  showProductAds,
  useProductAdsStore,
} from './product-ads-store.ts'

const row = (state: string) => ({
  categoryId: 'Kitchen',
  productId: 'mug',
  title: 'Mug',
  imageUrl: null,
  state,
  liveAt: null,
  imagesDone: 0,
  videosDone: 0,
  imageTicketId: null,
  videoTicketId: null,
})

const list = (state: string) =>
  answer({
    items: [row(state)],
    counts: { all: 1, progress: 0, review: 0, known: 1 },
    lastCheck: null,
    intervalMs: 1,
    catalogDown: null,
    auto: true,
    ownerProblem: null,
    images: 4,
    videos: 2,
  })

/** The requests received so far, in order. */
let asked: { request: string; response: ReturnType<typeof deferred<PlivanResponse>> }[]
const answerTo = async (place: number, response: PlivanResponse) => {
  await expect.poll(() => asked.length).toBeGreaterThan(place)
  asked[place]?.response.resolve(response)
}
const shown = () => useProductAdsStore.getState().view?.items[0]?.state

beforeEach(() => {
  asked = []
  installServer((request) => {
    const response = deferred<PlivanResponse>()
    asked.push({ request, response })
    return response.promise
  })
})

test('only the tab that was opened last shows its rows', async () => {
  const filter = { search: '', limit: 50 }
  const first = showProductAds({ ...filter, tab: 'review' })
  const last = showProductAds({ ...filter, tab: 'known' })
  await answerTo(1, list('known'))
  await last
  await answerTo(0, list('images_review'))
  await first
  expect(shown()).toBe('known')
})

test('a list requested before the ads were started does not reset their status', async () => {
  const first = loadProductAds()
  await answerTo(0, list('known'))
  await first

  const old = loadProductAds()
  const made = makeProductAds(row('known'))
  await expect(makeProductAds(row('known'))).rejects.toThrow('Already running')
  await answerTo(2, answer(row('making_images')))
  await made
  expect(shown()).toBe('making_images')
  await answerTo(1, list('known'))
  await answerTo(3, list('making_images'))
  await old
  expect(shown()).toBe('making_images')
  expect(asked).toHaveLength(4)
})

test('two checks at the same time send one request', async () => {
  const checks = [checkProductAds(), checkProductAds()]
  const check = { error: null, catalogProducts: 1 }
  const nothing = { started: [], waiting: [], hidden: [], previousAt: null, joined: false }
  await answerTo(0, answer({ check, ...nothing }))
  await Promise.all(checks)
  expect(asked.filter(({ request }) => request.endsWith('/check'))).toHaveLength(1)
})

test('while a failed read is tried again, its failure no longer shows', async () => {
  const first = loadProductAds()
  await answerTo(0, refusal(500, 'INTERNAL', 'Out of order'))
  await first
  expect(useProductAdsStore.getState()).toMatchObject({ status: 'error', error: 'Out of order' })
  const again = readProductAdsAnew()
  expect(useProductAdsStore.getState()).toMatchObject({ status: 'loading', error: null })
  await answerTo(1, list('known'))
  await again
  expect(shown()).toBe('known')
})
