import { beforeEach, expect, test } from 'vitest'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, refusal } from '../../testing/stand-in-bridge.ts'
import { installMeta, refusedByMeta } from '../../testing/stand-in-meta.ts'
import { loadTree, reloadTrees } from '../entry/meta-tree.ts'
import { addProductGroup } from '../entry/product-group.ts'
import { queueCreative } from '../publish/list/queue-creatives.ts'
import { useAdSetRange } from '../state/ad-set-range.ts'
import { campaignsNow, loadCampaigns } from '../state/campaigns-now.ts'
import { parseCampaignsState } from '../state/campaigns-state.ts'
import { setBudget } from './change-budget.ts'
import { copyAd } from './copy-ad.ts'
import { createAdSet } from './create-ad-set.ts'
import { addCampaign, createCampaign } from './create-campaign.ts'
import { activeIdsOfRefusal, deleteAds } from './delete-ads.ts'
import { addGroup, moveCampaign, updateGroup } from './groups.ts'
import { switchAds } from './switch-ads.ts'

let meta: ReturnType<typeof installMeta>
beforeEach(async () => {
  meta = installMeta()
  await loadCampaigns()
})

const stored = () => parseCampaignsState(meta.state.value)
const logged = () => stored().activity.map(({ kind }) => kind)
const budgets = () => meta.adSets.map(({ dailyBudget }) => dailyBudget)
const bodyOf = (id: string) => (request: string, body: unknown) =>
  request.includes('/api/meta/') && JSON.stringify(body).includes(`"${id}"`)

test('a budget change that reached two of three ad sets is reported, logged and can be undone', async () => {
  const isLast = bodyOf('c')
  meta.trick = (...asked) => (isLast(...asked) ? refusedByMeta('Too late') : undefined)
  const result = await setBudget('mugs', 120)
  expect(result).toMatchObject({ ok: true, partly: true })
  expect(result).toHaveProperty('message', 'The mugs · changed 2 of 3 ad sets. Too late')
  expect(budgets()).toEqual([20, 40, 30])
  expect(logged()).toEqual(['budget'])

  if (!result.ok || !result.undo) throw new Error('There is no way back')
  const isFirst = bodyOf('a')
  meta.trick = (...asked) => (isFirst(...asked) ? refusedByMeta('Not now') : undefined)
  expect(await result.undo()).toMatchObject({ ok: false, message: 'Not now' })
  expect(logged()).toEqual(['budget'])
  meta.trick = () => undefined
  expect(await result.undo()).toMatchObject({ ok: true })
  expect(budgets()).toEqual([10, 20, 30])
  expect(logged()).toEqual([])
})

test('a shared budget that waits for approvals continues where it stopped', async () => {
  const waiting = ['a', 'b', 'c']
  meta.trick = (request, body) => {
    const changeHash = waiting.find((id) => bodyOf(id)(request, body))
    return changeHash && refusedByMeta('Ask Mara', { rule: 'budget', changeHash })
  }
  for (const changeHash of ['a', 'b', 'c']) {
    const held = { why: 'held', hold: { changeHash } }
    // oxlint-disable-next-line no-await-in-loop -- one approval after another
    const result = await setBudget('mugs', 120)
    expect(result).toMatchObject(held)
    expect('partly' in result).toBe(changeHash !== 'a')
    waiting.shift()
  }
  const result = await setBudget('mugs', 120)
  expect(budgets()).toEqual([20, 40, 60])
  expect(logged()).toEqual(['budget'])
  if (result.ok) await result.undo?.()
  expect(budgets()).toEqual([10, 20, 30])
  expect(logged()).toEqual([])
})

test('a budget whose answer was lost counts when the account has it', async () => {
  meta.trick = (request) => {
    if (request !== 'POST /api/meta/budget') return undefined
    const [, teapots] = meta.campaigns
    if (teapots) teapots.dailyBudget = 55
    return refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  }
  expect(await setBudget('teapots', 55)).toMatchObject({ ok: true })
  expect(await setBudget('teapots', 60)).toMatchObject({ ok: false, why: 'unknown' })
})

