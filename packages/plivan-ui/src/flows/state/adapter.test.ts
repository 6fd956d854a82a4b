import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import {
  CreateFlowSchema,
  type UpdateFlow,
  UpdateFlowSchema,
} from '@plivan/contract/records/flow.ts'
import { SetMetaStatusSchema } from '@plivan/contract/records/meta-write.ts'
import { beforeEach, expect, test } from 'vitest'
import { resetLocalState } from '../../core/sign-out.ts'
import { adAccountOf } from '../../testing/ad-account.ts'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { retargeting } from '../entry/retargeting.ts'
import { isFlowLive } from '../entry/snapshot.ts'
import { retargetingHead } from '../records/head.ts'
import { testSendToast } from './test-send.ts'

type Flow = { id: string; status?: string; ads?: object | null | undefined }
type Answer = PlivanResponse | Promise<PlivanResponse> | undefined

let flows: Flow[]
/** The writes that the server received, in order. */
let writes: string[]
/** Overrides the server's answer to a request. */
let instead: (request: string, body: unknown) => Answer

const FLOW = {
  template: 'rt-checkout',
  name: 'Abandoned checkout',
  trigger: 'Someone starts a checkout',
  channels: ['email'],
  status: 'draft',
  why: '',
  steps: [
    { t: 'trigger', title: 'Someone starts a checkout' },
    { t: 'wait', title: 'Wait 1 hour', n: 1, unit: 'hours' },
    { t: 'email', title: 'Hello', body: ['Hi'] },
  ],
  triggerDef: { projectId: 'p', event: 'checkout' },
}

const ADS = {
  ...FLOW,
  template: 'rt-ads',
  channels: ['ads'],
  ads: { campaignId: 'c', dailyBudget: 5, creative: { renderId: 'r', url: 'u' } },
}

function change(id: string, body: UpdateFlow) {
  flows = flows.map((flow) =>
    flow.id === id ? { ...flow, ...body, ads: { ...flow.ads, ...body.ads } } : flow,
  )
  return answer(flows.find((flow) => flow.id === id))
}

function serve(request: string, body: unknown) {
  const [method, path = ''] = request.split(' ')
  if (request === 'GET /api/flows') return answer({ flows })
  if (method === 'GET') return refusal(404, 'NOT_FOUND')
  writes.push(`${request} ${JSON.stringify(body)}`)
  if (request === 'POST /api/flows') {
    const flow = { id: `flow-${flows.length + 1}`, ...CreateFlowSchema.parse(body) }
    flows = [...flows, flow]
    return answer(flow)
  }
  if (method === 'PATCH') return change(path.split('/')[3] ?? '', UpdateFlowSchema.parse(body))
  return answer({ ok: true, dryRun: false })
}

beforeEach(async () => {
  flows = []
  writes = []
  instead = () => undefined
  installServer((request, body) => instead(request, body) ?? serve(request, body))
})

const flow = (id: string) => {
  const data = retargeting().getSnapshot()
  const found = data.flows.find((candidate) => candidate.id === id)
  if (!found) throw new Error(`No flow ${id}`)
  return { ...found, live: isFlowLive(data, found) }
}

test('turning a flow on, off and on is saved in order, and its status never jumps', async () => {
  flows = [{ id: 'f', ...FLOW }]
  await retargeting().load()
  const waiting: ReturnType<typeof deferred<void>>[] = []
  instead = (request, body) => {
    if (!request.startsWith('PATCH')) return undefined
    const turn = deferred<void>()
    waiting.push(turn)
    return turn.promise.then(async () => serve(request, body) ?? answer({}))
  }
  const presses = [retargeting().turnOn('f'), retargeting().turnOff('f'), retargeting().turnOn('f')]
  for (const at of presses.keys()) {
    await expect.poll(() => waiting.length).toBe(at + 1)
    expect(flow('f').live).toBe(true)
    waiting[at]?.resolve()
    await presses[at]
  }
  expect(flow('f').live).toBe(true)
  expect(writes.map((write) => /live|off/.exec(write)?.[0])).toEqual(['live', 'off', 'live'])
})

test('a flow without an event asks for one, and writes nothing', async () => {
  await retargeting().load()
  expect(await retargeting().turnOn('rt-checkout', true)).toMatchObject({
    why: 'refused',
    message: 'Pick the event that starts it first',
  })
  expect(writes).toEqual([])
})

