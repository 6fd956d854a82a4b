import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const credits = (page: Page) => page.getByTestId('credits-button')
const low = (page: Page) => page.getByTestId('low-credits')

test('low credits are announced in time, bought, and updated everywhere at once', async ({
  page,
  application,
}) => {
  await signIn(page)
  await application.control('billing/credits', { balance: 230 })
  await expect(low(page)).toContainText('230 credits left. Enough for one more video.')
  await low(page).getByRole('button', { name: 'Buy credits' }).click()
  const slider = page.getByRole('slider', { name: 'How many credits' })
  await slider.press('ArrowRight')
  await expect(page.getByText('You will have 1,330')).toBeVisible()
  await page.getByRole('button', { name: 'Pay $44' }).click()
  await expect.poll(() => application.opened()).toHaveLength(1)

  await credits(page).click()
  const panel = page.getByRole('dialog')
  await expect(panel).toContainText('Credits left230')
  await fetch(application.opened()[0] ?? '', { method: 'POST' })
  // This message disappears after a while, so it is checked first.
  await expect(page.getByText('You have 1,330 now.')).toBeVisible()
  await expect(panel).toContainText('Credits left1,330')
  await expect(credits(page)).toContainText('1,330')
  await panel.getByRole('button', { name: 'History' }).click()
  await expect(page.getByText('+1,100')).toBeVisible()
  await expect(page.getByText(/^1,330 credits left · Plivan/)).toBeVisible()
})

test('a dismissed warning stays away until the credits are even lower', async ({
  page,
  application,
}) => {
  await signIn(page)
  await application.control('billing/credits', { balance: 230 })
  await low(page).getByRole('button', { name: 'Not now' }).click()
  await page.reload()
  await expect(credits(page)).toContainText('230')
  await expect(low(page)).toBeHidden()
  await application.control('billing/credits', { balance: 0 })
  await expect(low(page)).toContainText('Not enough credits for a new ad')
})
