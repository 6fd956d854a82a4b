import { BillingVisibleSchema, type PlanOffer } from '@plivan/contract/records/billing.ts'
import { expect, test } from 'vitest'
import { num } from '../../lib/figures.ts'
import { PLANS_COPY } from '../plans/plans-copy.ts'
import {
  bestSave,
  perMonth,
  planAbove,
  planMonth,
  planRank,
  planShown,
  saveOf,
  scheduledLine,
  shownCycle,
  yearlyTotal,
} from './plan-catalogue.ts'

const offer = (id: string, monthlyCents: number, yearlyCents = monthlyCents): PlanOffer => ({
  id,
  name: id.toUpperCase(),
  monthlyCents,
  yearlyCents,
  credits: 1200,
})

const billing = (more: object) =>
  BillingVisibleSchema.parse({
    visible: true,
    plan: 'creator',
    status: 'active',
    seats: { used: 1, limit: null, included: null, extra: 0 },
    renewsAt: null,
    cancelAtPeriodEnd: false,
    currentPeriodEnd: null,
    monthlyTotalCents: 2900,
    currency: 'usd',
    interval: 'month',
    periodTotalCents: 2900,
    scheduledPlan: null,
    scheduledInterval: null,
    plans: [offer('creator', 2900), offer('plivan', 9950)],
    configured: true,
    selfServe: true,
    paymentMethods: [],
    manageUrl: 'https://pay.example',
    ...more,
  })

test('prices are rounded to whole dollars, savings always down', () => {
  expect([2450, 2449].map((cents) => perMonth(offer('a', cents), 'monthly'))).toEqual([25, 24])
  expect(yearlyTotal(offer('a', 2500, 1999))).toBe(240)
  expect([offer('a', 999, 833), offer('b', 833, 999)].map(saveOf)).toEqual([19, 0])
})

test('yearly prices are shown only if they save money', () => {
  expect([bestSave([]), shownCycle('yearly', [offer('a', 900)])]).toEqual([0, 'monthly'])
  expect(shownCycle('yearly', [offer('a', 900), offer('b', 900, 800)])).toBe('yearly')
})

test.each([
  ['plan without an offer', 'none', 'b'],
  ['cheaper plan', 'b', 'c'],
  ['dearest plan', 'd', undefined],
])('the next plan above a %s', (_, current, next) => {
  const offers = [
    offer('free', 0),
    offer('d', 300),
    offer('c', 200),
    offer('c2', 200),
    offer('b', 100),
  ]
  expect(planAbove(current, offers)?.id).toBe(next)
})

test('unknown plans have the lowest rank', () => {
  expect([null, '', 'gold', 'none', 'small', 'creator', 'agency'].map(planRank)).toEqual([
    0, 0, 0, 0, 1, 1, 3,
  ])
})

test.each([
  ['creator', { plan: 'creator', monthly: 1 }, 'CREATOR', '$29 a month · 1,200 credits a month'],
  ['plivan', { plan: 'creator', monthly: 1 }, 'PLIVAN', '$99.50 a month · 1,200 credits a month'],
  ['agency', { plan: 'agency', monthly: 20_000 }, 'Agency', '20,000 credits a month'],
  ['agency', { plan: 'creator', monthly: 20_000 }, 'Agency', null],
])('the name and terms of the plan %s, with the allowance %j', (plan, allowance, name, terms) => {
  expect(planShown(plan, billing({}), allowance)).toMatchObject({ name, terms })
})

test.each([
  [1000, 1200, 1000],
  [1000, -5, 0],
])('with %i monthly credits, a rest of %i is shown as %i', (monthly, left, shown) => {
  expect(planMonth(monthly, left, null)).toMatchObject({ left: shown })
})

test('without an allowance there is no monthly row', () => {
  expect([planMonth(0, 0, null), planMonth(null, 5, null)]).toEqual([null, null])
})

test('a planned change of plan says when it happens, if that is known', () => {
  expect(scheduledLine(billing({}))).toBeNull()
  expect(scheduledLine(billing({ scheduledPlan: 'plivan' }))).toBe('Moves to PLIVAN at renewal')
  const dated = billing({ scheduledPlan: 'free', currentPeriodEnd: '2027-03-02T12:00:00Z' })
  expect(scheduledLine(dated)).toMatch(/^Moves to Free on .*2027/)
})

test('the fine print names every price that is known, and none that is not', () => {
  const videos = [
    { seconds: 15, credits: num(225) },
    { seconds: 30, credits: num(450) },
  ]
  expect(PLANS_COPY.fine(videos, '90', 'yearly', null)).toBe(
    'A 15-second video is 225 credits, a 30-second video 450, an image 90. Need more? Buy credits any time. Credits you buy never expire and stay yours on any plan. Paid plans start today and renew each year until you cancel.',
  )
  expect(PLANS_COPY.fine([], '90', 'monthly', '$4 for 100')).toMatch(
    /^An image is 90 credits\. Need more\? Buy credits any time, \$4 for 100\. .* each month until/,
  )
})
