import { beforeEach, expect, test, vi } from 'vitest'
import { useProductsStore } from '../../../brands/entry/products-store.ts'
import { resetLocalState } from '../../../core/sign-out.ts'
import { getStateStore } from '../../../core/slots/server-state.ts'
import { followServerClock } from '../../../core/transport/server-clock.ts'
import { setFailureReporter, toast } from '../../../kit/layers/toast.tsx'
import { deferred } from '../../../testing/deferred.ts'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { answer, refusal } from '../../../testing/stand-in-bridge.ts'
import { BATCHES_KEY, standInMeta } from '../../../testing/stand-in-publishing.ts'
import { campaigns } from '../../entry/campaigns.ts'
import { moveAdLinks } from '../../entry/group-links.ts'
import { heldTree, reloadTrees } from '../../entry/meta-tree.ts'
import {
  parseCampaignsState,
  type PendingEntry,
  serializeCampaignsState,
} from '../../state/campaigns-state.ts'
import { parseBatches } from '../../state/publish-batches.ts'
import { parsePublished } from '../../state/published-links.ts'
import { CAMPAIGNS_STATE_KEY, publishedKeyOf } from '../../state/slot-keys.ts'
import { publishListSource, pendingNow, pendingOf } from '../list/publish-list.ts'
import { changeRow, saveTypedWords } from '../list/typed-words.ts'
import { askWords } from '../words/ad-words.ts'
import { attach } from './attach.ts'
import { publishAll } from './publish-rows.ts'
import { dismissBatches, recentBatchesSource, loadJustPublished } from './recent-batches.ts'
import { settleUnsure } from './record-made.ts'

let meta: Awaited<ReturnType<typeof standInMeta>>
beforeEach(async () => {
  meta = await standInMeta(['a', 'b', 'c'])
  meta.more = writes('New')
})

/** The service suggests the same lines for every ad. */
const writes = (mark: string) => (request: string) => {
  if (request !== 'POST /api/creative/ad-words') return refusal(404, 'NOT_FOUND')
  const lines = [1, 2, 3].map((number) => `${mark} ${number} (jul 4)`)
  const about = { date: 'jul 4', videoType: null, product: null, offer: null, fromScript: true }
  return answer({ names: lines, headlines: lines, texts: lines, variants: [], ...about })
}

/** The stored batch of another window that has published a row, or is publishing it. */
const batchWith = (rowId: string, status: string, at = new Date().toISOString()) => ({
  items: [
    {
      id: 'pb-other',
      adsetId: 's1',
      campaignId: 'c1',
      at,
      ads: [{ id: rowId, creativeId: `film-${rowId}`, name: `Ad ${rowId}`, status, at }],
    },
  ],
})

/** Changes the stored list as a colleague would. */
function writeList(change: (rows: readonly PendingEntry[]) => PendingEntry[]) {
  const state = parseCampaignsState(meta.stored(CAMPAIGNS_STATE_KEY))
  const pending = change(state.pending)
  meta.write(CAMPAIGNS_STATE_KEY, serializeCampaignsState({ ...state, pending }))
}

const press = (rowIds?: string[]) => publishAll('s1', rowIds)
const waiting = () => pendingOf('s1').map(({ id }) => id)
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
  // A colleague's window may still show these rows.
  expect(await press(['b'])).toMatchObject({ made: 0, problem: { why: 'refused' } })
})

test('a row is published though a colleague publishes another one at that moment', async () => {
  meta.onWritten = (key) => {
    if (key !== BATCHES_KEY) return
    meta.onWritten = () => {}
    const own = parseBatches(meta.stored(BATCHES_KEY))
    meta.write(BATCHES_KEY, { items: [...batchWith('b', 'publishing').items, ...own] })
  }
  expect(await press(['a'])).toMatchObject({ made: 1 })
  expect(stored().outcomes).toEqual({ a: 'done', b: 'publishing' })
})

