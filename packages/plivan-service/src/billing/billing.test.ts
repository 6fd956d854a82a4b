import { type BillingVisible, BillingVisibleSchema } from '@plivan/contract/records/billing.ts'
import { SaleResponseSchema } from '@plivan/contract/records/content.ts'
import { CreditLedgerSchema, CreditsSchema } from '@plivan/contract/records/credits.ts'
import { SessionSchema } from '@plivan/contract/records/session.ts'
import { expect, test } from 'vitest'
import { blankOrganization } from '../accounts/account.ts'
import { demoId } from '../accounts/demo-accounts.ts'
import { startTestService, temporaryFolder } from '../testing/test-service.ts'
import { addMonths, beginPeriod, billingOf } from './billing-account.ts'
import { countCredits, creditsOf } from './credits.ts'

const LOOKING = 'looking@mail.example'
const PAYING = 'paying@mail.example'
const COMPANY = 'company@fernandember.example'

async function signedIn(email: string) {
  const service = await startTestService()
  const token = service.signInAs(demoId('account', email))
  const read = async (path: string) => (await service.get(path, token)).json()
  return {
    ...service,
    change: (plan: string, interval = 'month') =>
      service.post('/api/billing/plan', { plan, interval }, token),
    buy: (credits: number, key: string) =>
      service.post('/api/credits/checkout', { credits, key }, token),
    /** Submits a form on one of the service's pages. */
    press: async (url: string, form: Record<string, string>) => {
      const answer = await fetch(url, { method: 'POST', body: new URLSearchParams(form) })
      return answer.text()
    },
    session: async () => SessionSchema.parse(await read('/api/session')),
    billing: async (): Promise<BillingVisible> =>
      BillingVisibleSchema.parse(await read('/api/billing')),
    credits: async () => CreditsSchema.parse(await read('/api/credits')),
    ledger: async (filter: string) =>
      CreditLedgerSchema.parse(await read(`/api/credits/ledger?filter=${filter}`)).rows,
  }
}

const CARD = { number: '4242 4242 4242 4242' }

test('paying for a plan changes session, billing and credits together, once', async () => {
  const { change, press, session, billing, credits, ledger } = await signedIn(LOOKING)
  const { kind, url } = await change('plivan', 'year')
  expect(kind).toBe('checkout')
  expect((await change('plivan', 'year')).url).toBe(url)
  expect(await press(url, { number: '4000 0000 0000 0002' })).toContain('This card was declined')
  expect((await session()).plan).toBe('free')

  expect(await press(url, CARD)).toContain('You’re on Plivan')
  await press(url, CARD)
  expect(await session()).toMatchObject({ plan: 'plivan', subscription: { status: 'active' } })
  expect(await billing()).toMatchObject({
    interval: 'year',
    monthlyTotalCents: 7900,
    periodTotalCents: 94_800,
  })
  expect(await credits()).toMatchObject({ balance: 5850, monthlyLeft: 5850, bought: 0 })
  expect(await ledger('all')).toHaveLength(1)
})

test('credits are bought once for each key, and only with a plan', async () => {
  const { buy, press, credits, control } = await signedIn(LOOKING)
  expect((await buy(1000, 'a')).error.code).toBe('PLAN_REQUIRED')
  await control('billing/plan', { email: LOOKING, plan: 'creator' })
  const { url } = await buy(1000, 'a')
  await press(url, { act: 'cancel' })
  expect((await buy(1000, 'a')).url).toBe(url)
  await press(url, CARD)
  await press((await buy(1000, 'a')).url, CARD)
  expect(await credits()).toMatchObject({ balance: 2200, bought: 1000 })
})

