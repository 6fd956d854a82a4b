import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useUiStore } from '../../frame/ui-store.ts'
import { openShop, renderAt } from '../../testing/stand-in-shop.tsx'
import { settleCheckouts } from '../plans/payment/settle-checkouts.ts'
import { keepCheckout } from '../plans/payment/started-checkouts.ts'
import { useCheckoutReturn } from './checkout-return.ts'
import { creditsAdapter } from './credits.ts'

function Page() {
  useCheckoutReturn()
  return null
}

const PLAN_CANCELLED = 'The checkout was cancelled. Your plan is as it was.'

test.each([
  ['billing=success&kind=credits&tab=a', '?tab=a', 'Your credits are in. You have 100 now.'],
  ['billing=success&kind=credits&state=processing', '', 'Your payment is on its way'],
  ['billing=cancel&kind=credits', '', 'Your credits are as they were'],
  ['a=1&billing=cancel&kind=plan', '?a=1', PLAN_CANCELLED],
  ['billing=success&kind=plan', '', 'You’re on Plivan · 5,850 credits a month'],
])('the message after a return from the payment page with "%s"', async (query, left, words) => {
  const shop = openShop({})
  shop.credits = { ...shop.credits, plan: 'plivan', monthly: 5850 }
  await renderAt(`/data?${query}`, <Page />)
  await expect.element(page.getByText(words)).toBeVisible()
  await expect
    .element(page.getByLabelText('Address'))
    .toHaveTextContent(new RegExp(`^/data${left.replace('?', '\\?')}$`))
  expect(useUiStore.getState().creditsAwaitingPurchase).toBe(
    query.includes('processing') ? 100 : null,
  )
})

test('credits that were bought in this window are announced once', async () => {
  const shop = openShop({})
  await creditsAdapter.get().refresh()
  keepCheckout({ kind: 'credits', credits: 500 }, 'key')
  shop.addCredits(500)
  await renderAt('/data?billing=success&kind=credits', <Page />)
  await settleCheckouts()
  await expect.element(page.getByText('You have 600 now.')).toBeVisible()
  expect(page.getByText('You have 600 now.').elements()).toHaveLength(1)
})

test('a plan that the account does not have yet is not announced', async () => {
  const shop = openShop({})
  shop.credits = { ...shop.credits, plan: 'free' }
  await renderAt('/data?billing=success&kind=plan', <Page />)
  await expect.poll(() => creditsAdapter.get().getSnapshot().status).toBe('ready')
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(page.getByText('You’re on Free').elements()).toHaveLength(0)
})

test('the message leaves out a balance that cannot be read', async () => {
  openShop({}).refuse.add('GET /api/credits')
  await renderAt('/data?billing=success&kind=credits', <Page />)
  await expect.element(page.getByText('Your credits are in.', { exact: true })).toBeVisible()
})
