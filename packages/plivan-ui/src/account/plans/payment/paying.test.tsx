import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { emitCreditsChange } from '../../../core/transport/server-news.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { MINUTE } from '../../../lib/times.ts'
import { deferred } from '../../../testing/deferred.ts'
import { openShop, renderAt } from '../../../testing/stand-in-shop.tsx'
import { BuyCreditsDialog } from '../../credits/buy-dialog.tsx'
import { PlanStep } from '../plan-step.tsx'
import { PlansDialog } from '../plans-dialog.tsx'
import { payInBrowser } from './await-payment.ts'
import { settleCheckouts } from './settle-checkouts.ts'
import { startedCheckout } from './started-checkouts.ts'

const ACTIVE = { status: 'active', graceUntil: null }
/** The key of the stored purchase. */
const storedKey = () => startedCheckout('credits')?.key ?? expect.fail('Nothing is stored')
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })

test('an upgrade counts as paid only when the session has the new plan', async () => {
  const shop = openShop({
    session: { plan: 'creator', subscription: ACTIVE },
    billing: { plan: 'creator', status: 'active', interval: 'month' },
  })
  await renderAt('/', <PlansDialog />)
  useUiStore.getState().openPlans('sale_button')
  await button('Move up to Plivan').click()
  await expect.element(page.getByText('Pay for Plivan in your browser')).toBeVisible()
  await settleCheckouts()
  await expect.element(page.getByText('You’re on')).not.toBeInTheDocument()

  shop.session = { ...shop.session, plan: 'plivan' }
  await Promise.all([settleCheckouts(), settleCheckouts()])
  await expect.element(page.getByText('You’re on Plivan · 5,850 credits a month')).toBeVisible()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test('a card says that its plan waits for the payment, until another pick or a cancel', async () => {
  const shop = openShop({})
  await renderAt('/', <PlanStep />)
  await button('Start with Creator').click()
  await expect.element(button('Waiting for payment')).toBeDisabled()
  shop.planAnswer = { kind: 'checkout', url: 'https://pay.example/2' }
  const paying = page.getByText('Pay for Plivan in your browser')
  // A press right after the first one counts as part of a double press.
  await vi.waitFor(async () => {
    if (!paying.query()) await button('Start with Plivan').click({ timeout: 1000 })
    expect(paying.query()).toBeVisible()
  }, 20_000)
  await expect.element(button('Start with Creator')).toBeEnabled()
  await button('Cancel').click()
  await expect.element(button('Start with Plivan')).toBeEnabled()
})

test('a slow payment that reaches the server late is still noticed', async () => {
  const shop = openShop({})
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  onTestFinished(() => void vi.useRealTimers())
  const choice = { kind: 'plan', plan: 'plivan', interval: 'month' } as const
  await payInBrowser(choice, 'key', 'https://pay.example/1')
  // The operator returns to read about the plan before paying.
  dispatchEvent(new Event('focus'))
  dispatchEvent(new Event('blur'))
  await vi.advanceTimersByTimeAsync(20 * MINUTE)
  dispatchEvent(new Event('focus'))
  await vi.advanceTimersByTimeAsync(MINUTE / 2)
  shop.session = { ...shop.session, plan: 'plivan', subscription: ACTIVE }
  await vi.advanceTimersByTimeAsync(MINUTE / 10)
  expect(startedCheckout('plan')).toBeUndefined()
})

test('when no browser opens, the person gets the address and can try again', async () => {
  const { openExternal } = openShop({})
  openExternal.mockRejectedValueOnce(new Error('No browser'))
  await renderAt('/', <PlanStep />)
  await button('Start with Creator').click()
  await expect.element(page.getByText('https://pay.example/1')).toBeVisible()
  await expect.element(page.getByText('Pay for Creator')).not.toBeInTheDocument()
  await button('Try again').click()
  await expect.element(page.getByText('Pay for Creator in your browser')).toBeVisible()
})

test('a refused change keeps the plans open and says why', async () => {
  const { refuse } = openShop({ session: { plan: 'plivan', subscription: ACTIVE } })
  refuse.add('POST /api/billing/plan')
  await renderAt('/', <PlansDialog />)
  useUiStore.getState().openPlans('settings_billing')
  await button('Move up to Creator').click()
  await expect.element(page.getByText('The plan could not be changed · Off today')).toBeVisible()
})

test('a change to a smaller plan is announced even if its date is unknown', async () => {
  const shop = openShop({
    session: { plan: 'plivan', subscription: ACTIVE },
    billing: { plan: 'plivan', interval: 'month' },
  })
  shop.planAnswer = { kind: 'scheduled', plan: 'plivan', scheduledPlan: 'creator', at: null }
  await renderAt('/', <PlansDialog />)
  useUiStore.getState().openPlans('settings_billing')
  await button('Switch to Creator').click()
  await expect.element(page.getByText('Plivan for now, then Creator')).toBeVisible()
})

test('a missing payment is checked again on request', async () => {
  const shop = openShop({
    session: { subscription: { status: 'unpaid', graceUntil: null } },
    billing: { status: 'unpaid' },
  })
  await renderAt('/', <PlanStep />)
  await button('Check again').click()
  await expect.element(page.getByText('The payment is still due')).toBeVisible()
  await button('Add a card').click()
  expect(shop.openExternal).toHaveBeenCalledWith('https://pay.example/manage')

  shop.session = { ...shop.session, plan: 'plivan', subscription: ACTIVE }
  await button('Check again').click()
  await expect
    .poll(() => useUiStore.getState().plansDone)
    .toEqual({ plan: 'Plivan', credits: 5850 })
})

test('plans that cannot be read are read again', async () => {
  const { refuse } = openShop({})
  refuse.add('GET /api/billing')
  await renderAt('/', <PlanStep />)
  await expect.element(page.getByText('Off today')).toBeVisible()
  refuse.clear()
  await expect.element(button('Start with Plivan')).toBeVisible()
})

async function buy() {
  useUiStore.getState().openBuyCredits('test')
  await button('Pay $40').dblClick()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
}

test('a double press buys once, and the new credits are announced once', async () => {
  const shop = openShop({ session: { plan: 'creator', subscription: ACTIVE } })
  await renderAt('/', <BuyCreditsDialog />)
  await buy()
  expect(shop.openExternal).toHaveBeenCalledOnce()
  const first = storedKey()
  await buy()
  expect(storedKey()).toBe(first)

  // These credits are returned by stopped work, not bought.
  shop.addCredits(1000, false)
  await settleCheckouts()
  expect(startedCheckout('credits')).toBeDefined()

  const { billingChanged } = useUiStore.getState()
  shop.addCredits(1000)
  await Promise.all([settleCheckouts(), settleCheckouts()])
  await expect.element(page.getByText('You have 2,100 now.')).toBeVisible()
  // Billing is read again, since the payment page may have saved a card.
  expect(useUiStore.getState().billingChanged).toBe(billingChanged + 1)
  expect(startedCheckout('credits')).toBeUndefined()
})

test('credits left over from a smaller plan are not taken for a purchase', async () => {
  const shop = openShop({
    session: { plan: 'creator', subscription: ACTIVE },
    billing: { plan: 'creator', status: 'active', interval: 'month' },
  })
  await renderAt(
    '/',
    <>
      <BuyCreditsDialog />
      <PlansDialog />
    </>,
  )
  await buy()
  useUiStore.getState().openPlans('sale_button')
  await button('Move up to Plivan').click()
  await expect.element(page.getByText('Pay for Plivan in your browser')).toBeVisible()
  shop.session = { ...shop.session, plan: 'plivan' }
  shop.addCredits(1000, false)
  await settleCheckouts()
  await expect.element(page.getByText('You’re on Plivan · 5,850 credits a month')).toBeVisible()
  expect(startedCheckout('credits')).toBeDefined()
})

test('buying the same amount again after a payment starts a new purchase', async () => {
  const shop = openShop({ session: { plan: 'creator', subscription: ACTIVE } })
  shop.addCredits(600)
  await renderAt('/', <BuyCreditsDialog />)
  await buy()
  const first = storedKey()
  // Some credits are spent before the page is paid.
  shop.credits = { ...shop.credits, balance: 100, bought: 100 }
  shop.addCredits(1000)
  await buy()
  await expect.element(page.getByText('You have 1,100 now.')).toBeVisible()
  expect(storedKey()).not.toBe(first)
})

test('an older purchase is not announced when the history could not be read before', async () => {
  const shop = openShop({ session: { plan: 'creator', subscription: ACTIVE } })
  const at = '2025-12-01T09:00:00.000Z'
  shop.rows = [{ id: 'older', title: '', amount: 1000, at, bought: true }]
  shop.refuse.add('GET /api/credits/ledger')
  await renderAt('/', <BuyCreditsDialog />)
  await buy()
  shop.refuse.clear()
  await settleCheckouts()
  expect(startedCheckout('credits')).toBeDefined()
  shop.addCredits(1000)
  await settleCheckouts()
  expect(startedCheckout('credits')).toBeUndefined()
})

test('the button stays in its place when the credits of an earlier purchase arrive', async () => {
  const shop = openShop({ session: { plan: 'creator', subscription: ACTIVE } })
  await renderAt('/', <BuyCreditsDialog />)
  await buy()
  useUiStore.getState().openBuyCredits('test')
  const waits = page.getByRole('dialog').getByText('Pay for 1,000 credits in your browser')
  await expect.element(waits).toBeVisible()
  const place = () => button('Pay $40').element().getBoundingClientRect().top
  const before = place()
  shop.addCredits(1000)
  await settleCheckouts()
  await expect.element(waits).not.toBeInTheDocument()
  expect(place()).toBe(before)
})

test('a plan that was paid elsewhere is noticed', async () => {
  const shop = openShop({})
  await renderAt('/', <PlanStep />)
  await expect.element(button('Start with Plivan')).toBeVisible()
  shop.session = { ...shop.session, plan: 'plivan', subscription: ACTIVE }
  shop.credits = { ...shop.credits, plan: 'plivan' }
  emitCreditsChange({})
  await expect.poll(() => usePlivan.getState().session?.plan).toBe('plivan')
})

test('a plan change continues after its dialog is closed, and a refusal is reported', async () => {
  const shop = openShop({ session: { plan: 'plivan', subscription: ACTIVE } })
  const asked = deferred<void>()
  shop.slow.set('POST /api/billing/plan', asked.promise)
  shop.refuse.add('POST /api/billing/plan')
  await renderAt('/', <PlansDialog />)
  useUiStore.getState().openPlans('settings_billing')
  await button('Move up to Creator').click()
  await button('Close').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  useUiStore.getState().openPlans('settings_billing')
  await expect.element(button('Move up to Creator')).toBeDisabled()
  asked.resolve()
  await expect.element(page.getByText('The plan could not be changed · Off today')).toBeVisible()
  await expect.element(button('Move up to Creator')).toBeEnabled()
})

test('a plan that starts without a payment waits for the session that shows it', async () => {
  const shop = openShop({ session: { subscription: { status: 'canceled', graceUntil: null } } })
  await renderAt('/', <PlansDialog />)
  useUiStore.getState().openPlans('lock')
  shop.planAnswer = { kind: 'changed', plan: 'plivan', renewsAt: null }
  shop.refuse.add('GET /api/session')
  await button('Start with Plivan').click()
  await expect.poll(() => shop.requests).toContain('GET /api/session')
  shop.session = { ...shop.session, plan: 'plivan', subscription: ACTIVE }
  shop.refuse.clear()
  await expect.element(page.getByText('You’re on Plivan')).toBeVisible()
})

test('a payment page that is being opened is not opened again from the next dialog', async () => {
  const shop = openShop({ session: { plan: 'creator', subscription: ACTIVE } })
  const asked = deferred<void>()
  shop.slow.set('POST /api/credits/checkout', asked.promise)
  await renderAt('/', <BuyCreditsDialog />)
  useUiStore.getState().openBuyCredits('test')
  await button('Pay $40').click()
  await button('Close').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  useUiStore.getState().openBuyCredits('test')
  await expect.element(button('Opening…')).toBeDisabled()
  asked.resolve()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect(shop.openExternal).toHaveBeenCalledOnce()
})

test('a payment page that is refused after its dialog was closed is reported', async () => {
  const shop = openShop({ session: { plan: 'creator', subscription: ACTIVE } })
  const asked = deferred<void>()
  shop.slow.set('POST /api/credits/checkout', asked.promise)
  shop.refuse.add('POST /api/credits/checkout')
  await renderAt('/', <BuyCreditsDialog />)
  useUiStore.getState().openBuyCredits('test')
  await button('Pay $40').click()
  await button('Close').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  asked.resolve()
  await expect.element(page.getByText('Off today')).toBeVisible()
})
