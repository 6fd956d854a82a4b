import type { Json } from '@plivan/contract/records/shared.ts'
import { expect, test } from 'vitest'
import { dismissedWithin } from './dismissed-batches.ts'
import {
  applyBatchOps,
  BATCHES_FULL_MESSAGE,
  newBatchId,
  parseBatches,
  PUBLISH_LOST_MESSAGE,
  type PublishBatch,
  type PublishedAd,
  serializeBatches,
  withLostPublishes,
} from './publish-batches.ts'
import { chunkWithLinks, type PublishedLink, publishedLinksOf } from './published-links.ts'
import { batchesKeyOf, CAMPAIGNS_STATE_KEY, publishedKeyOf } from './slot-keys.ts'

const linkOf = (adId: string, renderId = 'r'): PublishedLink => ({
  renderId,
  adId,
  creativeId: null,
  adsetId: 's',
  campaignId: 'c',
  at: '',
})

test('links are read newest first, each ad once, with those of the first slot last', () => {
  const slots: Record<string, Json> = {
    [CAMPAIGNS_STATE_KEY]: { published: { items: [linkOf('a0'), linkOf('a1', 'old')] } },
    [publishedKeyOf(1)]: { items: [linkOf('a1'), { adId: 'no render' }] },
    [publishedKeyOf(2)]: { items: [linkOf('a3'), linkOf('a2')] },
  }
  const links = publishedLinksOf((key) => slots[key] ?? null)
  expect(links.map(({ adId }) => adId)).toEqual(['a3', 'a2', 'a1', 'a0'])
  expect(links[2]?.renderId).toBe('r')
})

test('a slot takes the oldest of the new links, and leaves the rest to the next slot', () => {
  const held = { items: [linkOf('a1')] }
  const size = JSON.stringify({ items: [linkOf('a2'), linkOf('a1')] }).length
  const fresh = [linkOf('a3'), linkOf('a2'), linkOf('a1')]
  const { value, left } = chunkWithLinks(held, fresh, size)
  expect(value).toEqual({ items: [linkOf('a2'), linkOf('a1')] })
  expect(left).toEqual([linkOf('a3')])
  expect(chunkWithLinks(held, [linkOf('a1')])).toEqual({ left: [] })
  expect(chunkWithLinks(held, [linkOf('a2')], 10)).toEqual({ left: [linkOf('a2')] })
})

const at = (minute: number) => new Date(Date.UTC(2026, 2, 2, 9, minute)).toISOString()
const adOf = (id: string, more: Partial<PublishedAd> = {}): PublishedAd => ({
  id,
  creativeId: 'r',
  name: id,
  status: 'done',
  at: at(0),
  ...more,
})
const batchOf = (id: string, minute: number, ads: PublishedAd[]): PublishBatch => ({
  id,
  adsetId: 's',
  campaignId: 'c',
  at: at(minute),
  ads,
})
const namesOf = (batches: readonly PublishBatch[]) =>
  batches.map(({ id, ads }) => [id, ...ads.map((ad) => ad.id)].join(' '))

test('an ad that was published again is only in the newer batch', () => {
  const old = batchOf('old', 1, [adOf('a', { adId: '1' }), adOf('b')])
  const stored = parseBatches({ items: [old, batchOf('new', 2, [adOf('c', { adId: '1' })])] })
  expect(namesOf(stored)).toEqual(['new c', 'old b'])

  const { ads: _ads, ...older } = old
  const late = applyBatchOps(stored, [{ kind: 'put', batch: older, ad: adOf('c') }])
  expect(namesOf(late)).toEqual(['new c', 'old b'])
  const next = batchOf('next', 3, [])
  const moved = applyBatchOps(stored, [
    { kind: 'put', batch: next, ad: adOf('b') },
    { kind: 'remove', batchId: 'new', adId: 'c' },
  ])
  expect(namesOf(moved)).toEqual(['next b'])
})

test('old batches make room, but never for the one that is being written', () => {
  const batches = Array.from({ length: 12 }, (_, n) => batchOf(`b${n}`, n, [adOf(`a${n}`)]))
  const kept = parseBatches(serializeBatches(batches, new Set(['b0'])))
  expect(kept).toHaveLength(10)
  expect(kept.at(-1)?.id).toBe('b0')
  expect(() => serializeBatches(batches, new Set(batches.map(({ id }) => id)), 100)).toThrow(
    BATCHES_FULL_MESSAGE,
  )
})

test('an ad that no window is publishing any more shows as failed', () => {
  const batch = batchOf('b', 0, [adOf('a', { status: 'publishing' }), adOf('b', { at: at(4) })])
  const [fresh] = withLostPublishes([batch], Date.parse(at(8)))
  expect(fresh?.ads[0]?.status).toBe('publishing')
  const [lost] = withLostPublishes([batch], Date.parse(at(10)))
  expect(lost?.ads[0]).toMatchObject({ status: 'failed', error: PUBLISH_LOST_MESSAGE })
})

test('batches and their slots get valid names', () => {
  expect(newBatchId(Date.parse(at(0)))).toMatch(/^pb-[a-z\d]+-[a-z\d]{6}$/)
  expect(batchesKeyOf('120211')).toContain('120211')
  expect(['', 'a,b', 'x'.repeat(65)].map(batchesKeyOf)).toEqual([undefined, undefined, undefined])
})

test('cleared batches that no longer exist are forgotten', () => {
  const mark = (batchId: string) => ({ batchId, at: at(0) })
  expect(dismissedWithin([mark('a')], [mark('a'), mark('b'), mark('c')], new Set(['b']))).toEqual({
    items: [mark('a'), mark('b')],
  })
})
