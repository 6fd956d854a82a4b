import type { PlanSale } from '@plivan/contract/records/content.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { analyticsConfigFromEnv, NO_ANALYTICS } from '../../core/analytics-config.ts'
import { configureAnalytics, sendEventsTo } from '../../core/analytics/track.ts'
import type { EventClient } from '../../core/analytics/unsent-events.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { useCreativesCount } from '../../home/entry/counts.ts'
import { deferred } from '../../testing/deferred.ts'
import { openShop, renderAt } from '../../testing/stand-in-shop.tsx'
import { announcePlanPaid } from './payment/settle-checkouts.ts'
import { PlansDialog } from './plans-dialog.tsx'

const ACTIVE = { status: 'active', graceUntil: null }
const ENDED = { status: 'canceled', graceUntil: null }
const UNPAID = { status: 'unpaid', graceUntil: null }
const SALE: PlanSale = { id: 'spring', name: 'Spring', line: '', tag: '20% off', before: null }

const capture = vi.fn<EventClient['capture']>()

beforeEach(() => {
  capture.mockReset()
  const host = { client: 'desktop', version: '1' } as const
  configureAnalytics(analyticsConfigFromEnv({ ZORVEL_PANEL_KEY: 'key' }, host))
  sendEventsTo({ capture })
  return () => configureAnalytics(NO_ANALYTICS)
})

const button = (name: string) => page.getByRole('button', { name, exact: true })

async function openDialog(shop: Parameters<typeof openShop>[0], address = '/') {
  const opened = openShop(shop)
  await renderAt(address, <PlansDialog />)
  return opened
}

test('each opening of the dialog is reported as one view', async () => {
  const { refuse } = await openDialog({ session: { subscription: ENDED } })
  refuse.add('GET /api/billing')
  useUiStore.getState().openPlans('sale_button')
  await button('Try again').click()
  refuse.clear()
  await expect.element(button('Start with Plivan')).toBeVisible()
  useUiStore.getState().openPlansDone({ plan: 'Plivan', credits: 5850 })
  await expect.element(button('Make my first ad')).toBeVisible()
  const views = capture.mock.calls.filter(([name]) => name === 'plans_viewed')
  expect(views.map(([, { view, trigger }]) => [view, trigger])).toEqual([['plans', 'sale_button']])
})

test('“Try again” shows that plans that were read before are being read again', async () => {
  const { refuse, slow } = await openDialog({ session: { subscription: ENDED } })
  useUiStore.getState().openPlans('lock')
  await expect.element(button('Start with Plivan')).toBeVisible()
  useUiStore.getState().closePlans()
  await expect.element(page.getByTestId('plans-dialog')).not.toBeInTheDocument()
  refuse.add('GET /api/billing')
  useUiStore.getState().openPlans('lock')
  await expect.element(button('Try again')).toBeVisible()
  slow.set('GET /api/billing', deferred<void>().promise)
  await button('Try again').click()
  await expect.element(page.getByText('Reading the plans…')).toBeVisible()
})

test('a shop that has made ads before is not asked to make its first', async () => {
  useCreativesCount.setState({ status: 'ready', count: 3 })
  await openDialog({ session: { subscription: ENDED } })
  useUiStore.getState().openPlans('look_around_bar')
  await expect.element(page.getByText('Pick a plan to make more ads.')).toBeVisible()
  useUiStore.getState().openPlansDone({ plan: 'Plivan', credits: 5850 })
  await expect.element(button('Make an ad')).toBeVisible()
})

test.each([
  ['what the lock has stopped', '/library', 'make', '/library'],
  ['the plan on the wizard’s page', '/plivan', undefined, '/plivan'],
  ['a new chat', '/library', 'credits', '/generate/new'],
])('after the payment the dialog continues with %s', async (_, address, lockReason, next) => {
  await openDialog({ session: { subscription: ENDED } }, address)
  useUiStore.getState().openPlans('lock', { ...(lockReason && { lockReason }) })
  await expect.element(button('Start with Plivan')).toBeVisible()
  useUiStore.getState().openPlansDone({ plan: 'Plivan', credits: 5850 })
  await button('Make my first ad').click()
  await expect.element(page.getByTestId('plans-dialog')).not.toBeInTheDocument()
  await expect.element(page.getByLabelText('Address')).toHaveTextContent(next)
})

test.each([
  ['a company', { selfServe: false, plans: [] }, 'Your company’s plan was arranged with us.'],
  ['who may not see the bill', { visible: false }, 'Only people with the billing permission'],
])('%s: the dialog says why there is no plan to choose', async (_, billing, line) => {
  const shop = await openDialog({})
  Object.assign(shop.billing, billing)
  useUiStore.getState().openPlans('settings_billing')
  await expect.element(page.getByText(line)).toBeVisible()
  await expect.element(page.getByText('cancel any time')).not.toBeInTheDocument()
})

test.each([
  ['a first plan', ENDED, 'Start with Plivan'],
  ['a payment that was due', UNPAID, 'Check again'],
])('the dialog keeps showing %s until the confirmation is ready', async (_, subscription, name) => {
  const shop = await openDialog({ session: { subscription } })
  useUiStore.getState().openPlans('lock')
  await expect.element(button(name)).toBeVisible()

  const billing = deferred<void>()
  shop.slow.set('GET /api/billing', billing.promise)
  shop.session = { ...shop.session, plan: 'plivan', subscription: ACTIVE }
  await usePlivan.getState().refreshSession()
  const telling = announcePlanPaid('plivan')
  await expect.element(button(name)).toBeVisible()
  billing.resolve()
  await telling
  await expect.element(page.getByText('You’re on Plivan')).toBeVisible()
})

test('a payment is not announced to the account that signed in after it', async () => {
  const shop = await openDialog({ session: { plan: 'plivan', subscription: ACTIVE } })
  const billing = deferred<void>()
  shop.slow.set('GET /api/billing', billing.promise)
  const telling = announcePlanPaid('plivan')
  usePlivan.setState({ session: null, sessionStatus: 'signed-out' })
  billing.resolve()
  await telling
  expect(useUiStore.getState().plansOpen).toBe(false)
})

test('a sale that begins while the dialog is open changes the prices', async () => {
  const shop = await openDialog({ session: { subscription: ENDED } })
  useUiStore.getState().openPlans('lock')
  await expect.element(page.getByText('$79')).toBeVisible()
  shop.sale = SALE
  shop.billing = {
    ...shop.billing,
    plans: shop.billing.plans.map((plan) => ({ ...plan, yearlyCents: 6300 })),
  }
  window.dispatchEvent(new Event('focus'))
  await expect.element(page.getByText('20% off')).toBeVisible()
  await expect.element(page.getByText('$63').first()).toBeVisible()
})
