import { beforeEach, expect, test } from 'vitest'
import { wholeAudienceWords } from '../../campaigns/rows/words.ts'
import { ALL_CAMPAIGNS_GROUP } from '../../campaigns/state/campaigns-data.ts'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { useCampaignsStore } from './campaigns-store.ts'
import { createMockCampaignsAdapter } from './mock-campaigns.ts'
import { seedMoreCampaigns } from './more-campaigns.ts'
import { addPending, pickCreatives } from './publish-list.ts'
import { toggleAd, turnOnAds } from './switch-ads.ts'

const shop = createMockCampaignsAdapter()

beforeEach(() => useCampaignsStore.reset(new Date(2026, 0, 20)))

const data = () => {
  const shown = shop.getSnapshot().data
  if (!shown) throw new Error('The account is always there')
  return shown
}
const campaign = (wanted: string) => data().campaigns.find(({ id }) => id === wanted)
const ad = (wanted: string) => data().ads.find(({ id }) => id === wanted)
const budgets = () => data().adSets.map(({ budget }) => budget)
const undo = async (result: ActionResult) => {
  expect(result).toMatchObject({ ok: true })
  expect(result.ok && (await result.undo?.())).toMatchObject({ ok: true })
}

test('the account is converted into the records that the pages use', () => {
  expect(campaign('cp-1')).toMatchObject({
    groupId: 'pet',
    totals: { ads: 3, spend: 148, orders: 24, metaOrders: 23 },
  })
  expect(data().adSets.map(({ targeting }) => wholeAudienceWords(targeting))).toEqual([
    'United States, United Kingdom, Portugal · 25 to 54 · Likes dogs, cats and pet gifts',
    'Lookalike of your 166 buyers (1%), same countries',
    'United States, United Kingdom · 28 to 60 · Likes home decor and gifts',
    '25 to 54 · Shopped for gifts online in the last 30 days',
    'United States · 22 to 55 · Likes DIY, crafts and mosaics',
  ])
  expect(ad('ad-7')).toMatchObject({ isOn: false, kind: 'image' })
  expect(data().ads.every(({ link, picture }) => link.startsWith('https://') && picture)).toBe(true)
  shop.setAdSetRange('last_7d_and_today')
  expect(shop.getSnapshot().rangeAds?.[0]?.totals).toMatchObject({ ads: 1, spend: 26, orders: 5 })
})

test('ad sets split a new budget as before, and an undo restores each one', async () => {
  const result = await shop.setBudget('cp-1', 18)
  expect([campaign('cp-1')?.budget, ...budgets()]).toEqual([18, 12, 6, 5, 3, 5])
  await undo(result)
  expect([campaign('cp-1')?.budget, ...budgets()]).toEqual([12, 8, 4, 5, 3, 5])
  expect(await shop.setBudget('nothing', 18)).toEqual({ ok: false, why: 'nothing' })
})

test('creatives of the Library become paused ads with the words of the best running one', async () => {
  const items = ['one', 'two', 'three'].map((id) => libraryItemOf(id))
  await shop.queueCreatives(items, 'as-1')
  await shop.queueCreatives(items.slice(0, 2), 'as-1')
  await shop.queueCreatives(items.slice(0, 1), 'as-2')
  const [row] = shop.getSnapshot().pending.filter(({ adsetId }) => adsetId === 'as-1')
  shop.updatePending(row?.id ?? '', 'text', 'See http://old.example')
  expect(await shop.publishAll('as-1')).toMatchObject({ made: 3, refused: 0 })

  const made = data().ads.filter(({ creativeId }) => creativeId.length > 2 && creativeId !== 'c-')
  const fresh = made.filter(({ id }) => id.startsWith('ad-n'))
  const { headline, link } = ad('ad-1') ?? {}
  expect(fresh).toMatchObject([
    { creativeId: 'one', isOn: false, headline, link, text: `See ${link}` },
    { creativeId: 'two', isOn: false, headline, text: ad('ad-1')?.text },
    { creativeId: 'three', isOn: false },
  ])
  const { pending, justPublished } = shop.getSnapshot()
  expect(pending.map(({ adsetId }) => adsetId)).toEqual(['as-2'])
  expect(justPublished).toMatchObject([{ adsetId: 'as-1', ads: [{}, {}, {}] }])
  await shop.dismissBatches('as-1', [justPublished[0]?.id ?? ''])
  expect(shop.getSnapshot().justPublished).toEqual([])
})

test('a creative can be published immediately if it and an ad set exist', async () => {
  const result = await shop.attach('c-1', 'cp-2')
  const [made] = data().ads.filter(
    ({ creativeId, adsetId }) => creativeId === 'c-1' && adsetId === 'as-3',
  )
  expect(made).toMatchObject({ isOn: false, headline: 'Four coasters in sea-glass tones' })
  await undo(result)
  expect(data().ads).toHaveLength(7)
  expect(shop.getSnapshot().justPublished).toEqual([])

  expect(await shop.attach('unknown', 'cp-2')).toMatchObject({ why: 'nothing' })
  useCampaignsStore.setState({ adSets: [] })
  expect(await shop.attach('c-1', 'cp-2')).toMatchObject({ why: 'nothing' })
})