test('undoing a turn-on restores the earlier status', async () => {
  flows = [{ id: 'f', ...FLOW }]
  await retargeting().load()
  const result = await retargeting().turnOn('f', true)
  expect(retargeting().getSnapshot().fresh).toBe('f')
  expect(result.ok && (await result.undo?.())).toMatchObject({ ok: true })
  expect(flow('f').status).toBe('draft')
  expect(await retargeting().undoTurnOn('f')).toMatchObject({ why: 'nothing' })
})

test('if the answer is lost, the server’s list shows whether a flow was turned on', async () => {
  flows = [{ ...FLOW, id: 'f' }]
  await retargeting().load()
  instead = (request, body) => {
    if (!request.startsWith('PATCH')) return undefined
    void change('f', UpdateFlowSchema.parse(body))
    return Promise.reject(new Error('The connection broke'))
  }
  expect(await retargeting().turnOn('f')).toMatchObject({ ok: true })
  expect(
    retargeting()
      .getSnapshot()
      .flows.find(({ id }) => id === 'f')?.status,
  ).toBe('live')

  instead = (request) =>
    request.startsWith('PATCH') ? Promise.reject(new Error('The connection broke')) : undefined
  expect(await retargeting().turnOff('f')).toMatchObject({ why: 'unknown' })
})

test('the first edit of a template makes a draft, with the same step open', async () => {
  await retargeting().load()
  retargeting().selectStep('rt-checkout', 2)
  // A second press while the first change is being saved has no effect.
  const press = () => retargeting().setWait('rt-checkout', 1, 3, 'hours')
  expect(await Promise.all([press(), press()])).toMatchObject([{ ok: true }, { why: 'nothing' }])
  expect(writes).toHaveLength(1)
  const { flows: shown, selected } = retargeting().getSnapshot()
  expect(shown.filter(({ template }) => template === 'rt-checkout')).toMatchObject([
    { id: 'flow-1', status: 'draft' },
  ])
  expect(selected['flow-1']).toBe(2)
  expect(flow('flow-1').steps[1]).toMatchObject({ title: 'Wait 3 hours', n: 3 })
})

test('an edit leaves what a colleague has changed since the flow was read', async () => {
  flows = [{ ...FLOW, id: 'f' }]
  await retargeting().load()
  const theirs = { t: 'email', title: 'Theirs', body: ['Hi'] }
  change('f', { steps: [...FLOW.steps.slice(0, 2), theirs] })
  expect(await retargeting().setWait('f', 1, 2, 'days')).toMatchObject({ ok: true })
  expect(flow('f').steps).toMatchObject([{}, { title: 'Wait 2 days' }, { title: 'Theirs' }])

  // If the flows cannot be reloaded, the edit fails, because it might undo a colleague's change.
  instead = (request) =>
    request === 'GET /api/flows' ? refusal(503, 'UPSTREAM_UNAVAILABLE', 'No answer') : undefined
  expect(await retargeting().setWait('f', 1, 5, 'days')).toMatchObject({ ok: false })
  expect(writes).toHaveLength(1)
})

test('two members who begin the same flow at the same time share one', async () => {
  await retargeting().load()
  const theirs = { id: 'theirs', ...FLOW }
  instead = (request) => {
    if (request !== 'POST /api/flows') return undefined
    flows = [theirs]
    const details = { flowId: 'theirs' }
    return answer({ error: { code: 'DUPLICATE', message: 'There is one', details } }, 409)
  }
  expect(await retargeting().setWait('rt-checkout', 1, 2, 'days')).toMatchObject({ ok: true })
  expect(flow('theirs').steps).toMatchObject([{}, { title: 'Wait 2 days' }, { title: 'Hello' }])
  expect(await retargeting().createFlow('rt-checkout')).toEqual({
    ok: true,
    route: '/retargeting/theirs',
  })
  // There is a different step at this index now.
  expect(await retargeting().testSend('theirs', 1, 'email')).toMatchObject({ why: 'nothing' })
})

