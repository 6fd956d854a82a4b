import { readLeniently } from '@plivan/contract/read-leniently.ts'
import { type FlowAds, FlowsSchema } from '@plivan/contract/records/flow.ts'
import { expect, test } from 'vitest'
import { adAccountOf } from '../../testing/ad-account.ts'
import { activityTimeOf, sendResultOf } from './activity.ts'
import {
  adsAtMeta,
  adsPatchOf,
  adsResultsOf,
  areOnAtMeta,
  audienceKeyOf,
  audienceSizeText,
  capAllowedOf,
  metaUrlOf,
  NO_ADS_RESULTS,
} from './flow-ads.ts'
import { draftOfAnswer, isE164, paragraphsOf, stepsWithText } from './messages.ts'
import { createInputOf, pageFlowOf, storedStepOf } from './page-flow.ts'
import { signupFormOfValue, signupRatePercent, siteName, siteUrl } from './signup-form.ts'
import { smsSegmentsOf } from './sms-segments.ts'
import { templateFlows } from './templates.ts'
import { triggerDefOf } from './trigger-def.ts'
import { amountOf, waitTitle } from './wait-words.ts'

const FLOW = {
  id: 'f1',
  template: null,
  name: 'Mine',
  trigger: 'Someone signs up',
  channels: ['email'],
  status: 'off',
  why: '',
}

/** Parses a flow as the server sends it. */
function read(more: object) {
  const flow = readLeniently(FlowsSchema, { flows: [{ ...FLOW, steps: [], ...more }] })?.data
    .flows[0]
  if (!flow) throw new Error('No flow')
  return pageFlowOf(flow)
}

test('an unreadable step, event or creative does not lose the rest of its flow', () => {
  const { steps } = read({
    steps: [
      { t: 'wait', title: 'Wait' },
      { t: 'wait', title: 'Wait 1.5 days', n: 1.5, unit: 'days' },
      { t: 'carrier-pigeon', title: 'Fly', wings: 2 },
      { t: 'sms', title: 'Text', body: [] },
      { t: 'audience', title: 'Buyers' },
      { t: 'email', title: 'Hello', art: 'unheard of', body: ['A', 'B'] },
      null,
    ],
  })
  expect(steps).toMatchObject([
    { n: 1, unit: 'hours' },
    { n: 1.5, unit: 'days' },
    { t: 'end', title: 'Fly' },
    { body: '' },
    { n: 0 },
    { art: 'sunset', body: ['A', 'B'], stats: '' },
  ])
  const event = { projectId: 'p', event: 'sign_up' }
  expect(read({ triggerDef: { projectId: '', event: 'x' } }).triggerDef).toBeNull()
  expect(read({ triggerDef: { ...event, exitEvent: '' } }).triggerDef).toEqual(event)

  const creative = { renderId: 'r', url: 'u', media: 'gif' }
  expect(read({ ads: { dailyBudget: '5', creative, audiences: 7 } }).ads).toMatchObject({
    campaignId: null,
    dailyBudget: null,
    creative: { media: 'image', posterUrl: null, title: '' },
    audiences: { buyers: null },
    frequencyCap: false,
  })
  expect(read({ ads: { creative: { renderId: 'r' } } }).ads?.creative).toBeNull()
})

test('a flow is written back as it was read, and a new one begins with a trigger', () => {
  const steps = [
    { t: 'sms', title: 'Text', sub: '', body: ['Hi'], quietHours: true },
    { t: 'carrier-pigeon', title: 'Fly', wings: 2 },
    { t: 'audience', title: 'Buyers', sub: '', count: 12 },
  ]
  const flow = read({ steps })
  expect(flow.steps.map(storedStepOf)).toEqual(steps)
  expect(createInputOf(flow).steps?.[0]).toEqual({ t: 'trigger', title: 'Someone signs up' })
  expect(createInputOf(flow)).toMatchObject({ status: 'draft', template: null })
  expect(createInputOf(read({})).steps).toEqual([])
  for (const template of templateFlows('fern.example')) {
    expect(template.steps.filter(({ t }) => t === 'trigger')).toHaveLength(1)
  }
})

const current = { projectId: 'p', event: 'cart', exitEvent: 'paid' }

