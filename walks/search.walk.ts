import { expect } from '@playwright/test'
import { signInAndWatch, workPanel } from './support/accounts.ts'
import { test } from './support/application.ts'

test('any page is found and opened by keyboard alone', async ({ page, application }) => {
  const { keyboard } = page
  const title = 'A lantern for the longest night'
  await application.control('tickets/state', { state: 'plan', title })
  await signInAndWatch(page)
  await workPanel(page).getByRole('button', { name: 'Fold away' }).click()

  await keyboard.press('Control+k')
  await keyboard.type('assets')
  await expect(page.getByRole('option', { selected: true })).toContainText('Library')
  await keyboard.press('Enter')
  await expect(page.getByRole('heading', { name: 'Library' })).toBeVisible()

  // The search has closed, so the page handles the keys again.
  await expect(page.getByRole('combobox')).not.toBeFocused()
  // The shortcut works over an open menu too.
  await page.getByTestId('account-menu').focus()
  await keyboard.press('Enter')
  await expect(page.getByRole('menu')).toBeVisible()
  await keyboard.press('Control+k')
  await keyboard.type('longest night')
  const chat = page.getByRole('option', { name: title })
  await expect(chat).toHaveAttribute('aria-selected', 'true')
  await keyboard.press('Enter')
  await expect.poll(() => new URL(page.url()).hash).toMatch(/^#\/generate\/ticket-/)
})