test('a new budget follows a colleague’s latest shares, and its undo does not overwrite them', async () => {
  const [first] = meta.adSets
  if (!first) throw new Error('The ad set is missing')
  first.dailyBudget = 50
  const result = await setBudget('mugs', 200)
  expect(budgets()).toEqual([100, 40, 60])

  first.dailyBudget = 30
  expect(result.ok && (await result.undo?.())).toMatchObject({ ok: false, why: 'refused' })
  expect(budgets()).toEqual([30, 40, 60])
  expect(logged()).toEqual(['budget'])
})

test('a change calculated from an outdated budget does not replace the new one', async () => {
  const [, teapots] = meta.campaigns
  if (!teapots?.dailyBudget) throw new Error('The campaign has no budget')
  const seen = teapots.dailyBudget
  teapots.dailyBudget = 100
  expect(await setBudget('teapots', seen + 10, seen)).toMatchObject({
    ok: false,
    message: expect.stringContaining('$100 a day meanwhile'),
  })
  expect(teapots.dailyBudget).toBe(100)
  expect(await setBudget('teapots', 110, 100)).toMatchObject({ ok: true })
})

test('a running ad is not deleted and is named; the other one goes with the next press', async () => {
  const first = await deleteAds(['live', 'off'])
  expect(first).toMatchObject({ deletedIds: [], activeIds: ['live'] })
  expect(first.result).toMatchObject({ message: '“The live” still runs. Pause it first.' })
  expect(await deleteAds(['off'])).toMatchObject({ deletedIds: ['off'], result: { ok: true } })
})

test('a running ad stays listed, even if the server does not say what it has deleted', async () => {
  meta.trick = () => answer({ ok: true, deletedIds: [] })
  expect(await deleteAds(['live'])).toMatchObject({ deletedIds: [], activeIds: ['live'] })
  expect(await deleteAds(['off'])).toMatchObject({ deletedIds: ['off'], result: { ok: true } })
  expect(campaignsNow().data?.ads).toMatchObject([{ id: 'live' }])
})

test('older servers only say that an ad still runs', () => {
  const ads = [
    { id: 'live', isOn: true },
    { id: 'off', isOn: false },
    { id: 'other', isOn: true },
  ]
  const named = (message: string) => activeIdsOfRefusal(new Error(message), ['live', 'off'], ads)
  expect(named('An ad is still delivering')).toEqual(['live'])
  expect(named('Its status is ACTIVE')).toEqual(['live'])
  expect(named('Too many changes')).toEqual([])
})

const wish = (adId: string, on: boolean) => ({ adId, on })

test('each switched ad has its own outcome, even if the server takes one at a time', async () => {
  meta.trick = (request, body) => {
    if (request !== 'POST /api/meta/status') return undefined
    if (!bodyOf('off')(request, body)) return undefined
    return JSON.stringify(body).includes('ids')
      ? refusal(400, 'VALIDATION')
      : refusedByMeta('The headline shouts')
  }
  meta.ads.push({ id: 'next', name: 'The next', status: 'paused', dailyBudget: null })
  await reloadTrees()
  const wishes = [wish('off', true), wish('next', true), wish('live', false)]
  const { result, moved } = await switchAds(wishes)
  expect(moved.map(({ adId }) => adId)).toEqual(['next', 'live'])
  expect(result).toMatchObject({
    ok: true,
    message: 'Turned on 1 ad · Paused 1 ad · The off could not be turned on · The headline shouts',
  })
  expect(logged().toSorted()).toEqual(['off', 'on'])
  expect(campaignsNow().data?.events).toContainEqual(
    expect.objectContaining({ adId: 'live', on: false, you: true }),
  )
})