test.each([
  ['another event', { event: 'view' }, 'paid'],
  ['the end event itself', { event: 'paid' }, undefined],
  ['another shop', { projectId: 'q', event: 'view' }, undefined],
  ['no early end', { event: 'cart', exitEvent: null }, undefined],
  ['a new early end', { event: 'cart', exitEvent: 'left' }, 'left'],
])('a flow that starts with %s ends early at %j: %s', (_, choice, exitEvent) => {
  const { exitEvent: found } = triggerDefOf({ projectId: 'p', title: '', ...choice }, current)
  expect(found).toBe(exitEvent)
})

test.each([
  ['', 'gsm7', 0, 0],
  ['a'.repeat(160), 'gsm7', 160, 1],
  ['a'.repeat(161), 'gsm7', 161, 2],
  [`${'a'.repeat(10)}€`, 'gsm7', 12, 1],
  [`${'a'.repeat(158)}[`, 'gsm7', 160, 1],
  [`${'a'.repeat(69)}🕯`, 'ucs2', 71, 2],
  ['שלום', 'ucs2', 4, 1],
])('the length of the text message %j is counted', (text, encoding, units, segments) => {
  expect(smsSegmentsOf(text)).toEqual({ encoding, units, segments })
})

test('new words change a message only where they differ', () => {
  const email = templateFlows(null)[0]?.steps ?? []
  const at = email.findIndex(({ t }) => t === 'email')
  const { title = '' } = email[at] ?? {}
  expect(stepsWithText(email, at, { title })).toBeNull()
  expect(stepsWithText(email, 0, { title: 'New' })).toBeNull()
  expect(stepsWithText(email, at, { title: 'New' })?.[at]).toMatchObject({ title: 'New' })
  const sms = email.findIndex(({ t }) => t === 'sms')
  expect(stepsWithText(email, sms, { body: [] })?.[sms]).toMatchObject({ body: '' })
})

test.each([
  ['**Subject:** Still warm\r\n\r\nOne.\r\n \r\nTwo.', 'Still warm', ['One.', 'Two.']],
  ['SUBJECT: **Hello**\nOne\nmore.', 'Hello', ['One\nmore.']],
  ['No subject here.\n\nTwo.', null, ['No subject here.', 'Two.']],
  ['  \n ', null, []],
])('the assistant’s answer %j is split into subject and text', (text, title, body) => {
  expect(draftOfAnswer(text)).toEqual({ title, body })
})

test('a text that was joined from paragraphs is split into the same ones again', () => {
  const body = ['One\nline', 'Two']
  expect(paragraphsOf(body.join('\n\n'))).toEqual(body)
  expect(paragraphsOf(' \n\n\n ')).toEqual([])
})

test.each([
  ['+4512345678', true],
  ['4512345678', false],
  ['+0512345678', false],
  [`+${'1'.repeat(15)}`, true],
  [`+${'1'.repeat(16)}`, false],
])('%s is a phone number: %s', (phone, is) => {
  expect(isE164(phone)).toBe(is)
})

test.each([
  ['', 'days', 1],
  ['0', 'days', 1],
  ['0.5', 'days', 1],
  ['1,5', 'days', 1.5],
  ['soon', 'days', 1],
  ['1440', 'minutes', 1440],
  ['999999999999', 'days', 999],
] as const)('a wait of %j %s is %d', (typed, unit, amount) => {
  expect(amountOf(typed, unit)).toBe(amount)
})

test('the title of a wait names its length', () => {
  expect([waitTitle(1, 'hours'), waitTitle(1.5, 'days')]).toEqual(['Wait 1 hour', 'Wait 1.5 days'])
})

test('ads show their results, their changes and the size of their audience', () => {
  const metrics = { reach: 900, purchases: 4, spend: 31.5, frequency: 1.4 }
  const insights = { campaigns: [{ adsets: [] }, { adsets: [{ id: 's', metrics }] }] }
  expect(adsResultsOf(insights as never, 's')).toMatchObject({ reached: 900, orders: 4 })
  expect(adsResultsOf(insights as never, 'gone')).toBe(NO_ADS_RESULTS)
  expect(adsPatchOf({})).toBeNull()
  expect(adsPatchOf({ creative: null })).toEqual({ creative: null })
  expect(
    [{ sizeLower: 1000 }, { sizeLower: 1000, sizeUpper: 2500 }, {}].map(audienceSizeText),
  ).toEqual(['1,000 people', '1,000–2,500 people', null])
  const capped = (goal: string, status = 'active') =>
    capAllowedOf({ id: 'c', objective: 'OUTCOME_AWARENESS' }, [
      { campaignId: 'c', status, optimizationGoal: goal },
    ])
  expect([capped('REACH'), capped('CLICKS'), capped('CLICKS', 'archived')]).toEqual([
    true,
    false,
    true,
  ])
})

