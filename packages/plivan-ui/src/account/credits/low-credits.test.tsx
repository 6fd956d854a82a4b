import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useUiStore } from '../../frame/ui-store.ts'
import { DAY } from '../../lib/times.ts'
import { openShop, renderAt } from '../../testing/stand-in-shop.tsx'
import { CreditsStrip } from '../entry/credits-strip.tsx'
import { creditsAdapter } from '../entry/credits.ts'
import { LowCreditsToast } from './low-credits-card.tsx'

const graceUntil = new Date(Date.now() + 5 * DAY).toISOString()
const UNPAID = { session: { plan: 'creator', subscription: { status: 'past_due', graceUntil } } }

test.each([
  ['the card', LowCreditsToast],
  ['the line in a chat', CreditsStrip],
])('while a payment is missing, %s asks for it and sells no credits', async (_, Low) => {
  openShop(UNPAID)
  await creditsAdapter.get().refresh()
  await renderAt('/', <Low />)
  await expect.element(page.getByText('once your last payment is through')).toBeVisible()
  expect(page.getByRole('button', { name: /Buy|Upgrade|Top up/ }).query()).toBeNull()
  await page.getByRole('button', { name: 'Update card' }).click()
  await expect.element(page.getByLabelText('Address')).toHaveTextContent('/settings/billing')
})

test('a member who cannot see the bill may still buy credits', async () => {
  const shop = openShop(UNPAID)
  Object.assign(shop.billing, { visible: false })
  await creditsAdapter.get().refresh()
  await renderAt('/', <LowCreditsToast />)
  await expect.element(page.getByRole('button', { name: 'Buy credits' })).toBeVisible()
})

test.each([
  [1920, 'left of the panel', 472],
  [1280, 'at the edge of the window', 12],
])('beside a wide assistant in a window of %d px, the card is %s', async (width, _, left) => {
  await page.viewport(width, 800)
  openShop(UNPAID)
  useUiStore.setState({ assistantOpen: true, assistantWide: true })
  await creditsAdapter.get().refresh()
  await renderAt(
    '/',
    <>
      <div id="generating-panel" />
      <LowCreditsToast />
    </>,
  )
  const card = page.getByTestId('low-credits')
  await expect.poll(() => card.element().getBoundingClientRect().left).toBe(left)
})