test('a first edit is saved even if the answer that creates its draft is lost', async () => {
  await retargeting().load()
  instead = (request, body) => {
    if (request !== 'POST /api/flows') return undefined
    flows = [{ id: 'f', ...CreateFlowSchema.parse(body) }]
    return Promise.reject(new Error('The connection broke'))
  }
  expect(await retargeting().setWait('rt-checkout', 1, 3, 'hours')).toMatchObject({ ok: true })
  expect(JSON.stringify(flow('f'))).toContain('"n":3')
})

test('a run without an answer is looked up before it is repeated', async () => {
  flows = [{ id: 'f', ...ADS }]
  await retargeting().load()
  let runs = 0
  instead = (request) => {
    if (!request.endsWith('/ads/run')) return undefined
    runs += 1
    return refusal(503, 'UPSTREAM_UNAVAILABLE', 'No answer')
  }
  expect(await retargeting().runAds('f')).toMatchObject({ why: 'unknown' })
  const made = { adsetId: 's', adId: 'a', lastRunAt: '2026-03-02T09:00:00Z' }
  flows = [{ id: 'f', ...ADS, ads: { ...ADS.ads, ...made } }]
  expect(await retargeting().runAds('f')).toMatchObject({ ok: true })
  expect(runs).toBe(1)
})

test('a run waits for the budget that was typed just before it', async () => {
  flows = [{ id: 'f', ...ADS }]
  await retargeting().load()
  const stored = deferred<void>()
  const order: string[] = []
  instead = (request, body) => {
    if (request.startsWith('PATCH')) {
      return stored.promise.then(() => {
        order.push('budget')
        return change('f', UpdateFlowSchema.parse(body))
      })
    }
    if (!request.endsWith('/ads/run')) return undefined
    order.push('run')
    return answer({ flow: flows[0], notes: [], dryRun: false })
  }
  const pressed = [retargeting().setAds('f', { dailyBudget: 9 }), retargeting().runAds('f')]
  setTimeout(stored.resolve, 50)
  expect(await Promise.all(pressed)).toMatchObject([{ ok: true }, { ok: true }])
  expect(order).toEqual(['budget', 'run'])
})

test('ads that Meta does not switch on leave the flow as it was', async () => {
  const made = { ...ADS, ads: { ...ADS.ads, adsetId: 's', adId: 'a' } }
  flows = [{ id: 'f', ...made, status: 'off' }]
  await retargeting().load()
  instead = (request) =>
    request === 'POST /api/meta/status' ? refusal(502, 'UPSTREAM_REJECTED', 'Not now') : undefined
  expect(await retargeting().turnOn('f')).toMatchObject({ ok: false, message: 'Not now' })
  expect(flow('f')).toMatchObject({ status: 'off', live: false })

  let patches = 0
  instead = (request) => {
    if (request === 'POST /api/meta/status') return answer({ ok: true, dryRun: true })
    patches += request.startsWith('PATCH') ? 1 : 0
    return patches > 1 ? refusal(500, 'INTERNAL', 'Busy') : undefined
  }
  // Both attempts to restore the status fail, and the result says so.
  expect(await retargeting().turnOn('f')).toMatchObject({ ok: false, why: 'refused' })
  expect(patches).toBe(3)
  expect(flow('f').live).toBe(true)
})

test('if a flow’s ad was deleted at Meta, turning it on runs another or a new one', async () => {
  const made = { ...ADS, ads: { ...ADS.ads, adsetId: 's', adId: 'a' } }
  flows = [{ id: 'f', ...made, status: 'off' }]
  let there = ['a']
  let on: string[] = []
  instead = (request, body) => {
    if (request.startsWith('GET /api/meta/campaigns')) {
      const ads = there.map((id) => ({ id, on: on.includes(id) }))
      return answer(adAccountOf([{ id: 's', budget: 12, on: on.includes('s'), ads }]))
    }
    if (request.endsWith('/ads/run')) {
      there = ['new']
      on = ['s', 'new']
      return answer({ flow: flows[0], notes: [], dryRun: false })
    }
    if (request !== 'POST /api/meta/status') return undefined
    const { id, status } = SetMetaStatusSchema.parse(body)
    if (id !== 's' && !there.includes(id)) return refusal(502, 'UPSTREAM_REJECTED', 'Unknown')
    on = status === 'active' ? [...on, id] : on.filter((other) => other !== id)
    return answer({ ok: true, dryRun: false })
  }
  await retargeting().load()
  expect(flow('f')).toMatchObject({ live: false, ads: { adId: 'a', dailyBudget: 12 } })

  // The page still lists the deleted ad.
  there = ['copy']
  expect(await retargeting().turnOn('f')).toMatchObject({ ok: true })
  expect(on).toEqual(['copy', 's'])
  expect(flow('f')).toMatchObject({ live: true, ads: { adId: 'copy' } })

  await retargeting().turnOff('f')
  there = []
  expect(await retargeting().turnOn('f')).toMatchObject({ ok: true })
  expect(flow('f')).toMatchObject({ live: true, ads: { adId: 'new' } })
})

