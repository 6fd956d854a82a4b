import { beforeEach, expect, test } from 'vitest'
import { getStateStore } from '../../../core/slots/server-state.ts'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { answer, refusal } from '../../../testing/stand-in-bridge.ts'
import { attachCreative } from '../../entry/attach-creative.ts'
import { treeOver } from '../../entry/meta-tree.ts'
import { parseCampaignsState } from '../../state/campaigns-state.ts'
import { parseBatches } from '../../state/publish-batches.ts'
import { CAMPAIGNS_STATE_KEY } from '../../state/slot-keys.ts'
import { campaignsNow } from '../../state/use-campaigns.ts'
import { listNow } from '../list/publish-list.ts'
import { BATCHES_KEY, standInMeta } from '../stand-in-meta.ts'
import { batchesNow } from './batches.ts'
import { publishRows } from './publish-rows.ts'
import { settleUnsure } from './record-made.ts'

let meta: Awaited<ReturnType<typeof standInMeta>>
beforeEach(async () => {
  meta = await standInMeta(['a', 'b', 'c'])
})

/** What another window has done with a row. */
const batchWith = (rowId: string, status: string, at = new Date().toISOString()) => ({
  items: [
    {
      id: 'pb-other',
      adsetId: 's1',
      campaignId: 'c1',
      at,
      ads: [{ id: rowId, creativeId: '', name: `Ad ${rowId}`, status, at }],
    },
  ],
})

const press = (rowIds?: string[]) => {
  const [adSet] = campaignsNow().data?.adSets ?? []
  if (!adSet) throw new Error('The account was not read')
  return publishRows(adSet, rowIds)
}
const waiting = () => listNow('s1').map(({ id }) => id)
const names = () => meta.sent.map(({ name }) => name)
const stored = () => ({
  waiting: parseCampaignsState(meta.stored(CAMPAIGNS_STATE_KEY)).pending.map(({ id }) => id),
  outcomes: Object.fromEntries(
    parseBatches(meta.stored(BATCHES_KEY)).flatMap(({ ads: made }) =>
      made.map(({ id, status }) => [id, status]),
    ),
  ),
})

test('a refused ad stays on the list, and another try publishes only that one', async () => {
  meta.publish = (ad) =>
    ad.name === 'Ad b' ? refusal(502, 'UPSTREAM_REJECTED', 'Too loud') : meta.make(ad)
  expect(await press()).toMatchObject({ made: 2, problem: { why: 'refused', message: 'Too loud' } })
  expect(waiting()).toEqual(['b'])
  expect(stored()).toEqual({
    waiting: ['b'],
    outcomes: { a: 'done', b: 'failed', c: 'done' },
  })
  expect(meta.sent[0]).toMatchObject({
    url: 'https://files.example/a.mp4',
    text: 'See https://fern.example/mug today.',
  })

  meta.publish = meta.make
  expect(await press(['b'])).toMatchObject({ made: 1, problem: null })
  expect(names()).toEqual(['Ad a', 'Ad b', 'Ad c', 'Ad b'])
  expect(stored()).toEqual({ waiting: [], outcomes: { a: 'done', b: 'done', c: 'done' } })
})

test('an ad that was made without an answer is found, and never made twice', async () => {
  meta.publish = (ad) => {
    meta.make(ad)
    return refusal(504, 'UPSTREAM_UNAVAILABLE')
  }
  expect(await press(['a'])).toMatchObject({ made: 1, problem: null })
  expect(waiting()).toEqual(['b', 'c'])

  // This time it appears only later.
  meta.publish = () => refusal(504, 'UPSTREAM_UNAVAILABLE')
  expect(await press(['b'])).toMatchObject({ made: 0, problem: { why: 'unknown' } })
  meta.ads.push({ id: 'late', name: 'Ad b' })
  meta.publish = meta.make
  expect(await press()).toMatchObject({ made: 2 })
  expect(names()).toEqual(['Ad a', 'Ad b', 'Ad c'])
})

test('what another window publishes is left to it', async () => {
  meta.write(BATCHES_KEY, batchWith('a', 'publishing'))
  meta.publish = (ad) => {
    // While this window is busy with one ad, a colleague begins the next.
    if (ad.name === 'Ad b') meta.write(BATCHES_KEY, batchWith('c', 'publishing'))
    return meta.make(ad)
  }
  expect(await press()).toMatchObject({ made: 1, problem: null })
  expect(names()).toEqual(['Ad b'])
})

test('a window that died while it published leaves each ad either made or on the list', async () => {
  meta.write(BATCHES_KEY, batchWith('a', 'publishing'))
  meta.make({ name: 'Ad a' })
  await Promise.all([treeOver().reload(), getStateStore().prefetch('org', [BATCHES_KEY], true)])
  const { tree } = treeOver().useStore.getState()
  if (tree) await settleUnsure('s1', tree, [])
  expect(stored()).toEqual({ waiting: ['b', 'c'], outcomes: { a: 'done' } })
})

test('a trial makes no ad and says so', async () => {
  meta.publish = () => answer({ ok: true, dryRun: true })
  expect(await press()).toMatchObject({ made: 3, isTrial: true, problem: null })
  expect(waiting()).toEqual([])
})

test('an answer that nothing was made is no success, and a double press is one', async () => {
  meta.publish = () => answer({ ok: false, dryRun: false })
  const [first, second] = await Promise.all([press(['a']), press(['a'])])
  expect(first).toMatchObject({ made: 0, problem: { why: 'refused' } })
  expect(second).toMatchObject({ ok: false, why: 'nothing' })
  expect(meta.sent).toHaveLength(1)
  expect(waiting()).toContain('a')
})

test('when an ad cannot be recorded, the next ones wait', async () => {
  meta.isFull = true
  expect(await press()).toMatchObject({ made: 1, problem: { why: 'refused' } })
  expect(names()).toEqual(['Ad a'])
  expect(waiting()).toEqual(['b', 'c'])
})

test('a creative that is published at once needs no place on the list', async () => {
  // Its link is that of the ads that are there.
  meta.make({ name: 'Older' })
  await treeOver().reload()
  const item = libraryItemOf('film', { name: 'Straight on' })
  const [done, again] = await Promise.all([attachCreative(item, 'c1'), attachCreative(item, 'c1')])
  expect(done).toMatchObject({ ok: true, message: '“Straight on” is published into Mugs, paused.' })
  expect(again).toMatchObject({ why: 'nothing' })
  meta.publish = () => refusal(504, 'UPSTREAM_UNAVAILABLE')
  expect(await attachCreative(item, 'c1')).toMatchObject({ ok: false, why: 'unknown' })
  const [failed] = batchesNow('s1')
  meta.publish = meta.make
  meta.make({ name: 'Straight on' })
  expect(await attachCreative(item, 'c1', failed)).toMatchObject({ ok: true })
  expect(meta.sent).toHaveLength(2)
  expect(await attachCreative(item, 'gone')).toMatchObject({ why: 'nothing' })
  expect(waiting()).toEqual(['a', 'b', 'c'])
})