test('a new ad is listed at once, also while the server answers from an older copy', async () => {
  meta.account = Promise.resolve(answer(heldTree()))
  await press(['a'])
  await vi.waitFor(() =>
    expect(heldTree()?.ads).toMatchObject([{ name: 'Ad a', adsetId: 's1', status: 'paused' }]),
  )
})

test('another try need not wait until the ad account has been read again', async () => {
  const account = deferred<ReturnType<typeof answer>>()
  meta.account = account.promise
  meta.publish = () => refusal(502, 'UPSTREAM_REJECTED', 'Too loud')
  expect(await press(['b'])).toMatchObject({ refused: 1 })
  meta.publish = meta.make
  expect(await press(['b'])).toMatchObject({ made: 1 })
  account.resolve(refusal(500, 'INTERNAL'))
})

test('an ad that was made without an answer is found, and never made twice', async () => {
  meta.publish = (ad) => {
    meta.make(ad)
    return refusal(504, 'UPSTREAM_UNAVAILABLE')
  }
  expect(await press(['a'])).toMatchObject({ made: 1, problem: null })
  expect(waiting()).toEqual(['b', 'c'])

  // This time the ad appears in the account only later.
  meta.publish = () => refusal(504, 'UPSTREAM_UNAVAILABLE')
  expect(await press(['b'])).toMatchObject({ made: 0, problem: { why: 'unknown' } })
  meta.ads.push({ id: 'late', name: 'Ad b' })
  meta.publish = meta.make
  // While the account cannot be read, the ad may or may not exist, so nothing is sent.
  meta.account = Promise.resolve(refusal(503, 'UPSTREAM_UNAVAILABLE'))
  expect(await press(['b'])).toMatchObject({ made: 0, problem: { why: 'refused' } })
  meta.account = undefined
  expect(await press()).toMatchObject({ made: 2 })
  expect(names()).toEqual(['Ad a', 'Ad b', 'Ad c'])
})

test('an ad is found even if the computer was asleep when the answer came', async () => {
  const made = new Date().toISOString()
  vi.useFakeTimers({ toFake: ['Date'] })
  meta.publish = () => {
    vi.setSystemTime(Date.now() + 60 * 60_000)
    return refusal(504, 'UPSTREAM_UNAVAILABLE')
  }
  expect(await press(['a'])).toMatchObject({ problem: { why: 'unknown' } })
  meta.ads.push({ id: 'late', name: 'Ad a', createdTime: made })
  expect(await press(['a'])).toMatchObject({ made: 1 })
  vi.useRealTimers()
  expect(names()).toEqual(['Ad a'])
})

test.each([
  ['has changed since, its approved version is published', 2, ['a', 'a-2', 'a-3'], 'a-2'],
  ['has lost its music since, it is published without', null, ['a-mute', 'a-2'], 'a-mute'],
  ['is listed again, its newest version is published', 1, ['a', 'a-2'], 'a-2', [2, 1]],
])('if a listed video %s', async (_, approvedVersion, files, published, listed = []) => {
  const urlOf = (file: string) => `https://files.example/${file}.mp4`
  const versions = files.map((file, at) => ({
    version: at + 1,
    url: urlOf(file),
    thumbnailUrl: null,
    createdAt: '2026-11-04T12:00:00Z',
    createdBy: null,
    current: at === files.length - 1,
  }))
  const newest = { version: files.length, url: urlOf(files.at(-1) ?? '') }
  const film = { ...newest, versions, verdict: 'pending', approvedVersion } as const
  meta.more = () => answer(libraryItemOf('film-a', film))
  for (const version of listed) {
    // oxlint-disable-next-line no-await-in-loop -- the second one comes from an outdated page
    await campaigns().queueCreatives([libraryItemOf('film-a', { ...film, version })], 's1')
  }
  await press(['a'])
  expect(meta.sent).toMatchObject([{ url: urlOf(published) }])
})

