import { beforeEach, expect, test } from 'vitest'
import { campaignById, useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { mockCreativeStyles } from '../shop/creative-styles.ts'
import { mockProducts } from '../shop/products.ts'
import { mockDaily } from './daily-items.ts'
import { receiptOf } from './daily-words.ts'
import { useAutonomyStore, useDoneLogStore } from './done-log-store.ts'
import { createMockAutonomyAdapter } from './mock-autonomy.ts'
import { dailyContext } from './picks.ts'

const adapter = createMockAutonomyAdapter()
const budget = () => campaignById(useCampaignsStore.getState(), 'cp-1')?.budget
const daily = () => adapter.getSnapshot().daily.map(({ id }) => id)

beforeEach(() => {
  useCampaignsStore.reset()
  useAutonomyStore.reset()
  useDoneLogStore.reset()
})

test('a budget is raised after an approval, and can be lowered again by an undo', async () => {
  expect(await adapter.start('d-5')).toMatchObject({
    kind: 'review',
    receipt: {
      title: 'Raise the daily budget of Pet lovers · Reels',
      rows: [
        ['Daily budget', '$12 a day', '$18 a day'],
        ['Spend a week', '≈ $84', '≈ $126'],
        ['Orders a week', '≈ 14', '≈ 21 at $6.10 each'],
      ],
    },
  })
  expect(budget()).toBe(12)
  await adapter.approve('d-5')
  expect(budget()).toBe(18)
  expect(await adapter.approve('d-5')).toMatchObject({ ok: false })

  const { log, done } = adapter.getSnapshot()
  expect(done['d-5']).toBe(true)
  await adapter.undo(log[0]?.id ?? '')
  expect(budget()).toBe(12)
  expect(adapter.getSnapshot()).toMatchObject({ done: {}, logMeta: '0 today, 1 undone' })
  expect(daily()).toContain('d-5')
})

test('starting another suggestion opens a chat or a mission', async () => {
  expect(await adapter.start('d-2')).toMatchObject({ kind: 'generate' })
  expect(await adapter.start('d-4')).toMatchObject({
    kind: 'mission',
    mission: 'ads',
    context: { creativeId: 'c-1', campaignId: 'cp-2' },
  })
})

test('within its limits the shop acts by itself, and not again after an undo', async () => {
  await adapter.setLevel('budgets', 'act')
  expect(await adapter.autoRun()).toBe(1)
  expect(adapter.getSnapshot().done['d-5']).toBe('auto')
  await adapter.undo('d-5')
  expect(await adapter.autoRun()).toBe(0)
})

test('a postponed pick stays hidden, and the operator’s own tasks can be ticked off', async () => {
  await adapter.putOff('d-1')
  expect(daily()).not.toContain('d-1')
  const own = await adapter.addOwn({ title: ' Call the printer ', due: 'Friday' })
  expect(own).toMatchObject({ task: 'Call the printer', sub: 'Added by you · friday' })
  const id = own?.id ?? ''
  await adapter.start(id)
  expect(adapter.getSnapshot()).toMatchObject({ done: { [id]: true }, putOffCount: 1 })
  await adapter.undo(id)
  expect(adapter.getSnapshot().done).toEqual({})
})

test('drafts are numbered consecutively, and the newest comes first', async () => {
  const titles = () => adapter.getSnapshot().drafted.map(({ title }) => title)
  await adapter.approve('d-1')
  expect(titles()).toEqual([
    'Pet Portrait Mosaic · Valentine’s · 2',
    'Pet Portrait Mosaic · Valentine’s · 1',
  ])
  await adapter.approve('d-2')
  const numbers = adapter.getSnapshot().drafted.map(({ id }) => Number(id.slice(2)))
  expect(numbers).toEqual(numbers.toSorted((a, b) => b - a))
  expect(numbers).toHaveLength(6)
})

test('a receipt stays readable without the campaign or the flow that it names', () => {
  const empty = { campaigns: { campaigns: [], creatives: [] }, retargeting: { flows: [] } }
  for (const item of mockDaily) {
    const { title, rows } = receiptOf(item, { ...dailyContext(), ...empty })
    expect([title, ...rows.flat()].join(' ')).not.toMatch(/undefined|NaN/)
  }
})

test('each product offers only kinds of videos that exist', () => {
  const { productTypes, videoTypes, moreVideoTypes } = mockCreativeStyles
  const kinds = [...videoTypes, ...moreVideoTypes].map(({ id }) => id)
  expect(Object.keys(productTypes)).toEqual(mockProducts.map(({ id }) => id))
  expect(kinds).toEqual(
    expect.arrayContaining(
      Object.values(productTypes)
        .flat()
        .map(({ id }) => id),
    ),
  )
})
