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

test('a window opened without the server recovers by itself, with all that it could not read', async ({
  page,
  application,
}) => {
  await signIn(page)
  await page.evaluate(`location.hash = '#/settings/billing'`)
  await application.control('fault', { kind: 'page', route: 'GET /api/session', times: 3 })
  await application.control('fault', { kind: 'page', route: 'GET /api/billing' })
  await page.reload()
  await expect(page.getByText('We cannot reach Zorvel right now')).toBeVisible()
  await expect(page.getByText('Couldn’t load your billing')).toBeVisible()

  await application.control('fault/clear')
  // The window may not be connected yet, so the connection is dropped again until the page notices.
  await expect(async () => {
    await application.control('drop', { route: STREAM })
    await expect(page.getByText('$99 a month').first()).toBeVisible({ timeout: 4000 })
  }).toPass()
})