test('a larger plan begins once it is paid, a smaller one when the month is over', async () => {
  const { change, press, billing, credits, control } = await signedIn(PAYING)
  const { url } = await change('agency')
  expect(await (await fetch(url)).text()).toContain('whose 3,960 unused credits stay yours')
  expect(await billing()).toMatchObject({ plan: 'plivan' })
  expect(await press(url, { act: 'pay' })).toContain('You paid $299.00')
  expect(await credits()).toMatchObject({ monthlyLeft: 20_000, bought: 500 + 3960 })
  expect(await change('creator')).toMatchObject({ kind: 'scheduled', scheduledPlan: 'creator' })
  expect(await billing()).toMatchObject({ plan: 'agency', scheduledPlan: 'creator' })
  await control('time', { days: 32 })
  expect(await billing()).toMatchObject({ plan: 'creator', scheduledPlan: null })
  expect(await credits()).toMatchObject({ monthlyLeft: 1200, bought: 500 + 3960 })
})

test('an upgrade from a yearly plan keeps the credits of its remaining months', async () => {
  const { change, press, credits, ledger, control } = await signedIn(PAYING)
  await control('billing/plan', { email: PAYING, plan: 'creator', interval: 'year' })
  await control('time', { days: 65 })
  await press((await change('plivan')).url, { act: 'pay' })
  expect(await credits()).toMatchObject({ monthlyLeft: 5850, bought: 500 + 10 * 1200 })
  expect((await ledger('all')).slice(0, 4)).toMatchObject([
    { title: 'Plivan, credits of the month', amount: 5850 },
    { title: 'Creator, credits of the months to come', amount: 9 * 1200 },
    { title: 'Creator, credits of the month', amount: 1200 },
    { title: 'Unused credits that expired', amount: -1200 },
  ])
})

test('a company gets new credits each month without paying here', async () => {
  const { credits, ledger, control } = await signedIn(COMPANY)
  await control('billing/credits', { email: COMPANY, balance: 1000 })
  await control('time', { days: 65 })
  expect(await credits()).toMatchObject({ monthly: 40_000, monthlyLeft: 40_000, bought: 0 })
  expect(Date.parse((await credits()).resetsAt ?? '')).toBeGreaterThan(Date.now())
  const months = (await ledger('added')).filter(({ title }) => title === 'Credits of the month')
  expect(months.map(({ amount }) => amount)).toEqual([40_000, 40_000, 40_000])
})

test('a company from an earlier version gets its monthly credits', async () => {
  const folder = temporaryFolder()
  const { service, stop } = await startTestService(folder)
  const company = { ...blankOrganization('old'), platform: 'enterprise' } as const
  service.store.commit((change) => change.put('organizations', company))
  await stop()
  const { store } = (await startTestService(folder)).service
  expect(creditsOf(store, company.id).balance).toBe(40_000)
})

test('a scheduled downgrade can be cancelled', async () => {
  const { change, billing } = await signedIn(PAYING)
  expect((await change('plivan')).error.code).toBe('CONFLICT')
  await change('creator')
  expect(await change('plivan')).toMatchObject({ kind: 'changed', plan: 'plivan' })
  expect(await billing()).toMatchObject({ plan: 'plivan', scheduledPlan: null })
})

test('a payment page that was cancelled can still be paid', async () => {
  const { change, press, session } = await signedIn(LOOKING)
  const { url } = await change('creator')
  expect(await press(url, { act: 'cancel' })).toContain('Nothing was paid')
  await press(url, CARD)
  expect((await session()).plan).toBe('creator')
})

test('without a saved card, only an upgrade leads to a payment page', async () => {
  const { change, control } = await signedIn(PAYING)
  await control('billing/card', { none: true })
  expect(await change('creator')).toMatchObject({ kind: 'scheduled', scheduledPlan: 'creator' })
  expect(await change('plivan')).toMatchObject({ kind: 'changed', plan: 'plivan' })
  expect(await change('agency')).toMatchObject({ kind: 'checkout' })
})

test('a payment page that was left open cannot sell a second plan', async () => {
  const { change, press, billing } = await signedIn(PAYING)
  const { url: byTheYear } = await change('agency', 'year')
  await press((await change('agency')).url, { act: 'pay' })
  expect(await press(byTheYear, CARD)).toContain('Nothing was paid')
  const { manageUrl, interval } = await billing()
  expect(interval).toBe('month')
  expect((await press(manageUrl, { act: 'keep' })).match(/Agency, one/g)).toHaveLength(1)
})

