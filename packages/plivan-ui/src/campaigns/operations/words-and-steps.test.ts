import { expect, test } from 'vitest'
import { adAccountOf } from '../../testing/ad-account.ts'
import { standingOf } from '../entry/account-steps.ts'
import { budgetSteps } from './budget-steps.ts'
import { switchedAdsToast } from './switched-ads-toast.ts'

const ad = (name: string, on: boolean, reason = '') => ({
  adId: name,
  name,
  campaignId: 'c',
  on,
  reason,
})
const SOON = 'Meta applies it within minutes'

test.each([
  [[ad('A', true)], [], `A is on · ${SOON}`],
  [[ad('A', true), ad('B', false), ad('C', false)], [], `Turned on 1 ad · Paused 2 ads · ${SOON}`],
  [
    [ad('A', true), ad('B', true)],
    [ad('C', true, 'It shouts')],
    'Turned on 2 ads · C could not be turned on · It shouts',
  ],
  [
    [],
    [ad('A', true, 'Busy'), ad('B', false, 'Busy'), ad('C', true, 'Busy'), ad('D', true)],
    'A, C could not be turned on · Busy · B could not be paused · Busy · D could not be turned on',
  ],
])('switched ads are summed up in one line', (moved, failed, words) => {
  expect(switchedAdsToast({ moved, failed })).toBe(words)
})

const campaign = (dailyBudget: number | null) => ({ id: 'c', name: 'C', dailyBudget })
const adSet = (id: string, dailyBudget: number | null, campaignId = 'c') => ({
  id,
  name: id,
  campaignId,
  dailyBudget,
})

test.each([
  ['its own budget', campaign(20), [adSet('a', 10)], [60]],
  [
    'shares as before',
    campaign(null),
    [adSet('a', 10), adSet('b', 30), adSet('x', 9, 'd')],
    [15, 45],
  ],
  ['shares to the cent', campaign(null), ['a', 'b', 'd'].map((id) => adSet(id, 7)), [20, 20, 20]],
  [
    'shares that add up',
    campaign(null),
    ['a', 'b', 'd'].map((id, at) => adSet(id, [7, 7, 9][at] ?? 0)),
    [18.26, 18.26, 23.48],
  ],
  ['no daily budget', campaign(null), [adSet('a', null)], []],
])('a new budget for a campaign with %s', (_, { id, name, dailyBudget }, adSets, amounts) => {
  expect(budgetSteps({ id, name, dailyBudget }, adSets, 60).map(({ to }) => to)).toEqual(amounts)
})

test.each([
  // The ad runs as soon as Meta has reviewed it.
  ['PENDING_REVIEW', 'open', 'open'],
  ['archived', 'done', 'open'],
  ['active', 'open', 'done'],
])('whether a pause or a start is done for an ad that is %s at Meta', (status, pause, turnOn) => {
  const account = adAccountOf([{ id: 's', budget: 20, ads: [{ id: 'a' }] }])
  const tree = { ...account, ads: account.ads.map((one) => ({ ...one, status })) }
  const step = { kind: 'status', id: 'a', name: 'A' } as const
  expect([
    standingOf({ ...step, from: 'active', to: 'paused' }, tree),
    standingOf({ ...step, from: 'paused', to: 'active' }, tree),
  ]).toEqual([pause, turnOn])
})