test('a running ad prevents the deletion of all ads chosen with it', async () => {
  expect(await shop.deleteAds(['ad-6', 'ad-1'])).toMatchObject({
    result: { why: 'refused' },
    deletedIds: [],
    activeIds: ['ad-1'],
  })
  expect((await shop.deleteAds(['ad-6'])).deletedIds).toEqual(['ad-6'])
  expect(data().ads).toHaveLength(6)
})

test('the last switch of an ad counts, and only a real change is logged', async () => {
  const wishes = [
    { adId: 'ad-7', on: true },
    { adId: 'ad-7', on: false },
  ]
  expect((await shop.switchAds(wishes)).result).toMatchObject({ why: 'nothing' })
  await shop.switchAds([{ adId: 'ad-7', on: true }])
  expect(ad('ad-7')?.isOn).toBe(true)
  expect(data().events[0]).toMatchObject({ adId: 'ad-7', on: true, you: true })
})

test('a campaign for a creative runs at once, and its undo leaves what came later', async () => {
  const input = { name: 'Pet Portrait for spring', dailyBudget: 9, creative: libraryItemOf('one') }
  const made = await shop.addCampaign(input)
  expect(made).toMatchObject({ campaignId: 'cp-x1', adsetId: 'as-cp-x1' })
  expect(campaign('cp-x1')).toMatchObject({ groupId: 'pet', status: 'learning', budget: 9 })
  expect(ad('ad-cp-x1')).toMatchObject({ isOn: true, creativeId: 'one' })
  expect(await shop.createCampaign(input)).toMatchObject({ why: 'refused' })
  const empty = await shop.createCampaign({ name: 'Vases', dailyBudget: 9 })
  expect(data().ads).toHaveLength(8)
  expect(addPending('as-cp-x2', 'c-2')?.link).toMatch(/./)

  await shop.setBudget('cp-1', 18)
  await undo(made)
  await undo(empty)
  expect(data().campaigns).toHaveLength(3)
  expect(campaign('cp-1')?.budget).toBe(18)
})

test('a campaign that was taken out of its group stays in the account', async () => {
  const result = await shop.moveCampaign('cp-3', ALL_CAMPAIGNS_GROUP)
  expect(campaign('cp-3')?.groupId).toBe(ALL_CAMPAIGNS_GROUP)
  await undo(result)
  expect(campaign('cp-3')?.groupId).toBe('kit')
})

test('a copy starts paused and with no figures', async () => {
  await shop.copyAd('ad-7', 'as-4')
  expect(ad('ad-c1')).toMatchObject({ isOn: false, adsetId: 'as-4', totals: { spend: 0 } })
  await shop.copyAd('ad-7', 'as-1')
  expect(ad('ad-c2')?.link).toBe(ad('ad-7')?.link)
  expect(await shop.copyAd('ad-7', 'as-3')).toMatchObject({ why: 'refused' })
})

test('an ad can be switched on and off, and is turned on only once if it is listed twice', () => {
  toggleAd('ad-1')
  expect(ad('ad-1')?.isOn).toBe(false)
  toggleAd('ad-1')
  expect(ad('ad-1')?.isOn).toBe(true)
  expect(toggleAd('unknown')).toMatchObject({ why: 'nothing' })
  expect(turnOnAds(['ad-6', 'ad-6', 'ad-1']).moved).toMatchObject([{ adId: 'ad-6' }])
  expect(useCampaignsStore.getState().events).toHaveLength(3)
})

test('picked creatives are listed again, each with the words of the ad set', () => {
  expect(addPending('as-1', 'c-2')).toMatchObject({ id: 'pd-1', headline: ad('ad-1')?.headline })
  expect(addPending('unknown', 'c-2')).toBeNull()
  expect(pickCreatives('as-1', ['c-2', libraryItemOf('one')])).toMatchObject({ ok: true })
  expect(pickCreatives('as-1', [])).toMatchObject({ why: 'nothing' })
  const { pending } = shop.getSnapshot()
  expect(pending.map(({ creativeId }) => creativeId)).toEqual(['c-2', 'one', 'c-2'])
})

test('the campaigns of earlier seasons are added once, each to its group', () => {
  seedMoreCampaigns()
  seedMoreCampaigns()
  expect([data().campaigns.length, data().adSets.length]).toEqual([15, 26])
  expect(campaign('cp-m12')).toMatchObject({ groupId: 'sunset', status: 'paused' })
  useCampaignsStore.reset()
  expect(data().campaigns).toHaveLength(3)
})
