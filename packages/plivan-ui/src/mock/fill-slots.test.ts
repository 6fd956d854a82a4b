import { expect, onTestFinished, test } from 'vitest'
import { getAdapters } from '../core/adapters/registry.ts'
import { api } from '../core/api/api.ts'
import { installServer, refusal } from '../testing/stand-in-bridge.ts'
import { fillSlots } from './fill-slots.ts'

const fill = (feature: string) => onTestFinished(fillSlots([feature]))

test('replacing one part of the ad account replaces all of it, and changes nothing in the real shop', async () => {
  const asked: string[] = []
  installServer((request) => {
    asked.push(request)
    return refusal(500, 'INTERNAL')
  })
  // If the ad account is not replaced, requests for the website still go to the real shop.
  fill('credits')
  await api.storefront.rotate().catch(() => {})
  expect(asked.splice(0)).toContain('POST /api/storefront/rotate')

  fill('suggestions')
  expect(getAdapters().campaigns.getSnapshot().data?.campaigns[0]?.name).toContain('Pet')

  const outside = expect.objectContaining({ message: expect.stringContaining('sample shop') })
  await expect(api.meta.setBudget({ id: 'c', dailyBudget: 5 })).rejects.toEqual(outside)
  // These are the same sales as on the Data page, not those of the real account.
  const { totals, previous } = await api.meta.overview()
  expect(totals?.purchaseValue).toBeGreaterThan(previous?.purchaseValue ?? Infinity)
  // The server's assistant does not know these campaigns.
  const changed = await api.assistant.ask({ message: 'Raise the budget of Pet lovers · Reels' })
  expect(changed.lane).toBe('campaign_change')
  const told = await api.assistant.ask({ message: 'What did my ads sell last week?' })
  expect(told.text).toContain('**Pet lovers · Reels** carries the account')
  // Calendar and follow-ups belong to the ad account: both show its campaigns, and follow-ups
  // switch its ads.
  await expect(api.storefront.rotate()).rejects.toEqual(outside)
  const { calendar, retargeting } = getAdapters()
  expect(retargeting.getSnapshot().flows.length).toBeGreaterThan(0)
  expect(calendar.getSnapshot().items.length).toBeGreaterThan(0)
  expect(asked).toEqual([])
})