test('a switch whose answer was lost counts when the account has it', async () => {
  meta.trick = (request) => {
    if (request !== 'POST /api/meta/status') return undefined
    for (const ad of meta.ads) if (ad.id === 'live') ad.status = 'paused'
    return refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  }
  expect((await switchAds([wish('live', false)])).result).toMatchObject({ ok: true })
  expect(logged()).toEqual(['off'])
  const { result, failed } = await switchAds([wish('off', true)])
  expect(result).toMatchObject({ ok: false, why: 'unknown' })
  expect(failed).toMatchObject([{ adId: 'off', reason: 'No answer' }])
})

/** Gives each ad its own text, by which its copy can be recognised. */
function tellWords() {
  meta.ads = meta.ads.map((ad) => ({ ...ad, creative: { text: `Words of ${ad.id}` } }))
  return reloadTrees()
}

test('a copy whose answer was lost counts when the account has it', async () => {
  await tellWords()
  const lost = refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  meta.trick = (request) => (request.endsWith('/copy') ? lost : undefined)
  expect(await copyAd('live', 'b')).toMatchObject({ ok: false, why: 'unknown' })

  meta.trick = (request) => {
    if (!request.endsWith('/copy')) return undefined
    const [original] = meta.ads
    if (original) meta.ads.push({ ...original, id: 'copy', adsetId: 'b', status: 'paused' })
    return lost
  }
  expect(await copyAd('live', 'b')).toMatchObject({ ok: true })
  expect(stored().activity).toMatchObject([{ kind: 'publish', adId: 'copy' }])
})

test('a copy whose answer was lost is made once, though the account lists it late', async () => {
  await tellWords()
  const lost = refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  meta.trick = (request) => (request.endsWith('/copy') ? lost : undefined)
  await copyAd('live', 'b')
  const [original] = meta.ads
  if (original) meta.ads.push({ ...original, id: 'late', adsetId: 'b', status: 'paused' })
  expect(await copyAd('live', 'b')).toMatchObject({ ok: true })
  expect(meta.asked).toHaveLength(1)
})

test('an ad set whose answer was lost is made once, though the account lists it late', async () => {
  const input = { campaignId: 'mugs', name: 'At home', dailyBudget: 5 }
  const lost = refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  meta.trick = (request) => (request === 'POST /api/meta/adsets' ? lost : undefined)
  expect(await createAdSet(input)).toMatchObject({ ok: false, why: 'unknown' })
  meta.isAway = true
  expect(await createAdSet(input)).toMatchObject({ ok: false, why: 'refused' })
  meta.isAway = false
  meta.adSets.push({ id: 'late', name: 'At home', status: 'active', dailyBudget: 5 })
  expect(await createAdSet(input)).toMatchObject({ ok: true, adsetId: 'late' })
  expect(meta.asked).toHaveLength(1)
})

test('a campaign joins its group, and a retry makes no second one of the same name', async () => {
  const made = await addGroup({ name: 'Drinks', link: '' }, ['mugs'])
  const groupId = made.ok ? made.groupId : ''
  expect(await createCampaign({ name: 'The mugs', dailyBudget: 5 })).toMatchObject({ ok: false })
  expect(meta.asked).toEqual([])

  // Meta creates the campaign, but no ad set.
  meta.trick = (request) => {
    if (request !== 'POST /api/meta/campaigns') return undefined
    meta.campaigns.push({ id: 'half', name: 'Cups', status: 'active', dailyBudget: 5 })
    return refusedByMeta('No ad set today', { campaignId: 'half' })
  }
  const half = await createCampaign({ name: 'Cups', dailyBudget: 5, groupId })
  const why = (reason: string) => ({ message: expect.stringContaining(reason) })
  expect(half).toMatchObject({ error: { code: 'NO_AD_SET' }, ...why('No ad set today') })
  expect(stored().groups).toMatchObject([{ campaignIds: ['mugs', 'half'] }])

  // The next attempt reports Meta's new reason.
  meta.trick = (request) =>
    request === 'POST /api/meta/adsets' ? refusedByMeta('Nobody lives there') : undefined
  const again = await createCampaign({ name: 'Cups', dailyBudget: 5, groupId })
  expect(again).toMatchObject({ ok: false, ...why('Nobody lives there') })

  // The next attempt adds an ad set and the new budget to the same campaign.
  meta.trick = (request) => {
    if (request !== 'POST /api/meta/adsets') return undefined
    meta.adSets.push({ id: 'half-set', name: 'Cups', status: 'active', dailyBudget: null })
    meta.campaignOf = { 'half-set': 'half' }
    return answer({ ok: true, dryRun: false, adsetId: 'half-set' })
  }
  const whole = await addCampaign({ name: 'Cups', dailyBudget: 3, groupId })
  expect(whole).toMatchObject({ ok: true, campaignId: 'half', adsetId: 'half-set' })
  expect(meta.campaigns.at(-1)).toMatchObject({ id: 'half', dailyBudget: 3 })
  expect(meta.asked.filter((asked) => asked.startsWith('POST /api/meta/camp'))).toHaveLength(1)
})

