import type { FlowStep, TriggerDef } from '@plivan/contract/records/flow.ts'
import { expect, test } from 'vitest'
import type { Person } from './crowd.ts'
import { playFlows } from './journey.ts'
import { CHECKOUT_STARTED, ORDER_PAID } from './shop-events.ts'
import { changed, type FlowChange, type FlowRecord } from './stored-flow.ts'

const HOUR = 60 * 60_000
const DAY = 24 * HOUR
const START = Date.parse('2026-03-01T09:00:00Z')

const QUESTION: FlowStep = { t: 'split', title: 'Has an order come in?' }
const wait = (n: number, unit: 'hours' | 'days'): FlowStep => ({ t: 'wait', title: '', n, unit })

const STEPS: FlowStep[] = [
  { t: 'trigger', title: '', sub: 'Once in 14 days for each person' },
  wait(1, 'hours'),
  { t: 'email', title: 'First' },
  wait(1, 'days'),
  { t: 'sms', title: 'Second' },
]

const at = (time: number) => new Date(START + time).toISOString()

function flowWith(steps = [...STEPS, QUESTION], trigger: Partial<TriggerDef> = {}): FlowRecord {
  const blank = { template: null, name: '', trigger: '', why: '', channels: [], ads: null }
  const triggerDef = { projectId: 'p', event: CHECKOUT_STARTED, ...trigger }
  const record = {
    ...blank,
    id: 'f',
    organizationId: 'o',
    status: 'live',
    steps,
    triggerDef,
  } as const
  return changed({ ...record, chapters: [], madeAudiences: [], channels: [] }, {}, at(0))
}

const comes = (email: string, time: number): Person => ({
  id: `${email} ${time}`,
  email,
  phone: `+45${email}`,
  at: START + time,
})

interface Story {
  flow?: FlowRecord
  deeds?: Record<string, Person[]>
  left?: Record<string, number>
}

/** Returns the messages that each person has received after 60 days, as "who: what". */
function lettersOf({ flow = flowWith(), deeds = {}, left = {} }: Story) {
  const all: Record<string, Person[]> = { [CHECKOUT_STARTED]: [comes('ada', HOUR)], ...deeds }
  return playFlows([flow], {
    now: START + 60 * DAY,
    // Messages that are only logged lead to no orders.
    recording: true,
    prices: [],
    currency: 'USD',
    peopleDoing: (event, from, to) =>
      (all[event] ?? []).filter((person) => person.at >= from && person.at < to),
    hasLeft: (address, time) => time >= START + (left[address] ?? Infinity),
  }).map(({ person, step }) => `${person.email}: ${step.title}`)
}

const ordersAfter = (time: number) => ({ [ORDER_PAID]: [comes('ada', HOUR + time)] })
const BOTH = ['ada: First', 'ada: Second']

test.each<[string, Story, string[]]>([
  ['nothing keeps them', {}, BOTH],
  ['an order before the first letter', { deeds: ordersAfter(HOUR / 2) }, []],
  ['an order before the second one', { deeds: ordersAfter(2 * HOUR) }, ['ada: First']],
  ['an order from before they came', { deeds: ordersAfter(-HOUR) }, BOTH],
  ['no question about orders', { flow: flowWith(STEPS), deeds: ordersAfter(1) }, BOTH],
  [
    'another event that ends it',
    {
      flow: flowWith(STEPS, { exitEvent: 'quiz' }),
      deeds: { quiz: [comes('ada', 3 * HOUR)] },
    },
    ['ada: First'],
  ],
  ['they unsubscribe', { left: { ada: 3 * HOUR } }, ['ada: First']],
  ['they had unsubscribed', { left: { ada: 0 } }, []],
  ['STOP ends the texts alone', { left: { '+45ada': 0 } }, ['ada: First']],
])('which messages people get: %s', (_, story, letters) => {
  expect(lettersOf(story)).toEqual(letters)
})

test.each([
  ['Once in 14 days for each person', 2],
  ['Once for each person', 1],
  [undefined, 2],
])('the trigger decides how often a person gets the email: %s', (sub, letters) => {
  const times = [HOUR, 2 * HOUR, 9 * DAY, 35 * DAY]
  const steps: FlowStep[] = [
    { t: 'trigger', title: '', sub },
    { t: 'email', title: 'Hello' },
  ]
  const deeds = { [CHECKOUT_STARTED]: times.map((time) => comes('ada', time)) }
  expect(lettersOf({ flow: flowWith(steps), deeds })).toHaveLength(letters)
})

test.each<[string, FlowChange, string[]]>([
  [
    'other words',
    { steps: STEPS.with(4, { t: 'sms', title: 'Better' }) },
    ['ada: First', 'ada: Better'],
  ],
  ['a shorter wait', { steps: STEPS.with(3, wait(1, 'hours')) }, BOTH],
  ['another order of the steps', { steps: STEPS.toReversed() }, BOTH],
  ['turned off', { status: 'off' }, ['ada: First']],
])('a change also affects people who are already in the flow: %s', (_, change, letters) => {
  expect(lettersOf({ flow: changed(flowWith(STEPS), change, at(5 * HOUR)) })).toEqual(letters)
})