test('an ad gets the version that was read last while the Library cannot be read', async () => {
  const older = libraryItemOf('film-a')
  const newer = { ...older, version: 2, url: 'https://files.example/newer.mp4' }
  await campaigns().queueCreatives([newer], 's1')
  meta.more = () => answer(older)
  meta.publish = () => refusal(502, 'UPSTREAM_REJECTED', 'Too loud')
  await press(['a'])
  meta.more = () => refusal(500, 'INTERNAL')
  await press(['a'])
  expect(meta.sent).toMatchObject([{ url: older.url }, { url: older.url }])
})

test('listed and new ads follow when the page of their product is corrected', async () => {
  const link = 'https://fern.example/cup'
  const product = { slug: 'cup', name: 'Cup', imageUrl: null, link }
  meta.more = (request) =>
    request === 'GET /api/products' ? answer({ products: [product] }) : writes('New')(request)
  const tracked = `${link}?utm_source=meta`
  writeList((rows) => rows.map((row) => ({ ...row, link: `${row.link}?utm_source=meta` })))
  await getStateStore().prefetch('org', [CAMPAIGNS_STATE_KEY], true)
  // Another product, which is sold further down on the same page.
  moveAdLinks('https://fern.example/mug#soap', 'https://fern.example/soap')
  moveAdLinks('https://fern.example/mug/', link)
  await press(['a'])
  // Now only the tracking parameters are removed from the product's page.
  moveAdLinks(tracked, link)
  await press(['b'])
  // The ads in the account still lead to the former page.
  await reloadTrees()
  await attach(libraryItemOf('film', { productId: 'cup' }), 'c1')
  expect(meta.sent).toMatchObject([
    { link: tracked, text: `See ${tracked} today.` },
    { link, text: `See ${link} today.` },
    { link },
  ])
})

test('ads that another window is publishing are left to it', async () => {
  meta.write(BATCHES_KEY, batchWith('a', 'publishing'))
  meta.publish = (ad) => {
    // While this window publishes one ad, a colleague starts to publish the next.
    if (ad.name === 'Ad b') meta.write(BATCHES_KEY, batchWith('c', 'publishing'))
    return meta.make(ad)
  }
  expect(await press()).toMatchObject({ made: 1, problem: null })
  expect(names()).toEqual(['Ad b'])
})

test('an ad that a colleague has changed since it was read is not published unseen', async () => {
  writeList((rows) => rows.map((row) => (row.id === 'a' ? { ...row, text: 'Half a' } : row)))
  expect(await press(['a', 'b'])).toMatchObject({ made: 1, problem: { why: 'refused' } })
  expect(names()).toEqual(['Ad b'])
  expect(await press(['a'])).toMatchObject({ made: 1, problem: null })
})

test('an ad is not published if a colleague changes or removes it while the ads before it are sent', async () => {
  meta.publish = (ad) => {
    writeList(([a, b]) => [a, b].flatMap((row) => (row ? { ...row, text: 'New price' } : [])))
    return meta.make(ad)
  }
  expect(await press()).toMatchObject({ made: 1, refused: 0, problem: { why: 'refused' } })
  expect(names()).toEqual(['Ad a'])
  expect(waiting()).toEqual(['b'])
})

/** Requests ad copy for the first row. Returns a function that lets the answer arrive. */
async function askLateWords() {
  const words = deferred<ReturnType<typeof answer>>()
  const asked = vi.fn<() => void>()
  meta.more = (request) => {
    if (request !== 'POST /api/creative/ad-words') return refusal(404, 'NOT_FOUND')
    asked()
    return words.promise
  }
  askWords(pendingOf('s1').slice(0, 1))
  await expect.poll(() => asked).toHaveBeenCalled()
  return () => words.resolve(writes('Late')('POST /api/creative/ad-words'))
}

