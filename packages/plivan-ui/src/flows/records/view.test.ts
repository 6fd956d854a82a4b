import { FlowSendsSchema } from '@plivan/contract/records/flow.ts'
import { expect, test } from 'vitest'
import { benchmarkEstimateNote, flowEstimateNote } from '../entry/estimates.ts'
import { homeFlowRows, waitingFlows } from '../entry/home-flows.ts'
import { emptyRetargetingData, type RetargetingSnapshot } from '../entry/snapshot.ts'
import { flowRows } from './flow-rows.ts'
import { flowSubline, stepTitle } from './flow-words.ts'
import { retargetingHead } from './head.ts'
import type { PageFlow } from './page-flow.ts'
import { countKey } from './panel.ts'
import { NO_FIGURES, withResults, withSends } from './results.ts'
import { templateFlows } from './templates.ts'
import { turnOnConfirm } from './turn-on-confirm.ts'

const triggerDef = { projectId: 'p', event: 'checkout' }

function flowOf(template: string, more: Partial<PageFlow> = {}): PageFlow {
  const flow = templateFlows(null).find(({ id }) => id === template)
  if (!flow) throw new Error(`No template ${template}`)
  return { ...flow, id: `flow-${template}`, ...more }
}

const counted = (count: number): Pick<RetargetingSnapshot, 'panel'> => ({
  panel: {
    projects: { status: 'ready', error: null, projects: [] },
    events: {},
    counts: { [countKey(triggerDef)]: { status: 'ready', error: null, count, days: 30 } },
  },
})

const dataOf = (flows: PageFlow[], more: Partial<RetargetingSnapshot> = {}) => ({
  ...emptyRetargetingData,
  flowsStatus: 'ready' as const,
  flows,
  ...more,
})

const live = (recovered: number): Partial<PageFlow> => ({ status: 'live', recovered, back: 2 })

test('flows with something to gain come first, and only the first button is blue', () => {
  const data = dataOf(
    [
      flowOf('rt-welcome', live(40)),
      flowOf('rt-winback'),
      flowOf('rt-checkout', { triggerDef }),
      // This flow already runs, so the operator is not asked to turn it on.
      flowOf('rt-browse', { ...live(90), triggerDef }),
      flowOf('rt-ads', { status: 'live' }),
    ],
    counted(100),
  )
  const rows = flowRows(data)
  expect(rows.map(({ flow, result, action }) => [flow.name, result.kind, action.label])).toEqual([
    ['Abandoned checkout', 'estimate', 'Turn on'],
    ['Win-back', 'none', 'Turn on'],
    ['Window shoppers', 'recovered', 'See messages'],
    ['Welcome', 'recovered', 'See messages'],
    ['Reminder ads', 'starting', 'Open'],
  ])
  expect(rows.map(({ action }) => action.primary)).toEqual([true, false, false, false, false])
  expect(rows[0]?.result).toMatchObject({ amount: '$260', note: { sum: '≈ $260 a month' } })
  expect(retargetingHead(data).summary).toMatchObject({ waitingAmount: '$260' })
  expect(waitingFlows(data)).toMatchObject([
    { count: 100, days: 30, event: 'Checkout', when: 'within the hour' },
  ])
  expect(homeFlowRows(data).map(({ badge }) => badge)).toContain('Off · 100 people')
  expect(waitingFlows({ ...data, ...counted(0) })).toEqual([])
})