test('figures that could not be read do not show as zero, and load by themselves later', async () => {
  flows = [{ id: 'f', ...FLOW, status: 'live' }]
  let isOut = true
  const total = { orders: 2, recovered: 80, back: 2, reached: 9 }
  instead = (request) => {
    if (!request.startsWith('GET /api/flows/')) return undefined
    if (isOut) return refusal(500, 'INTERNAL')
    if (request.startsWith('GET /api/flows/results')) {
      return answer({ total, previous: total, flows: [], rule: '', since: '' })
    }
    return request === 'GET /api/flows/f/sends'
      ? answer({ emails: 4, sms: 0, sends: 4, delivered: 4, steps: [] })
      : answer({ items: [] })
  }
  const shown = () => retargetingHead(retargeting().getSnapshot()).cells.map(({ value }) => value)
  await retargeting().load()
  expect(shown()).toEqual(['-', '-', '-', '-'])
  isOut = false
  await expect.poll(shown, { timeout: 4000 }).toEqual(['$80', '2', '4', '$20.00'])
})

test('events are listed page by page, including those without a count', async () => {
  const pages = new Map([
    ['0', [{ name: 'rare' }, { name: 'often', volume: 9 }, { name: 'secret', hidden: true }]],
    ['3', [{ name: 'often', volume: 9 }, { name: 'last' }]],
  ])
  let refuses = false
  instead = (request) => {
    if (!request.startsWith('GET /api/panel/events')) return undefined
    const offset = /offset=(\d+)/.exec(request)?.[1] ?? '0'
    return refuses
      ? refusal(500, 'INTERNAL', 'Busy')
      : answer({ events: pages.get(offset) ?? [], total: 5, days: 30 })
  }
  const found = () => Object.values(retargeting().getSnapshot().panel?.events ?? {})[0]
  const names = () => found()?.events.map(({ name }) => name)
  await retargeting().loadPanelEvents('p')
  expect([names(), found()?.hasMore]).toEqual([['often', 'rare'], true])

  refuses = true
  await retargeting().loadPanelEvents('p', '', { more: true })
  expect(found()).toMatchObject({ status: 'ready', error: 'Busy', loadingMore: false })
  refuses = false
  await retargeting().loadPanelEvents('p', '', { more: true })
  expect([names(), found()?.hasMore]).toEqual([['often', 'rare', 'last'], false])
})

test('an answer that arrives after a sign-out is dropped', async () => {
  flows = [{ id: 'f', ...FLOW }]
  await retargeting().load()
  const late = deferred<PlivanResponse>()
  instead = (request) => (request.startsWith('PATCH') ? late.promise : undefined)
  const press = retargeting().turnOn('f')
  resetLocalState()
  late.resolve(answer({ id: 'f', ...FLOW, status: 'live' }))
  expect(await press).toMatchObject({ why: 'nothing' })
  expect(retargeting().getSnapshot()).toMatchObject({ flows: [], status: {}, fresh: null })
})

test.each([
  [{ mode: 'log', status: 'sent' }, 'The test was recorded. Sending is switched off.'],
  [{ status: 'suppressed' }, 'The test was not sent: this address has unsubscribed'],
  [{ status: 'skipped' }, 'The test was not sent: this address is not on your test list'],
  [{ status: 'skipped', reason: 'quota' }, 'The test was not sent: quota'],
  [{ status: 'bounced' }, 'The test did not arrive. Check the address and try again.'],
  [{ status: 'queued', to: 'ada@fern.example' }, 'Test sent to ada@fern.example'],
])('a test message with the outcome %j says what happened', (outcome, message) => {
  expect(testSendToast({ mode: 'live', ...outcome })).toMatchObject({ message })
})