test('where ad sets hold the budget, a retry gives it to the first ad set', async () => {
  meta.trick = (request) => {
    if (request !== 'POST /api/meta/campaigns') return undefined
    meta.campaigns.push({ id: 'half', name: 'Cups', status: 'active', dailyBudget: null })
    return refusedByMeta('No ad set today', { campaignId: 'half' })
  }
  const input = { name: 'Cups', dailyBudget: 5 }
  expect(await createCampaign(input)).toMatchObject({ error: { code: 'NO_AD_SET' } })
  meta.trick = (request) =>
    request === 'POST /api/meta/adsets' ? answer({ adsetId: 'first' }) : undefined
  expect(await createCampaign(input)).toMatchObject({ ok: true, adsetId: 'first' })
  expect(meta.asked.at(-1)).toContain('"dailyBudget":5')
})

test('a campaign is made with its audience and creative, and only once if its answer is lost', async () => {
  const input = {
    name: 'Bowls',
    dailyBudget: 5,
    audienceId: 'buyers',
    creative: libraryItemOf('film', { name: 'The bowl' }),
  }
  const lost = refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  meta.trick = (request) => (request === 'POST /api/meta/campaigns' ? lost : undefined)
  expect(await addCampaign(input)).toMatchObject({ ok: false, why: 'unknown' })
  expect(meta.asked[0]).toContain('"audienceId":"buyers"')

  // Meta has created the campaign although its answer was lost.
  meta.campaigns.push({ id: 'late', name: 'Bowls', status: 'active', dailyBudget: 5 })
  meta.adSets.push({ id: 'late-set', name: 'First', status: 'active', dailyBudget: null })
  meta.campaignOf = { 'late-set': 'late' }
  expect(await addCampaign(input)).toMatchObject({ ok: true, campaignId: 'late' })
  expect(meta.asked.filter((request) => request.includes('/meta/'))).toHaveLength(1)
  expect(stored().pending).toMatchObject([{ adsetId: 'late-set', name: 'The bowl' }])

  // If the next attempt has another audience, it creates an ad set for that audience, but no second
  // campaign.
  const other = { ...input, name: 'Cups' }
  meta.trick = (request) => (request === 'POST /api/meta/campaigns' ? lost : undefined)
  expect(await addCampaign(other)).toMatchObject({ ok: false })
  meta.campaigns.push({ id: 'cups', name: 'Cups', status: 'active', dailyBudget: 5 })
  meta.adSets.push({ id: 'buyers-set', name: 'Cups', status: 'active', dailyBudget: null })
  meta.campaignOf = { ...meta.campaignOf, 'buyers-set': 'cups' }
  meta.trick = (request, body) => {
    if (request !== 'POST /api/meta/adsets') return undefined
    expect(body).toMatchObject({ campaignId: 'cups', audienceId: 'visitors' })
    meta.adSets.push({ id: 'visitors-set', name: 'Cups', status: 'active', dailyBudget: null })
    meta.campaignOf = { ...meta.campaignOf, 'visitors-set': 'cups' }
    return answer({ ok: true, dryRun: false, adsetId: 'visitors-set' })
  }
  const again = await addCampaign({ ...other, audienceId: 'visitors' })
  expect(again).toMatchObject({ ok: true, campaignId: 'cups', adsetId: 'visitors-set' })

  // Another campaign may have the same name on purpose.
  meta.trick = () => undefined
  expect(await addCampaign(input)).toMatchObject({ ok: true, campaignId: 'new' })
})

