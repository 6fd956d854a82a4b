import { expect, test } from 'vitest'
import { AdChangeSchema } from './ad-change.ts'

test.each([
  [{ action: 'pause', adId: '1' }, []],
  [
    { action: 'pause', campaignId: '1', adsetId: '2' },
    ['adId: A pause names exactly one of campaignId, adsetId or adId'],
  ],
  [{ action: 'budget', adsetId: '2', dailyBudget: 20 }, []],
  [
    { action: 'budget', adId: '1' },
    [
      'adId: A budget names the campaignId or the adsetId that holds the budget',
      'dailyBudget: A budget carries the daily budget',
    ],
  ],
  [
    { action: 'duplicate', dailyBudget: 20 },
    ['dailyBudget: A duplicate carries no daily budget', 'adId: A duplicate names the ad to copy'],
  ],
  [{ action: 'publish', adsetId: '2', publish: { adsetId: '2', name: 'Mug' } }, []],
  [
    { action: 'publish', adsetId: '3', publish: { adsetId: '2' } },
    ["adsetId: The ad set of a publish is the render's, or left out"],
  ],
])('%j is refused with %j', (change, refusals) => {
  const issues = AdChangeSchema.safeParse(change).error?.issues ?? []
  expect(issues.map(({ path, message }) => `${path.join('.')}: ${message}`)).toEqual(refusals)
})
