import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openShop, renderAt } from '../../account/entry/stand-in-shop.tsx'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { SettingsBilling } from './settings-billing.tsx'
import { nextDate, paymentMethodCard, subscriptionTag } from './subscription.ts'

const ACTIVE = { status: 'active', graceUntil: null }
const RUNNING = {
  plan: 'plivan',
  status: 'active',
  interval: 'year',
  monthlyTotalCents: 7900,
  periodTotalCents: 94_800,
  renewsAt: '2027-03-02T12:00:00Z',
  currentPeriodEnd: '2027-03-02T12:00:00Z',
} as const

test.each([
  ['active', false, 'Active', 'green'],
  ['active', true, 'Ends soon', 'amber'],
  ['unpaid', false, 'Unpaid', 'red'],
  ['resting', false, 'resting', 'neutral'],
])('a subscription that is %s, ending %s', (status, cancelAtPeriodEnd, label, tone) => {
  expect(subscriptionTag({ status, cancelAtPeriodEnd })).toEqual({ label, tone })
})

test('a card reads as on the card', () => {
  const card = { brand: ' mastercard ', last4: '4444', expMonth: 3, expYear: 2030 }
  expect(paymentMethodCard(card)).toEqual({
    title: 'Mastercard ending in 4444',
    sub: 'Expires 03/30',
  })
  expect(paymentMethodCard({ ...card, brand: '' }).title).toBe('Card ending in 4444')
})

test('a running plan shows what it costs and when, and leads to its payment page', async () => {
  const shop = openShop({ session: { plan: 'plivan', subscription: ACTIVE }, billing: RUNNING })
  await renderAt('/', <SettingsBilling />)
  await expect.element(page.getByText('Plivan plan')).toBeVisible()
  await expect.element(page.getByText('Billed yearly · $948')).toBeVisible()
  await expect.element(page.getByText(/2027 · \$948/)).toBeVisible()
  await expect.element(page.getByText('3 + 1')).toBeVisible()

  await page.getByRole('button', { name: 'Invoices' }).click()
  await expect.element(page.getByText('open in your browser')).toBeVisible()
  expect(shop.openExternal).toHaveBeenCalledWith('https://pay.example/portal')
  shop.billing = { ...shop.billing, cancelAtPeriodEnd: true }
  shop.credits = { ...shop.credits, bought: 75 }
  expect(nextDate(shop.billing)?.value).not.toContain('$')
  window.dispatchEvent(new Event('focus'))
  await expect.element(page.getByText('Ends on')).toBeVisible()
  await expect.element(page.getByText('75', { exact: true })).toBeVisible()

  shop.billing = { ...shop.billing, cancelAtPeriodEnd: false }
  usePlivan.setState(({ resyncs }) => ({ resyncs: resyncs + 1 }))
  await expect.element(page.getByText('Next invoice')).toBeVisible()
})

test('billing that could not be read is read again, and is no more than the account may do', async () => {
  const { refuse } = openShop({ billing: { selfServe: false } })
  refuse.add('GET /api/billing')
  await renderAt('/', <SettingsBilling />)
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.element(page.getByText('Off today')).toBeVisible()
  refuse.clear()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.element(page.getByRole('link', { name: 'Invoices' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Change plan' })).not.toBeInTheDocument()
})