test('a third try does not count the campaign that the second one has made', async () => {
  const lost = refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  meta.trick = (request) => (request === 'POST /api/meta/campaigns' ? lost : undefined)
  const input = { name: 'Bowls', dailyBudget: 5 }
  expect(await createCampaign(input)).toMatchObject({ ok: false, why: 'unknown' })
  meta.trick = () => undefined
  // While the account cannot be read, the first campaign may already exist.
  meta.isAway = true
  expect(await createCampaign(input)).toMatchObject({ ok: false, why: 'refused' })
  meta.isAway = false
  expect(await createCampaign(input)).toMatchObject({ ok: true, campaignId: 'new' })

  const third = await createCampaign({ ...input, dailyBudget: 90 })
  expect(third).toMatchObject({ ok: false, error: { code: 'CAMPAIGN_EXISTS' } })
  expect(meta.campaigns.at(-1)).toMatchObject({ id: 'new', dailyBudget: 5 })
})

/** The times that a server may report for its copy of the account. */
const OLD_TIMES = [
  ['an old time', '2020-01-01T00:00:00Z'],
  ['no time', undefined],
] as const

test.each(OLD_TIMES)('an account read with %s also lists what was just made', async (_, time) => {
  meta.fetchedAt = time
  meta.trick = (request) => {
    if (request === 'POST /api/meta/campaigns') return answer({ campaignId: 'c', adsetId: 'first' })
    return request === 'POST /api/meta/adsets' ? answer({ adsetId: 'second' }) : undefined
  }
  const input = { name: 'Bowls', dailyBudget: 5 }
  expect(await createCampaign(input)).toMatchObject({ ok: true })
  expect(await createAdSet({ campaignId: 'c', name: 'At home' })).toMatchObject({ ok: true })
  const bowls = () => campaignsNow().data?.campaigns.filter(({ name }) => name === 'Bowls')
  const adSets = () => campaignsNow().data?.adSets.filter(({ campaignId }) => campaignId === 'c')
  expect(bowls()).toMatchObject([{ id: 'c', budget: 5 }])
  expect(adSets()).toMatchObject([{ id: 'first' }, { id: 'second' }])
  expect(await createCampaign(input)).toMatchObject({ error: { code: 'CAMPAIGN_EXISTS' } })

  // The campaign was deleted at Meta.
  meta.fetchedAt = new Date(Date.now() + 1000).toISOString()
  await reloadTrees()
  expect([bowls(), adSets()]).toEqual([[], []])
})

test.each(OLD_TIMES)(
  'what a colleague has reversed shows, also in an account read with %s',
  async (_, time) => {
    meta.fetchedAt = time
    const [, off] = meta.ads
    const [, teapots] = meta.campaigns
    if (!off || !teapots) throw new Error('The account has changed')
    const shown = () => [
      campaignsNow().data?.ads.find(({ id }) => id === 'off')?.isOn,
      campaignsNow().data?.campaigns.find(({ id }) => id === 'teapots')?.budget,
    ]
    await switchAds([wish('off', true)])
    await setBudget('teapots', 55)
    expect(shown()).toEqual([true, 55])
    off.status = 'paused'
    teapots.dailyBudget = 40
    await reloadTrees()
    expect(shown()).toEqual([false, 40])
  },
)

test('a creative goes to the ad set that fits best, and is on its list only once', async () => {
  const creative = libraryItemOf('film', { name: 'The bowl' })
  expect(await queueCreative({ creative, campaignId: 'mugs' })).toMatchObject({
    ok: true,
    message: '“The bowl” is on the publish list of The a · check the words, then Publish all',
    route: '/campaigns/all/mugs/a',
  })
  await queueCreative({ creative, adsetId: 'a' })
  expect(stored().pending).toMatchObject([{ adsetId: 'a', creativeId: 'film' }])
})