test('late generated words do not replace what a colleague has typed', async () => {
  const arrive = await askLateWords()
  writeList((rows) => rows.map((row) => (row.id === 'a' ? { ...row, text: 'Theirs' } : row)))
  arrive()
  const rowNow = () => parseCampaignsState(meta.stored(CAMPAIGNS_STATE_KEY)).pending[0]
  await expect.poll(rowNow).toMatchObject({ headline: 'Late 1 (jul 4)', text: 'Theirs' })
})

test('the ads of two videos get different names, also in different ad sets', async () => {
  writeList((rows) =>
    rows.map((row) => ({
      ...row,
      ...(row.id !== 'a' && { adsetId: 's2' }),
      ...(row.id === 'c' && { creativeId: 'film-a' }),
    })),
  )
  await getStateStore().prefetch('org', [CAMPAIGNS_STATE_KEY], true)
  askWords(pendingNow())
  // The ads of the same video may share a name.
  await expect
    .poll(() => pendingNow().map(({ name }) => name))
    .toEqual(['New 1 (jul 4)', 'New 2 (jul 4)', 'New 1 (jul 4)'])
})

test('an ad whose generated words arrive late is published as it was shown', async () => {
  const arrive = await askLateWords()
  arrive()
  expect(await press(['a'])).toMatchObject({ made: 1, problem: null })
  expect(names()).toEqual(['Ad a'])
})

test('typed text is reported as lost only if a colleague has removed its ad', async () => {
  const told = vi.fn<Parameters<typeof setFailureReporter>[0]>()
  setFailureReporter(told)
  changeRow('a', { text: 'Mine' })
  const saving = saveTypedWords()
  campaigns().removePending('a')
  await saving
  expect(told).not.toHaveBeenCalled()
  changeRow('b', { text: 'Mine' })
  writeList((rows) => rows.filter(({ id }) => id !== 'b'))
  await saveTypedWords()
  expect(told).toHaveBeenCalledOnce()
  setFailureReporter(() => {})
})

test('if saved text replaces a colleague’s newer text, a message shows theirs', async () => {
  const told = vi.spyOn(toast, 'warning')
  const textNow = () => parseCampaignsState(meta.stored(CAMPAIGNS_STATE_KEY)).pending[0]?.text
  changeRow('a', { text: 'Mine' })
  writeList((rows) => rows.map((row) => ({ ...row, name: 'Theirs', text: 'Their text' })))
  await saveTypedWords()
  expect(textNow()).toBe('Mine')
  expect(told.mock.calls).toMatchObject([[expect.anything(), { description: 'Their text' }]])
  // The operator's own edits may reach the server in the wrong order.
  const leave = publishListSource.subscribe(pendingNow)
  changeRow('a', { text: 'Mine again' })
  const saving = saveTypedWords()
  changeRow('a', { text: 'Mine at last' })
  await Promise.all([saving, saveTypedWords()])
  leave()
  expect(textNow()).toBe('Mine at last')
  expect(told).toHaveBeenCalledOnce()
})

test('a creative that two members add at the same time is on the list once', async () => {
  writeList((rows) => [
    ...rows.slice(0, 1).map((row) => ({ ...row, id: 'theirs', creativeId: 'film' })),
    ...rows,
  ])
  await campaigns().queueCreatives([libraryItemOf('film')], 's1')
  expect(waiting()).toEqual(['theirs', 'a', 'b', 'c'])
})

test('a wrong clock neither takes an ad from another window nor hides an outcome', async () => {
  const hour = 60 * 60_000
  const [past, future] = [-hour, hour].map((ms) => new Date(Date.now() + ms).toISOString())
  // This computer's clock is an hour ahead of the server's and the colleague's.
  followServerClock({ date: past ?? '' })
  meta.write(BATCHES_KEY, batchWith('a', 'publishing', past))
  expect(await press(['a'])).toMatchObject({ made: 0, refused: 0 })
  followServerClock({ date: new Date().toUTCString() })

  // A colleague's attempt with a later timestamp has failed.
  meta.write(BATCHES_KEY, batchWith('b', 'failed', future))
  expect(await press(['b'])).toMatchObject({ made: 1 })
  expect(stored().outcomes).toEqual({ b: 'done' })
})

