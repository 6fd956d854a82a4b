import { expect, test } from 'vitest'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import { installAds } from '../../testing/stand-in-ads.ts'
import { makingLead } from './making-lead.ts'
import { runningWork } from './running-work.ts'

test('running campaigns come before paused ones, and the highest spend first', async () => {
  const { account } = installAds([{ id: 's', budget: 20, ads: [] }])
  const [first] = account.campaigns
  if (!first) throw new Error('The account has one campaign.')
  const campaign = (id: string, status: 'active' | 'paused', spend: number) => ({
    ...first,
    id,
    status,
    metrics: { ...first.metrics, spend, purchaseValue: spend * 2, purchases: 3 },
  })
  account.campaigns = [
    campaign('off', 'paused', 900),
    campaign('small', 'active', 60),
    campaign('large', 'active', 90),
  ]
  await campaigns().load()
  const { meta, campaigns: rows } = runningWork()
  expect(meta).toBe('2 of 3 campaigns active')
  expect(rows.map(({ id }) => id)).toEqual(['large', 'small', 'off'])
  expect(rows[0]).toMatchObject({ value: '$90', note: expect.stringContaining('2') })
})

test('of several waiting runs, one with key frames to approve opens first', () => {
  const [frames, videos] = [{ stop: 'frames' }, { stop: 'videos' }] as const
  expect(makingLead([videos, frames])).toBe(frames)
  expect(makingLead([videos])).toBe(videos)
  expect(makingLead([])).toBeUndefined()
})