test('the first ad of a company leads to the website of its only brand', async () => {
  const brand = { id: 'ware', name: 'Lerværk', link: 'https://lerværk.dk', analysisStatus: 'ready' }
  const times = { createdAt: '2026-12-25T08:00:00Z', updatedAt: '2026-12-25T08:00:00Z' }
  meta.trick = (request) =>
    request === 'GET /api/brands' ? answer({ brands: [{ ...brand, ...times }] }) : undefined
  await queueCreative({ creative: libraryItemOf('film'), adsetId: 'a' })
  expect(stored().pending).toMatchObject([{ link: brand.link }])
})

test('a new product gets a group with a target cost for a purchase', async () => {
  const bowl = { slug: 'bowl', name: 'Blue bowl', link: null, industry: 'pets' }
  await addProductGroup(bowl, 38)
  await addProductGroup({ ...bowl, industry: 'fitness' }, null)
  const group = { name: 'Blue bowl', productId: 'bowl', link: '', campaignIds: [] }
  expect(stored().groups).toMatchObject([
    { ...group, art: 'pet', target: 13 },
    { ...group, art: 'plivan', target: 10 },
  ])
})

test.each([
  ['corrected', '', 'new'],
  ['added again', '', 'new'],
  ['corrected', 'https://fern.example/sale', 'sale'],
])('the first ad after a product was %s, with "%s" typed, leads to the %s page', async (...row) => {
  const [how, typed, page] = row
  const link = 'https://fern.example/new'
  let bowl = { slug: 'bowl', name: 'Bowl', imageUrl: null, link: 'https://fern.example/old' }
  meta.trick = (request) => {
    if (request === 'GET /api/products') return answer({ products: [bowl] })
    if (!request.includes('/api/products')) return undefined
    bowl = { ...bowl, link }
    return answer(bowl)
  }
  const products = useProductsStore.getState()
  await products.load({ force: true })
  await addProductGroup(bowl, null)
  const [group] = stored().groups
  if (typed && group) await updateGroup(group.id, { link: typed })
  if (how === 'corrected') {
    await products.update('bowl', { link })
  } else {
    await products.remove('bowl')
    await addProductGroup(await products.add({ name: 'Bowl', link }), null)
  }
  const creative = libraryItemOf('film', { productId: 'bowl' })
  await createCampaign({ name: 'Bowls', dailyBudget: 10, productId: 'bowl', creative })
  expect(stored().pending).toMatchObject([{ link: `https://fern.example/${page}` }])
})

test('two members can move campaigns at the same time', async () => {
  meta.state = { ...meta.state, version: 1 }
  await addGroup({ name: 'One', link: '' }, [])
  const [one] = stored().groups
  if (!one) throw new Error('The group is missing')
  meta.trick = (request) => {
    if (!request.startsWith('PUT')) return undefined
    meta.trick = () => undefined
    const theirs = { groups: { items: [{ ...one, campaignIds: ['teapots'] }] } }
    meta.state = { ...meta.state, value: theirs, version: 9 }
    return undefined
  }
  const moved = await moveCampaign('mugs', one.id)
  expect(stored().groups).toMatchObject([{ campaignIds: ['teapots', 'mugs'] }])
  if (moved.ok) await moved.undo?.()
  expect(stored().groups).toMatchObject([{ campaignIds: ['teapots'] }])
})

test('an ad that has not run for a month can be switched and copied in a table of more days', async () => {
  const range = 'last_90d_and_today'
  useAdSetRange.setState({ range })
  await loadTree(range)
  meta.ads = meta.ads.filter(({ id }) => id !== 'off')
  await reloadTrees()
  expect((await switchAds([wish('off', true)])).result).toMatchObject({ ok: true })
  expect(logged()).toEqual(['on'])
  meta.trick = (request) =>
    request.endsWith('/copy') ? answer({ ok: true, dryRun: false, adId: 'copy' }) : undefined
  expect(await copyAd('off', 'b')).toMatchObject({ ok: true })
})