test('the history adds up to the balance, also after credits have expired', async () => {
  const { change, press, credits, ledger, control } = await signedIn(PAYING)
  const sum = async () => (await ledger('all')).reduce((total, { amount }) => total + amount, 0)
  expect(await sum()).toBe((await credits()).balance)
  await press((await change('agency')).url, { act: 'pay' })
  expect(await sum()).toBe((await credits()).balance)
  await control('time', { days: 32 })
  expect(await sum()).toBe((await credits()).balance)
  expect((await ledger('spent')).map(({ title }) => title)).not.toContain(
    'Unused credits that expired',
  )
})

test('a yearly plan grants its credits every month', async () => {
  const { credits, control, billing } = await signedIn(LOOKING)
  await control('billing/plan', { email: LOOKING, plan: 'creator', interval: 'year' })
  await control('billing/credits', { email: LOOKING, balance: 3 })
  const { renewsAt } = await billing()
  await control('time', { days: 32 })
  expect(await credits()).toMatchObject({ monthlyLeft: 1200 })
  expect(Date.parse((await billing()).renewsAt ?? '')).toBeLessThan(Date.parse(renewsAt ?? ''))
  expect((await billing()).status).toBe('active')
})

test('a plan that began on the 31st renews on the last day of each month', async () => {
  const { store } = (await startTestService()).service
  const organization = store.get('organizations', 'organization-paying')
  if (!organization) throw new Error('The paying shop is gone')
  const choice = { plan: 'creator', interval: 'month', monthCents: 2900 } as const
  store.commit((change) => {
    const billing = billingOf(store, organization.id)
    beginPeriod(store, change, { organization, billing }, choice, '2025-01-31T10:00:00.000Z')
  })
  const paid = billingOf(store, organization.id).invoices.map(({ at }) => at.slice(0, 10))
  expect(paid).toEqual(expect.arrayContaining(['2025-02-28', '2025-03-31', '2025-04-30']))
})

test('a plan with a declined card ends after a week, and restarts with a new card', async () => {
  const { session, billing, credits, control, press } = await signedIn(PAYING)
  await control('billing/card')
  await control('time', { days: 20 })
  expect(await session()).toMatchObject({ plan: 'plivan', subscription: { status: 'past_due' } })
  await control('time', { days: 8 })
  expect(await session()).toMatchObject({ plan: 'free', subscription: { status: 'unpaid' } })
  expect(await credits()).toMatchObject({ monthlyLeft: 0, bought: 500 })

  const { manageUrl } = await billing()
  await press(manageUrl, { act: 'card', ...CARD })
  expect(await session()).toMatchObject({ plan: 'plivan', subscription: { status: 'active' } })
  expect(await credits()).toMatchObject({ balance: 6350 })
})

test('an ended plan has to be paid again', async () => {
  const { change, press, session, billing, control } = await signedIn(LOOKING)
  await press((await change('plivan')).url, CARD)
  await press((await billing()).manageUrl, { act: 'cancel' })
  await control('time', { days: 32 })
  expect(await session()).toMatchObject({ plan: 'free', subscription: { status: 'canceled' } })
  expect(await press((await change('plivan')).url, CARD)).toContain('You’re on Plivan')
  expect((await session()).plan).toBe('plivan')
})

test('a new card pays for the smaller plan that was planned', async () => {
  const { change, press, session, billing, control } = await signedIn(PAYING)
  await change('creator')
  await control('billing/card')
  await control('time', { days: 20 })
  await press((await billing()).manageUrl, { act: 'card', ...CARD })
  expect((await session()).plan).toBe('creator')
})

