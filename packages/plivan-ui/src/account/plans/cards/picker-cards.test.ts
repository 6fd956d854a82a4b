import type { PlanOffer } from '@plivan/contract/records/billing.ts'
import { expect, test } from 'vitest'
import { beforeDollars } from '../../entry/sale.ts'
import { pickerCards } from './picker-cards.ts'

const offer = (id: string, monthlyCents: number, yearlyCents: number, recommended = false) =>
  ({ id, name: id, monthlyCents, yearlyCents, credits: 1, recommended }) satisfies PlanOffer

const PLANS = [
  offer('creator', 2900, 2400),
  offer('plivan', 9900, 7900, true),
  offer('agency', 29_900, 23_900),
]
const NO_YEARLY = PLANS.map((plan) => ({ ...plan, yearlyCents: plan.monthlyCents }))

type Input = Parameters<typeof pickerCards>[0]

test.each<[string, Partial<Input>, string]>([
  ['creator by the month', { current: 'creator' }, 'own move_up! move_up'],
  [
    'creator, seen by the year',
    { current: 'creator', cycle: 'yearly' },
    'move_up move_up! move_up',
  ],
  ['plivan by the month', { current: 'plivan' }, 'switch own move_up!'],
  [
    'plivan by the year, seen by the month',
    { current: 'plivan', currentInterval: 'year' },
    'switch switch move_up!',
  ],
  [
    'plivan by the year, which is no longer sold',
    { current: 'plivan', currentInterval: 'year', plans: NO_YEARLY },
    'switch own move_up!',
  ],
  ['nothing', { current: null }, 'move_up move_up! move_up'],
  ['nothing yet', { current: 'free', mode: 'onboarding' }, 'start start! start'],
  [
    'plivan until creator begins',
    { current: 'plivan', next: { plan: 'creator', interval: 'month' } },
    'next keep move_up!',
  ],
  [
    'nothing, and pays for agency by the month',
    { current: null, mode: 'onboarding', awaited: { plan: 'agency', interval: 'month' } },
    'start start! awaited',
  ],
  [
    'nothing, and pays for agency by the year',
    { current: null, mode: 'onboarding', awaited: { plan: 'agency', interval: 'year' } },
    'start start! start',
  ],
])('the actions on the cards of an account that has %s', (_, input, offers) => {
  const cards = pickerCards({
    plans: PLANS,
    cycle: 'monthly',
    mode: 'app',
    current: null,
    currentInterval: 'month',
    sale: null,
    ...input,
  })
  expect(cards.map(({ action, forward }) => action + (forward ? '!' : '')).join(' ')).toBe(offers)
})

test.each([
  [2900, 1900, 29],
  [1950, 1900, 20],
  [1949, 1900, null],
  [1900, 1900, null],
])(
  'the old price beside a sale price: %i cents before and %i now give %s',
  (before, shown, dollars) => {
    const sale = { id: 's', name: '', line: '', tag: '', before: { creator: before } }
    expect(beforeDollars(sale, 'creator', shown)).toBe(dollars)
  },
)