test.each([
  ['https://business.facebook.com/terms', true],
  ['http://business.facebook.com/terms', false],
  ['https://notfacebook.com/terms', false],
  ['https://facebook.com.evil.example/', false],
  ['javascript:alert(1)', false],
  [undefined, false],
])('%s is a page of Meta: %s', (url, is) => {
  expect(metaUrlOf(url) !== null).toBe(is)
})

test.each([
  ['Looked at a product, 30 days', 0, 'visitors'],
  ['Put something in the cart, 7 days', 1, 'cart'],
  ['Your customers', 0, 'customers'],
  ['Everybody else', 2, 'buyers'],
])('the audience %j is recognised', (title, place, key) => {
  expect(audienceKeyOf({ title }, place)).toBe(key)
})

const FORM = { headline: 'Hi', offer: 'Gone', show: 'Only when leaving', phone: true }

test('the sign-up form is read whole or not at all', () => {
  const form = { ...FORM, hide: false, again: false }
  expect(signupFormOfValue({ form })).toEqual({ ...form, offer: 'No gift, only our letters' })
  expect(signupFormOfValue({ form: { ...form, phone: 'true' } })).toBeNull()
  expect(signupFormOfValue(null)).toBeNull()
  expect([signupRatePercent(184, 6000), signupRatePercent(3, 0)]).toEqual([3.1, 0])
  expect(siteUrl('www.fern.example/shop')).toBe('https://www.fern.example/shop')
  expect(siteUrl('not a site')).toBeNull()
  expect(siteName('https://www.fern.example/shop')).toBe('fern.example')
})

test('a message shows its outcome and when it was sent', () => {
  const order = { name: '#1', total: 56, currency: 'USD', orderedAt: '' }
  const sent = { status: 'sent', order: null, clickedAt: null, openedAt: null, deliveredAt: null }
  expect(
    [
      { ...sent, status: 'suppressed', clickedAt: 'x' },
      { ...sent, order },
      { ...sent, openedAt: 'x' },
      { ...sent, deliveredAt: 'x' },
      sent,
    ].map(sendResultOf),
  ).toEqual(['Unsubscribed', 'Ordered $56', 'Opened', 'Delivered', 'Sent'])
  const now = new Date(2026, 2, 9, 12).getTime()
  const at = (day: number, hour: number, minute: number) =>
    activityTimeOf(new Date(2026, 2, day, hour, minute).toISOString(), now)
  expect([at(9, 9, 5), at(8, 23, 40), at(3, 9, 5), activityTimeOf('soon', now)]).toEqual([
    '9:05',
    'Yest 23:40',
    'Mar 3 9:05',
    '',
  ])
})

test('the ads and the budget of a flow are those that Meta has now', () => {
  const ads = { adsetId: 'set', adId: 'first', dailyBudget: 7 } as FlowAds
  const atMeta = (budget: number | null, ...there: [id: string, on: boolean][]) => {
    const inSet = there.map(([id, on]) => ({ id, on }))
    const other = { id: 'other', budget: 5, ads: [{ id: 'elsewhere' }] }
    const tree = adAccountOf([{ id: 'set', budget, ads: inSet }, other], { budgets: { c: 70 } })
    const { adId, dailyBudget } = adsAtMeta(ads, tree)
    return [adId, dailyBudget, areOnAtMeta(ads, tree)]
  }
  expect(atMeta(12, ['copy', true], ['first', false])).toEqual(['first', 12, true])
  expect(atMeta(12, ['old', false], ['copy', true])).toEqual(['copy', 12, true])
  expect(atMeta(12, ['copy', false])).toEqual(['copy', 12, false])
  expect(atMeta(12)).toEqual([null, 12, false])
  // The campaign shares its budget among its ad sets.
  expect(atMeta(null, ['first', true])).toEqual(['first', 70, true])

  // The list of another ad account does not include these ads.
  const elsewhere = adAccountOf([])
  expect(adsAtMeta(ads, elsewhere)).toBe(ads)
  expect(areOnAtMeta(ads, elsewhere)).toBeUndefined()
})
