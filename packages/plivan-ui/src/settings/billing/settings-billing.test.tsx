import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { openShop, renderAt } from '../../testing/stand-in-shop.tsx'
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
])(
  'the label of a subscription that is %s, ending: %s',
  (status, cancelAtPeriodEnd, label, tone) => {
    expect(subscriptionTag({ status, cancelAtPeriodEnd })).toEqual({ label, tone })
  },
)

test.each([
  [false, 'Next invoice', /^Mar \d, 2027 · \$948$/],
  [true, 'Ends on', /^Apr \d, 2027$/],
])('a plan names its next date, ending: %s', (cancelAtPeriodEnd, label, value) => {
  const { billing } = openShop({
    billing: { ...RUNNING, currentPeriodEnd: '2027-04-05T12:00:00Z', cancelAtPeriodEnd },
  })
  expect(nextDate(billing)).toEqual({ label, value: expect.stringMatching(value) })
})

test('a card shows its brand, last digits and expiry date', () => {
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
  await expect.element(page.getByRole('button', { name: 'keep the plan' })).toBeVisible()
  await expect.element(page.getByText('75', { exact: true })).toBeVisible()

  shop.billing = { ...shop.billing, cancelAtPeriodEnd: false }
  usePlivan.setState(({ resyncs }) => ({ resyncs: resyncs + 1 }))
  await expect.element(page.getByText('Next invoice')).toBeVisible()
})

test('if no browser opens the payment page, its address is shown', async () => {
  const { openExternal } = openShop({ session: { plan: 'plivan' }, billing: RUNNING })
  openExternal.mockRejectedValueOnce(new Error('No browser'))
  await renderAt('/', <SettingsBilling />)
  await page.getByRole('button', { name: 'Invoices' }).click()
  await expect.element(page.getByText('https://pay.example/portal')).toBeVisible()
  await expect.element(page.getByText('open in your browser')).not.toBeInTheDocument()
})

test.each([
  ['past_due', '2099-03-02T12:00:00Z', 'plivan', 'Plivan plan', /stops on .*2099 unless/],
  ['unpaid', null, 'free', 'Your plan', 'Update your card, and your plan goes on.'],
])(
  'a subscription that is %s asks for a new card',
  async (status, graceUntil, plan, title, line) => {
    const card = { brand: 'visa', last4: '4242', expMonth: 3, expYear: 2099 }
    const shop = openShop({
      session: { plan, subscription: { status, graceUntil } },
      billing: { plan, status, paymentMethod: card },
    })
    shop.credits = { ...shop.credits, plan }
    await renderAt('/', <SettingsBilling />)
    await expect.element(page.getByText('Your payment did not go through.')).toBeVisible()
    await expect.element(page.getByText(line)).toBeVisible()
    await expect.element(page.getByRole('heading', { name: title })).toBeVisible()
    await expect.element(page.getByText('Free')).not.toBeInTheDocument()
    await page.getByRole('button', { name: 'Update card' }).first().click()
    await expect.poll(() => shop.openExternal).toHaveBeenCalledWith('https://pay.example/portal')
  },
)

test('after a failed read and a retry, only the allowed actions are offered', async () => {
  const { refuse } = openShop({ billing: { selfServe: false } })
  refuse.add('GET /api/billing')
  await renderAt('/', <SettingsBilling />)
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.element(page.getByText('Off today')).toBeVisible()
  refuse.clear()
  await expect.element(page.getByRole('link', { name: 'Invoices' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Change plan' })).not.toBeInTheDocument()
})
