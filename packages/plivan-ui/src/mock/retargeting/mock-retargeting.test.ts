import { beforeEach, expect, test } from 'vitest'
import { triggerPeople } from '../../flows/records/panel.ts'
import { createMockRetargetingAdapter } from './mock-retargeting.ts'
import { useRetargetingStore } from './retargeting-store.ts'

const shop = createMockRetargetingAdapter()
beforeEach(() => useRetargetingStore.reset())

const flow = (wanted: string) => {
  const found = shop.getSnapshot().flows.find(({ id }) => id === wanted)
  if (!found) throw new Error(`No flow ${wanted}`)
  return found
}
const project = 'sea-and-glass'

test('turning a flow on can be undone once', async () => {
  const result = await shop.turnOn('rt-ads', true)
  expect(shop.getSnapshot()).toMatchObject({ status: { 'rt-ads': 'live' }, fresh: 'rt-ads' })
  expect(await shop.turnOn('rt-ads')).toMatchObject({ why: 'nothing' })
  expect(result.ok && (await result.undo?.())).toMatchObject({ ok: true })
  expect(shop.getSnapshot().status['rt-ads']).toBe('draft')
  expect(await shop.undoTurnOn('rt-ads')).toMatchObject({ why: 'nothing' })
})

test('steps change, each only as its kind allows', async () => {
  const at = flow('rt-checkout').steps.findIndex(({ t }) => t === 'wait')
  expect(await shop.setWait('rt-checkout', at, 0, 'days')).toMatchObject({ ok: true })
  expect(flow('rt-checkout').steps[at]).toMatchObject({ title: 'Wait 1 day', n: 1 })
  expect(await shop.setWait('rt-checkout', at + 1, 2, 'days')).toMatchObject({ why: 'nothing' })

  const { title } = flow('rt-checkout').steps[at + 1] ?? {}
  const write = (words: string) => shop.setStepText('rt-checkout', at + 1, { title: words })
  expect(await write(title ?? '')).toMatchObject({ why: 'nothing' })
  expect(await write('Still yours')).toMatchObject({ ok: true })
  expect(flow('rt-checkout').steps[at + 1]?.title).toBe('Still yours')
})

test('an event starts a flow, and its people are counted', async () => {
  const event = (name: string) => ({ projectId: project, event: name, title: name })
  await shop.setTrigger('rt-back', event('enter_product'))
  expect(triggerPeople(shop.getSnapshot().panel, flow('rt-back'))?.count).toBe(412)
  await shop.setTrigger('rt-back', event('unheard_of'))
  expect(triggerPeople(shop.getSnapshot().panel, flow('rt-back'))?.count).toBe(0)
  expect(await shop.setTrigger('rt-ads', event('app_open'))).toMatchObject({ why: 'nothing' })

  await shop.loadPanelEvents(project, ' ORDER ')
  const [found] = Object.values(shop.getSnapshot().panel?.events ?? {})
  expect(found?.events.map(({ name }) => name)).toEqual(['order_payment_received'])
})

test('a flow can be created empty', async () => {
  const made = await shop.createFlow(null)
  expect(made).toMatchObject({ ok: true, route: expect.stringContaining('rt-x7') })
  expect(flow('rt-x7')).toMatchObject({ status: 'draft', steps: [] })
})