test('the head sums up the live flows, and claims no results while messages are only recorded', () => {
  const sends = FlowSendsSchema.parse({
    emails: 90,
    sms: 10,
    sends: 100,
    delivered: 98,
    steps: [{ stepIndex: 2, sends: 90, delivered: 89, opened: 40, clicked: 9 }],
  })
  const results = {
    flows: [
      {
        flowId: 'flow-rt-checkout',
        orders: 6,
        recovered: 210.4,
        back: 5,
        reached: 80,
        steps: [{ stepIndex: 2, orders: 4 }],
      },
    ],
  }
  const flow = withResults(withSends(flowOf('rt-checkout', { status: 'live' }), sends), results)
  expect(flow.steps[2]).toMatchObject({ stats: '90 sent · 4 ordered' })
  // Without a send log, the totals are read from the `stats` of the steps.
  const older = { ...flowOf('rt-browse', { status: 'live' }) }
  older.steps = older.steps.map((step) =>
    step.t === 'email' ? { ...step, stats: '1,200 sent' } : step,
  )
  const data = dataOf([flow, older])
  const values = (shown: RetargetingSnapshot) =>
    retargetingHead(shown).cells.map(({ value, note }) => `${value} | ${note}`)
  expect(values(data)).toEqual([
    '$210 | ',
    '5 | of 80 reached',
    '1,300 | 1,290 emails · 10 SMS',
    '$0.16 | a newsletter ≈ $0.18',
  ])
  expect(flowSubline(data, flow)).toBe(
    'Someone starts a checkout · Email + SMS · 80 reached · 5 came back · $210',
  )
  const sender = { mode: 'log', recording: true, missing: [], url: null } as const
  expect(values({ ...data, sender }).slice(0, 2)).toEqual([
    '- | recorded, not sent',
    '- | nothing delivered yet',
  ])
  expect(retargetingHead({ ...data, sender }).summary.recovered).toBe('')

  const read = {
    status: 'ready',
    error: null,
    known: true,
    range: '',
    rule: 'Within 5 days',
    since: '',
    currency: 'EUR',
    syncedAt: null,
    syncError: null,
    total: { ...NO_FIGURES, recovered: 300 },
    previous: { ...NO_FIGURES, recovered: 420 },
  } as const
  expect(values({ ...data, results: read })[0]).toBe('€300 | €120 less than before')
  const off = { ...dataOf([{ ...flow, status: 'off' }]), results: read }
  expect(values(off)[3]).toBe('€3.00 | a newsletter ≈ $0.18')
  expect(values(dataOf([]))[3]).toBe('$0.00 | a newsletter ≈ $0.18')
})

test('the question before a flow is turned on says what will happen, with the stored budget', () => {
  const rows = (flow: PageFlow, more?: Partial<RetargetingSnapshot>) =>
    turnOnConfirm(dataOf([flow], more), flow).rows
  expect(rows(flowOf('rt-checkout', { triggerDef }), counted(1312))).toEqual([
    ['To', '1,312 people'],
    ['When', 'After 1 hour'],
    ['In all', '1 email · 1 SMS'],
  ])
  expect(rows(flowOf('rt-welcome'))).toEqual([
    ['When', 'Right away'],
    ['In all', '2 emails'],
  ])
  const ads = flowOf('rt-ads')
  expect(rows(ads)[1]).toEqual(['Costs', '$5 a day · Instagram + Facebook'])
  const stored = { ...ads, ads: { dailyBudget: 12.5 } as PageFlow['ads'] }
  const inEuros = { ads: { currency: 'EUR' } as RetargetingSnapshot['ads'] }
  expect(rows(stored, inEuros)[1]).toEqual(['Costs', '€12.5 a day · Instagram + Facebook'])
  // The template's budget in dollars does not apply to an account in euros.
  expect(JSON.stringify(rows(ads, inEuros))).not.toContain('Costs')
  const titles = ads.steps.map((step) => stepTitle(ads, step, 'EUR'))
  expect(titles).toContain('Budget')
})

test.each([
  ['rt-back', 3, '≈ 1 order a month'],
  ['rt-back', -4, '≈ 1 order a month'],
  ['rt-winback', 386, '≈ 19 orders a month'],
  ['rt-browse', 2140, '≈ $1,240 a month'],
  ['rt-ads', 100, ''],
  ['rt-browse', 2140, '', 'EUR'],
  ['rt-winback', 386, '≈ 19 orders a month', 'EUR'],
])('the estimate of %s for %d people', (template, count, sum, currency?: string) => {
  expect(benchmarkEstimateNote(flowOf(template), count, currency).sum).toBe(sum)
})

test('the estimate for a sample shop’s flow is worked out line by line', () => {
  const note = (template: string, more: Partial<PageFlow>, flows: PageFlow[] = []) =>
    flowEstimateNote(flows, flowOf(template, { id: template, ...more }))
  const running = flowOf('rt-checkout', { status: 'live', reached: 100, recovered: 390 })
  expect(note('rt-browse', { waiting: 1000 }, [running])).toMatchObject({
    lines: ['1,000 people × $0.58 a person', '× 1.5: your live flows beat that benchmark'],
    sum: '≈ $870 a month',
  })
  expect(note('rt-back', { waiting: 74 }).sum).toBe('≈ $1,200 a month')
  expect(note('rt-welcome', { waiting: 12, rate: 2.5 }).sum).toBe('≈ $30 a month')
  expect(note('rt-checkout', { est: 40 }).sum).toBe('≈ $40 a month')
})