test('if a window closes while publishing, each ad is either made or still listed', async () => {
  meta.write(BATCHES_KEY, batchWith('a', 'publishing'))
  meta.make({ name: 'Ad a' })
  await Promise.all([reloadTrees(), getStateStore().prefetch('org', [BATCHES_KEY], true)])
  const tree = heldTree()
  if (tree) await settleUnsure('s1', tree)
  expect(stored()).toEqual({ waiting: ['b', 'c'], outcomes: { a: 'done' } })
})

test('a press that is still running when the session ends has no effect', async () => {
  const pressing = press()
  resetLocalState({ keepsUnsent: true })
  expect(await pressing).toMatchObject({ ok: false, why: 'nothing' })
})

test('a dry run makes no ad and says so', async () => {
  meta.publish = () => answer({ ok: true, dryRun: true })
  expect(await press()).toMatchObject({ made: 3, isTrial: true, problem: null })
  expect(waiting()).toEqual([])
})

test('an ad held for approval is reported beside a refused one', async () => {
  const hold = { rule: 'publish', changeHash: 'b' }
  const details = { code: 'CONFLICT', message: 'Ask Mara', details: hold }
  meta.publish = (ad) =>
    ad.name === 'Ad a'
      ? refusal(502, 'UPSTREAM_REJECTED', 'Too loud')
      : answer({ error: details }, 409)
  expect(await press()).toMatchObject({
    refused: 3,
    problem: { message: 'Too loud' },
    held: { hold, rows: [{ id: 'b' }, { id: 'c' }] },
  })
})

const shownBatches = () =>
  campaigns()
    .getSnapshot()
    .justPublished.map(({ id }) => id)

test('published ads show even if the list of cleared batches cannot be read', async () => {
  meta.write(BATCHES_KEY, batchWith('a', 'done'))
  const marks = deferred<ReturnType<typeof answer>>()
  meta.marks = marks.promise
  const reading = campaigns().loadJustPublished('s1')
  await getStateStore().prefetch('org', [BATCHES_KEY], true)
  // A cleared batch must not appear even briefly, but what this window publishes appears
  // immediately.
  expect(shownBatches()).toEqual([])
  await press(['b'])
  expect(shownBatches()).toHaveLength(1)
  marks.resolve(refusal(500, 'INTERNAL'))
  await reading
  expect(shownBatches()).toEqual(expect.arrayContaining(['pb-other']))
  expect(shownBatches()).toHaveLength(2)

  // Nothing disappears while the list of cleared batches is read again.
  meta.marks = deferred<ReturnType<typeof answer>>().promise
  void campaigns().loadJustPublished('s1')
  await getStateStore().prefetch('org', [BATCHES_KEY], true)
  expect(shownBatches()).toHaveLength(2)
})

test('a new ad that was deleted is no longer among those to turn on', async () => {
  await loadJustPublished('s1')
  await press(['a', 'b'])
  meta.more = () => answer({ ok: true, dryRun: false, deletedIds: ['ad-1'] })
  await campaigns().deleteAds(['ad-1'])
  expect(recentBatchesSource.getSnapshot().justPublished).toMatchObject([
    { ads: [{ adId: 'ad-2' }] },
  ])
  await expect.poll(() => stored().outcomes).toEqual({ b: 'done' })
})

test('the link between an ad and its creative counts even if it cannot be stored', async () => {
  meta.refusesLinks = true
  await press(['a'])
  const { published, saveError } = campaigns().getSnapshot()
  expect(published).toMatchObject([{ renderId: 'film-a', adId: 'ad-1' }])
  expect(saveError).toBe('Refused')

  meta.refusesLinks = false
  await campaigns().savePending()
  expect(campaigns().getSnapshot().saveError).toBeNull()
  expect(parsePublished(meta.stored(publishedKeyOf(1)))).toMatchObject([{ adId: 'ad-1' }])
})

