import { expect } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const STREAM = '/api/events/stream'
const CHAT = 'Candles for the table'

test('what happens while the server is away shows when it is back', async ({
  page,
  application,
}) => {
  await signIn(page)
  await page.getByTestId('notifications-button').click()
  await application.control('fault', { kind: 'refuse', route: STREAM })
  await application.control('drop', { route: STREAM })
  await expect(page.getByText('Connecting…')).toBeVisible()

  await application.control('tickets/state', { state: 'question', title: CHAT })
  await application.control('fault/clear')
  await expect(page.getByTestId('notifications-menu')).toContainText(CHAT)
  await expect(page.getByText('Connecting…')).toBeHidden()
})
