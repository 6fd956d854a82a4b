import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const helpButton = (page: Page) => page.getByTestId('help-button')
const help = (page: Page) => page.getByRole('dialog', { name: 'Help' })

/** Simulates the operator's return to the window, which then loads what is new. */
const comeBack = (page: Page) => page.evaluate("dispatchEvent(new Event('focus'))")

const SCREENSHOT = {
  name: 'broken.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

test('a message from an error panel is answered on another page, and read there', async ({
  page,
  application,
}) => {
  await signIn(page)
  await helpButton(page).click()
  await help(page).getByRole('button', { name: 'Charged twice' }).click()
  await expect(helpButton(page)).toHaveAttribute('data-unread', '0')
  await page.keyboard.press('Escape')

  await application.control('fault', {
    route: 'GET /api/billing',
    kind: 'refuse',
    code: 'INTERNAL',
    message: 'The books are away',
  })
  await page.evaluate("location.hash = '#/settings/billing'")
  await page.getByRole('main').getByRole('button', { name: 'Write to our team' }).click()
  const field = help(page).getByLabel('Your message')
  await expect(field).toBeFocused()
  await help(page).getByRole('button', { name: 'Send' }).click()
  await expect(field).toHaveAttribute('aria-invalid', 'true')
  await field.fill('My bill is gone. שלום 12')
  await help(page).locator('input[type=file]').setInputFiles(SCREENSHOT)

  // The draft stays when the operator closes the help.
  await page.keyboard.press('Escape')
  await page.getByRole('main').getByRole('button', { name: 'Write to our team' }).click()
  await expect(help(page).getByText('broken.png')).toBeVisible()
  await help(page).getByRole('button', { name: 'Send' }).dblclick()
  await expect(help(page).getByText('with a screenshot')).toBeVisible()

  await page.evaluate("location.hash = '#/campaigns'")
  await expect(help(page)).toBeHidden()
  await application.control('support/answer')
  await comeBack(page)
  await expect(page.getByText('Our team answered you')).toBeVisible()
  await expect(helpButton(page)).toHaveAttribute('data-unread', '1')

  await page.getByTestId('notifications-button').click()
  const row = page.getByTestId('notifications-item').filter({ hasText: 'My bill is gone' })
  await expect(row).toHaveCount(1)
  await row.click()
  await expect(help(page).getByText('your screenshot and the code INTERNAL')).toBeVisible()
  await expect(helpButton(page)).toHaveAttribute('data-unread', '0')
})

test('a reply whose answer got lost is sent once, and keeps its words when it was refused', async ({
  page,
  application,
}) => {
  await signIn(page)
  await helpButton(page).click()
  await help(page).getByRole('button', { name: 'Logo looks soft' }).click()
  const route = 'POST /api/support/messages/:id/reply'
  const field = help(page).getByLabel('Write back')

  await application.control('fault', { route, kind: 'refuse', code: 'INTERNAL', times: 1 })
  await field.fill('It is sharp now')
  await page.keyboard.press('Enter')
  await expect(help(page).getByRole('alert')).toBeVisible()
  await expect(field).toHaveValue('It is sharp now')

  await application.control('fault', { route, kind: 'cut', times: 1 })
  await page.keyboard.press('Enter')
  await expect(field).toHaveValue('')
  await expect(help(page).getByText('It is sharp now')).toHaveCount(1)
})
