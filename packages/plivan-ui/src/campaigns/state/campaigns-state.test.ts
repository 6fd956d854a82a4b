import { expect, test } from 'vitest'
import { placeCampaigns } from './arrange.ts'
import {
  CAMPAIGNS_FULL_MESSAGE,
  parseCampaignsState,
  serializeCampaignsState,
} from './campaigns-state.ts'
import { fitsSlot } from './stored-values.ts'

const GROUP = {
  id: 'g1',
  name: 'Candles',
  productId: 'candle',
  link: 'https://fern.example',
  art: 'plivan',
  target: 10,
  campaignIds: ['c1'],
}
const PENDING = { id: 'p1', adsetId: 's1', creativeId: 'r1', name: 'Ad', headline: '', text: '' }
const CREATIVE = { id: 'r1', title: 'Ad', art: 'plivan', kind: 'video', status: 'ready' }
const MEDIA = { kind: 'video', src: 'https://files.example/a.webp' }
const ACTIVITY = { kind: 'on', campaignId: 'c1', adId: 'a1', at: '2026-03-02T09:00:00Z', note: '' }

const STORED = {
  groups: { items: [GROUP] },
  thresholds: { winner: 10, leaker: 20 },
  pending: { items: [{ ...PENDING, link: '' }] },
  creatives: { items: [{ ...CREATIVE, media: MEDIA }] },
  activity: { items: [ACTIVITY] },
}

test('a stored value comes back as it was, and empty lists are not stored', () => {
  expect(serializeCampaignsState(parseCampaignsState(STORED))).toEqual(STORED)
  const nothing = { groups: { items: [] }, thresholds: null }
  expect(serializeCampaignsState(parseCampaignsState(undefined))).toEqual(nothing)
})

test('damaged entries are left out, and the others stay', () => {
  const state = parseCampaignsState({
    groups: { items: [{ ...GROUP, id: '' }, GROUP, { id: 'g1', campaignIds: [1, 'c2'] }, 'text'] },
    thresholds: { winner: 10 },
    pending: {
      items: [{ ...PENDING, adsetId: ' ' }, PENDING, { ...PENDING, name: 'Later', pageId: ' x ' }],
    },
    creatives: {
      items: [{ ...CREATIVE, media: { kind: 'video', src: 'http://a.example/b', url: 'data:,' } }],
    },
    activity: { items: [{ ...ACTIVITY, kind: 'liked' }, { ...ACTIVITY, at: '' }, ACTIVITY] },
  })
  expect(state.groups).toMatchObject([GROUP, { name: '', target: 10, campaignIds: ['c2'] }])
  expect(state.thresholds).toBeNull()
  expect(state.pending.map(({ name }) => name)).toEqual(['Ad'])
  expect(state.creatives[0]?.media).toEqual({ kind: 'video', src: null })
  expect(state.activity).toEqual([ACTIVITY])
})

test('a full slot loses old activity first, then media from the end, then decisions, and then refuses', () => {
  const state = parseCampaignsState({
    ...STORED,
    activity: { items: [ACTIVITY, { ...ACTIVITY, note: 'old'.repeat(200) }] },
    creatives: { items: ['r1', 'r2'].map((id) => ({ ...CREATIVE, id, media: MEDIA })) },
  })
  const sizeOf = (value: object) => JSON.stringify(value).length
  const whole = serializeCampaignsState(state)
  const shorter = parseCampaignsState(serializeCampaignsState(state, sizeOf(whole) - 1))
  expect(shorter.activity).toHaveLength(1)
  expect(shorter.creatives.every(({ media }) => media)).toBe(true)

  const decided = sizeOf(serializeCampaignsState(shorter))
  const bare = parseCampaignsState(serializeCampaignsState(state, decided - 1))
  expect(bare.activity).toEqual(shorter.activity)
  expect(bare.creatives.map(({ media }) => media !== undefined)).toEqual([true, false])
  expect(() => serializeCampaignsState(state, 300)).toThrow(CAMPAIGNS_FULL_MESSAGE)
  expect(fitsSlot({ text: 'é'.repeat(10) }, 31)).toBe(true)
  expect(fitsSlot({ text: 'é'.repeat(10) }, 30)).toBe(false)
})

test('a shortened log keeps the last switch and budget of each ad, however old', () => {
  const read = (items: object[]) => parseCampaignsState({ activity: { items } })
  const newest = read(Array.from({ length: 200 }, () => ({ ...ACTIVITY, kind: 'publish' })))
  const notes = ['off', 'on', 'budget', 'off'].map((kind, at) => ({
    ...ACTIVITY,
    kind,
    note: `${at}`,
  }))
  const activity = [...newest.activity, ...read(notes).activity]
  const stored = parseCampaignsState(serializeCampaignsState({ ...newest, activity }))
  expect(stored.activity).toHaveLength(200)
  expect(stored.activity.flatMap(({ note }) => note || [])).toEqual(['0', '1', '2'])

  const switches = newest.activity.map((entry, at) => ({ ...entry, kind: 'on', adId: `b${at}` }))
  const budget = { ...ACTIVITY, kind: 'budget', adId: undefined, note: 'budget' }
  const full = { ...newest, activity: [...read(switches).activity, ...read([budget]).activity] }
  const left = parseCampaignsState(serializeCampaignsState(full)).activity
  expect([left.length, left.at(-1)?.note]).toEqual([200, 'budget'])
})

test('campaigns move to the end of their new group', () => {
  const { groups } = parseCampaignsState({
    groups: {
      items: [
        { ...GROUP, campaignIds: ['c1', 'c2'] },
        { ...GROUP, id: 'g2', campaignIds: ['c3'] },
      ],
    },
  })
  const moved = placeCampaigns(groups, new Map([['c1', 'g2']]))
  expect(moved.map(({ campaignIds }) => campaignIds)).toEqual([['c2'], ['c3', 'c1']])
  expect(placeCampaigns(groups, new Map())).toBe(groups)
})
