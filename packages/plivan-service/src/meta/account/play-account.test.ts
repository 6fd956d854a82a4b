import { expect, test } from 'vitest'
import type { AccountEvent } from './account-change.ts'
import { appealOf } from './appeal.ts'
import { playAccount } from './play-account.ts'

const START = Date.parse('2026-03-02T00:00:00Z')
const DAY_HOURS = 24

const campaign = (id: string, dailyBudget: number | null, times = {}): AccountEvent => ({
  kind: 'campaign',
  campaign: { id, name: id, objective: 'OUTCOME_SALES', dailyBudget, ...times },
})
const adSet = (id: string, campaignId: string, dailyBudget: number | null): AccountEvent => ({
  kind: 'ad-set',
  adSet: { id, campaignId, name: id, dailyBudget, targeting: TARGETING },
})
const ad = (id: string, adsetId: string): AccountEvent => ({
  kind: 'ad',
  ad: {
    id,
    adsetId,
    name: id,
    creative: CREATIVE,
    appeal: appealOf({ cost: 10, clicks: 2 }, 2800),
  },
})
const turn = (on: boolean, ...ids: string[]): AccountEvent => ({ kind: 'switch', ids, on })

const TARGETING = {
  countries: ['US'],
  interests: [],
  customAudiences: [],
  advantageAudience: false,
  publisherPlatforms: [],
  positions: [],
}
const CREATIVE = {
  id: 'creative',
  media: 'image' as const,
  url: '',
  posterUrl: null,
  width: null,
  height: null,
  headline: '',
  text: '',
  description: '',
  link: '',
  pageId: '',
}

/** Two ads, each in its own ad set, share the campaign's 10 dollars a day. */
const SHARED = [
  campaign('c', 1000),
  adSet('s1', 'c', null),
  adSet('s2', 'c', null),
  ad('a', 's1'),
  ad('b', 's2'),
  turn(true, 'a', 'b'),
]
/** One ad in an ad set that has 10 dollars a day. */
const OWN = [campaign('c', null), adSet('s1', 'c', 1000), ad('a', 's1'), turn(true, 'a')]

const NEXT_DAY = new Date(START + DAY_HOURS * 3_600_000).toISOString()
const timed = (times: object) => [campaign('c', null, times), ...OWN.slice(1)]

test.each<[string, AccountEvent[], AccountEvent[], Record<string, number>]>([
  ['nothing', SHARED, [], { a: 10, b: 10 }],
  ['an ad is paused', SHARED, [turn(false, 'a')], { a: 5, b: 15 }],
  ['an ad is deleted', SHARED, [{ kind: 'delete', ids: ['a'] }], { a: 5, b: 15 }],
  ['an ad set is paused', SHARED, [turn(false, 's2')], { a: 15, b: 5 }],
  ['the campaign is paused', OWN, [turn(false, 'c')], { a: 10 }],
  ['the budget is raised', OWN, [{ kind: 'budget', holderId: 's1', dailyBudget: 3000 }], { a: 40 }],
  ['a new ad is published', OWN, [ad('b', 's1')], { a: 20 }],
  ['a new ad is turned on', OWN, [ad('b', 's1'), turn(true, 'b')], { a: 15, b: 5 }],
  ['the campaign begins by itself', timed({ startTime: NEXT_DAY }), [], { a: 10 }],
  ['the campaign ends by itself', timed({ stopTime: NEXT_DAY }), [], { a: 10 }],
  ['the account reaches its cap', OWN, [{ kind: 'spend-cap', cents: 1000 }], { a: 10 }],
])(
  'how ads share two days of budget, with a change after the first day: %s',
  (_, before, after, dollars) => {
    const at = (events: AccountEvent[], hours: number) =>
      events.map((event) => ({
        event,
        createdAt: new Date(START + hours * 3_600_000).toISOString(),
      }))
    const changes = [...at(before, 0), ...at(after, DAY_HOURS)]
    const { spend } = playAccount(changes, START + 2 * DAY_HOURS * 3_600_000)
    const spent = [...spend].map(([id, hours]) => [
      id,
      Math.round(hours.reduce((sum, cents) => sum + cents, 0)) / 100,
    ])
    expect(Object.fromEntries(spent)).toEqual(dollars)
  },
)