test('credits and invoices that may never come are shown without a date', async () => {
  const { change, press, billing, credits, control } = await signedIn(PAYING)
  expect((await credits()).resetsAt).toBe((await billing()).renewsAt)
  await change('creator')
  expect((await credits()).resetsAt).toBeNull()

  const { manageUrl } = await billing()
  await press(manageUrl, { act: 'cancel' })
  expect(await billing()).toMatchObject({ scheduledPlan: null, cancelAtPeriodEnd: true })
  expect((await credits()).resetsAt).toBeNull()

  await press(manageUrl, { act: 'keep' })
  expect((await credits()).resetsAt).toBe((await billing()).renewsAt)
  await control('billing/card')
  await control('time', { days: 20 })
  expect((await credits()).resetsAt).toBeNull()
  expect(await billing()).toMatchObject({ renewsAt: null, currentPeriodEnd: null })
})

test('a new card that is added within the grace period renews the plan', async () => {
  const { buy, press, session, control } = await signedIn(PAYING)
  await control('billing/card')
  await control('time', { days: 20 })
  await press((await buy(1000, 'a')).url, CARD)
  await control('time', { days: 8 })
  expect(await session()).toMatchObject({ plan: 'plivan', subscription: { status: 'active' } })
})

test('only people with the billing permission get the address of the billing page', async () => {
  const shop = await startTestService()
  const token = await shop.signIn(PAYING)
  const { url } = await shop.post('/api/billing/portal', {}, token)
  const { store } = shop.service
  store.commit((change) => {
    for (const account of store.all('accounts')) {
      change.put('accounts', { ...account, ownsOrganization: false })
    }
  })
  expect((await shop.post('/api/billing/portal', {}, token)).error.code).toBe('FORBIDDEN')
  expect(await (await shop.get('/api/billing', token)).text()).not.toContain(url)
})

test('during a sale the former prices match the discounted ones', async () => {
  const { billing, control, get } = await signedIn(LOOKING)
  await control('sale')
  const { sale } = SaleResponseSchema.parse(await (await get('/api/content/sale')).json())
  for (const { id, monthlyCents } of (await billing()).plans.slice(1)) {
    expect(monthlyCents / (sale?.before?.[id] ?? 0)).toBeCloseTo(0.8, 1)
  }
})

const plan = (amount: number) => ({ kind: 'plan', amount }) as const
const bought = (amount: number) => ({ kind: 'bought', amount }) as const
const kept = (amount: number) => ({ kind: 'kept', amount }) as const
const spent = (amount: number) => ({ kind: 'spent', amount }) as const

test.each([
  ['the month goes first', [bought(100), plan(50), spent(-70)], [0, 80]],
  ['a new month replaces the old rest', [plan(50), bought(10), spent(-20), plan(50)], [50, 10]],
  ['a larger plan leaves the old rest', [plan(50), spent(-20), kept(100), plan(90)], [90, 130]],
  ['what comes back fills the month first', [plan(50), spent(-20), spent(30)], [50, 10]],
  [
    'what was bought comes back as such',
    [plan(100), bought(500), spent(-450), spent(450)],
    [100, 500],
  ],
  [
    'the latest payment comes back first',
    [plan(20), bought(50), spent(-40), plan(90), spent(-30), spent(30)],
    [90, 30],
  ],
  [
    'a new month has no room for the last one’s',
    [plan(50), spent(-50), plan(50), spent(50)],
    [50, 50],
  ],
])('credits: %s', (_, entries, [monthlyLeft, left]) => {
  expect(countCredits(entries)).toMatchObject({ monthlyLeft, bought: left })
})

test.each([
  ['2026-01-31T10:00:00.000Z', 1, '2026-02-28T10:00:00.000Z'],
  ['2026-12-15T10:00:00.000Z', 1, '2027-01-15T10:00:00.000Z'],
  ['2028-02-29T10:00:00.000Z', 12, '2029-02-28T10:00:00.000Z'],
])('%s plus %i months lands in the right month', (from, months, to) => {
  expect(addMonths(from, months)).toBe(to)
})
