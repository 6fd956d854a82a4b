import { expect, test } from 'vitest'
import type { z } from 'zod'
import { PlivanEventSchema } from '../events.ts'
import { readLeniently } from '../read-leniently.ts'
import { CreditPurchaseOptionsSchema, CreditsSchema } from './credits.ts'
import { flowStepOf, StoredFlowSchema } from './flow.ts'
import { LibraryItemSchema } from './library.ts'
import { QuestionSchema } from './message.ts'
import { MetaWriteSchema } from './meta-write.ts'
import { PlanSchema } from './plan.ts'
import { SessionSchema } from './session.ts'
import { SupportConversationSchema } from './support.ts'
import { TicketSchema } from './ticket.ts'

const AT = '2026-03-02T09:00:00Z'
const dates = { createdAt: AT, updatedAt: AT }

const session = {
  user: { id: 'ada', email: 'ada@fern.example', name: 'Ada' },
  session: { kind: 'web', persistent: null, createdAt: null },
  admin: null,
  productAds: null,
  platform: 'marketplace',
  sendMode: 'dove',
  sendReadiness: { email: 'soon' },
  subscription: { status: 'active' },
}
const reference = {
  for: 'Video 1',
  adId: 'a1',
  brand: 'Reed',
  source: 'planner',
  take: ['the hook'],
}
const plan = {
  id: 'p',
  ticketId: 't',
  requestId: 'r',
  revision: 1,
  status: 'proposed',
  createdAt: AT,
  route: { kind: 'this_ad', more: 1 },
  references: [reference, { ...reference, adId: null }],
  planSteps: [{ skill: 'film', label: 'Film', cost: 'barter' }],
}
const variant = {
  id: 'v',
  ticketId: 't',
  position: 0,
  name: 'Video 1',
  media: 'video',
  step: 'video',
  version: 1,
  status: 'pending',
  music: 'whistled',
  caption: 'sung',
  keyframes: [{ index: 1, role: 'twist', url: 'a.png' }],
  takeCheck: { reference: true, checked: ['cuts', 'smell'] },
  followed: { adId: 'a1', name: 'Mug', purchases: 2.5 },
  ...dates,
}
const ticket = {
  id: 't',
  number: 7,
  title: 'Two videos',
  priority: 'someday',
  revision: 3,
  column: 'parked',
  kind: 'agent',
  adChange: { action: 'rename' },
  execution: { status: 'dozing', creditsHeld: 0, usage: null, failureCode: 'out_of_paint' },
  referenceAsset: { assetId: 'x', name: 'Mug', media: 'hologram' },
  photoProducts: null,
  variants: [variant, { ...variant, id: null }],
  ...dates,
}
const item = {
  id: 'i',
  runId: 'r',
  variantId: 'v',
  name: 'Mug',
  type: 'video',
  media: 'video',
  assetKey: 'video',
  version: 1,
  url: 'https://files.example/mug.mp4',
  kind: 'poem',
  source: 'dream',
  ...dates,
}
const flow = {
  id: 'f',
  template: null,
  name: 'Come back',
  status: 'live',
  steps: [
    { t: 'wait', title: 'Wait a day', n: 1, unit: 'days' },
    { t: 'letter', title: 'Write by hand', paper: 'blue' },
  ],
  triggerDef: { projectId: 'p', event: '' },
  ads: { creative: { renderId: 'r', url: 'a.gif', media: 'gif' } },
}

test.each<[string, z.ZodType, unknown, object]>([
  [
    'session',
    SessionSchema,
    session,
    { user: { id: 'ada' }, sendMode: 'log', sendReadiness: null },
  ],
  ['balance as a text', CreditsSchema, { balance: '90', prices: null }, { balance: null }],
  [
    'price in another form',
    CreditPurchaseOptionsSchema,
    { min: 1, max: 9, start: 1, limit: 9, price: '$4' },
    { max: 9, price: null },
  ],
  [
    'form with a condition of its own',
    QuestionSchema,
    {
      text: 'Which?',
      options: [{ id: 'a', label: 'A' }, { id: 'b' }],
      questions: [{ id: 'q', type: 'attach', text: 'Why?', when: { a: 1 }, accept: ['image'] }],
    },
    { options: [{ id: 'a' }], allowFreeText: true, questions: [{ id: 'q' }] },
  ],
  [
    'plan',
    PlanSchema,
    plan,
    { status: 'proposed', references: [{ adId: 'a1', take: ['the hook'] }], planSteps: [] },
  ],
  [
    'chat',
    TicketSchema,
    ticket,
    {
      number: 7,
      // Kept, because an edit of the title sends it back.
      priority: 'someday',
      column: 'todo',
      execution: { status: 'running' },
      variants: [
        {
          id: 'v',
          followed: null,
          keyframes: [{ url: 'a.png' }],
          takeCheck: { checked: ['cuts'] },
        },
      ],
    },
  ],
  ['Library item', LibraryItemSchema, item, { id: 'i', verdict: 'done', versions: [] }],
  // Unknown steps are kept, because saving a flow sends all of them.
  ['flow', StoredFlowSchema, flow, { steps: flow.steps, ads: { creative: { media: 'image' } } }],
  ['change that is not answered', MetaWriteSchema, null, { ok: true, dryRun: false }],
  ['change that was refused', MetaWriteSchema, { ok: false }, { ok: false }],
  ['support message', SupportConversationSchema, { id: 's' }, { id: 's', messages: [] }],
  [
    'event',
    PlivanEventSchema,
    { id: 1, type: 'x', at: AT, payload: null, message: null },
    { payload: {} },
  ],
])('an answer from another server version can still be read: %s', (_, schema, answer, read) => {
  expect(readLeniently(schema, answer)?.data).toMatchObject(read)
})

test('a flow step of an unknown type is shown as the end of its flow', () => {
  expect(flow.steps.map(flowStepOf)).toEqual([flow.steps[0], { t: 'end', title: 'Write by hand' }])
})