test('an answer without an ad is no success, and a double press publishes once', async () => {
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

test('a creative that is published at once has words of its own', async () => {
  // The new ad takes its link from the existing ads.
  meta.make({ name: 'Older' })
  await reloadTrees()
  const item = libraryItemOf('film', { name: 'Straight on' })
  const [done, again] = await Promise.all([attach(item, 'c1'), attach(item, 'c1')])
  expect(done).toMatchObject({
    ok: true,
    message: '“Straight on” is published into Mugs, paused. It leads to https://fern.example/mug',
  })
  expect(again).toMatchObject({ why: 'nothing' })
  expect(meta.sent).toMatchObject([{ headline: 'New 1 (jul 4)', text: 'New 1 (jul 4)' }])
  meta.publish = () => refusal(504, 'UPSTREAM_UNAVAILABLE')
  expect(await attach(item, 'c1')).toMatchObject({ ok: false, why: 'unknown' })
  meta.publish = meta.make
  // The second ad of the day must not be mistaken for the first.
  meta.make({ name: 'New 2 (jul 4)' })
  expect(await attach(item, 'c1')).toMatchObject({ ok: true })
  expect(meta.sent).toHaveLength(2)
  expect(await attach(item, 'gone')).toMatchObject({ why: 'nothing' })
  expect(waiting()).toEqual(['a', 'b', 'c'])
})

test('a creative can be published at once while the list is being published', async () => {
  meta.make({ name: 'Older' })
  await reloadTrees()
  const [list, item] = await Promise.all([press(waiting()), attach(libraryItemOf('film'), 'c1')])
  expect(list).toMatchObject({ made: 3, problem: null })
  expect(item).toMatchObject({ ok: true })
  expect(meta.sent).toHaveLength(4)
})

test('a creative without words waits on the list, and one held for approval goes out unchanged', async () => {
  meta.make({ name: 'Older' })
  await reloadTrees()
  const item = libraryItemOf('film')
  meta.more = () => refusal(502, 'UPSTREAM_REJECTED')
  expect(await attach(item, 'c1')).toMatchObject({ ok: true, partly: true })
  expect(meta.sent).toEqual([])
  expect(waiting()).toHaveLength(4)

  meta.more = writes('New')
  const details = { rule: 'publish', changeHash: 'b' }
  meta.publish = () => answer({ error: { code: 'CONFLICT', message: 'Ask Mara', details } }, 409)
  expect(await attach(item, 'c1')).toMatchObject({ why: 'held' })
  meta.more = writes('Newer')
  meta.publish = meta.make
  expect(await attach(item, 'c1')).toMatchObject({ ok: true })
  // An approval is valid only for exactly the same request.
  expect(meta.sent[1]).toEqual(meta.sent[0])
  expect(waiting()).toEqual(['a', 'b', 'c'])
})

test('an ad that another window has published at once without an answer is found', async () => {
  meta.write(BATCHES_KEY, batchWith('a', 'publishing'))
  meta.make({ name: 'Ad a' })
  expect(await attach(libraryItemOf('film-a'), 'c1')).toMatchObject({ ok: true })
  expect(meta.sent).toEqual([])
})

test('an ad that is published at the second try shows, even if the first was dismissed', async () => {
  const item = libraryItemOf('film')
  const shown = () => recentBatchesSource.getSnapshot().justPublished
  meta.make({ name: 'Older' })
  await Promise.all([reloadTrees(), loadJustPublished('s1')])
  meta.publish = () => refusal(502, 'UPSTREAM_REJECTED', 'Too loud')
  await attach(item, 'c1')
  await dismissBatches(
    's1',
    shown().map(({ id }) => id),
  )
  expect(shown()).toEqual([])
  meta.publish = meta.make
  await attach(item, 'c1')
  expect(shown()).toMatchObject([{ ads: [{ status: 'done' }] }])
})

test('a file with a newly signed address still counts as the same file', async () => {
  let reads = 0
  let updatedAt = '2026-11-04T12:00:00Z'
  meta.more = () => {
    reads += 1
    const url = `https://files.example/a.mp4?signed=${reads}`
    return answer(libraryItemOf('film-a', { url, updatedAt }))
  }
  const hold = { rule: 'publish', changeHash: 'a' }
  const held = { code: 'CONFLICT', message: 'Ask Mara', details: hold }
  meta.publish = () => answer({ error: held }, 409)
  await press(['a'])
  const unread = { videoId: 'kept', retryable: true }
  const late = { code: 'UPSTREAM_REJECTED', message: 'Still reading', details: unread }
  meta.publish = () => answer({ error: late }, 502)
  await press(['a'])
  // An approval is valid only for exactly the same request.
  expect(meta.sent[1]).toEqual(meta.sent[0])
  await press(['a'])
  expect(meta.sent[2]).toMatchObject({ videoId: 'kept' })

  // On some servers, only the query of the URL changes with a new version.
  updatedAt = '2026-11-05T12:00:00Z'
  await press(['a'])
  expect(meta.sent[3]).not.toHaveProperty('videoId')
})

test('a video that is published again goes out as it is now', async () => {
  const changed = (version: number) =>
    libraryItemOf('film-a', { version, url: `https://files.example/a-${version}.mp4` })
  await press(['a'])
  // A new row takes its link from the existing ads.
  await reloadTrees()
  await campaigns().queueCreatives([changed(2)], 's1')
  await press(waiting().slice(0, 1))
  await attach(changed(3), 'c1')
  const files = meta.sent.map(({ url }) => url.slice('https://files.example/'.length))
  expect(files).toEqual(['a.mp4', 'a-2.mp4', 'a-3.mp4'])
})

test.each([
  ['another', ['mug', 'soap']],
  ['a deleted', ['soap']],
])('an ad after one for %s product links to its own page', async (_, sold) => {
  const product = (slug: string) => ({
    slug,
    name: slug,
    imageUrl: null,
    link: `https://fern.example/${slug}`,
  })
  let listed: string[] = []
  meta.more = (request) => {
    if (request === 'GET /api/products') return answer({ products: listed.map(product) })
    return request === 'GET /api/library/assets/film-a'
      ? answer(libraryItemOf('film-a', { productId: 'mug' }))
      : writes('New')(request)
  }
  await useProductsStore.getState().load()
  // A colleague has added them since.
  listed = sold
  await press(['a'])
  await reloadTrees()
  await attach(libraryItemOf('film', { productId: 'soap' }), 'c1')
  expect(meta.sent.at(-1)).toMatchObject({ link: 'https://fern.example/soap' })
})

const SOLD = [null, 'https://fern.example/mug'].map((link) => {
  const slug = link ? 'mug' : 'soap'
  return { slug, name: slug, imageUrl: null, link }
})

test.each([
  ['its own product has no page', answer({ products: SOLD })],
  ['the products cannot be read', refusal(500, 'INTERNAL')],
])('an ad whose link may lead to another product waits on the list: %s', async (_, products) => {
  meta.more = (request) => (request === 'GET /api/products' ? products : writes('New')(request))
  meta.make({ name: 'Older' })
  await reloadTrees()
  const item = libraryItemOf('film', { productId: 'soap' })
  expect(await attach(item, 'c1')).toMatchObject({ ok: true, partly: true })
  expect(meta.sent).toEqual([])
  expect(waiting()).toHaveLength(4)
})

test('an ad that was taken off the list comes back to its place with its typed words', async () => {
  changeRow('b', { headline: 'Mine' })
  const result = campaigns().removePending('b')
  expect(waiting()).toEqual(['a', 'c'])
  if (result.ok) await result.undo?.()
  expect(waiting()).toEqual(['a', 'b', 'c'])
  expect(await press(['b'])).toMatchObject({ made: 1 })
  expect(meta.sent).toMatchObject([{ headline: 'Mine' }])
})
