import { expect, type Page } from '@playwright/test'
import { PAYING, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)
const addressOf = (page: Page) => new URL(page.url()).hash.slice(1)

test('the month shows the campaigns, and a line leads to its campaign', async ({ page }) => {
  await signIn(page)
  await open(page, '/calendar/new')
  await expect(page.getByRole('heading', { name: 'Calendar', exact: true })).toBeVisible()
  await expect(page.getByRole('button', { name: /^New (send|post)/ })).toHaveCount(0)

  await page.getByRole('button', { name: 'Next month' }).click()
  const month = await page.getByRole('main').getByRole('heading', { level: 2 }).innerText()
  await page
    .getByRole('button', { name: /^Gift boxes · Meta ads · running/ })
    .first()
    .click()
  await expect(page.getByRole('main')).toContainText('Gift boxes')
  expect(addressOf(page)).toMatch(/^\/campaigns\/[^/]+\/[^/]+$/)

  await page.goBack()
  await expect(page.getByRole('heading', { name: month })).toBeVisible()
})

test('if the campaigns cannot be loaded, the calendar says so and loads them later', async ({
  page,
  application,
}) => {
  await signIn(page)
  await application.control('fault', {
    route: 'GET /api/meta/campaigns',
    kind: 'refuse',
    code: 'INTERNAL',
  })
  await open(page, '/calendar')
  await expect(page.getByText('Couldn’t read the campaigns')).toBeVisible()
  await application.control('fault/clear')
  const ads = page.getByRole('button', { name: /Meta ads/ }).first()
  await expect(ads).toBeVisible({ timeout: 30_000 })
  await expect(page.getByText('Couldn’t read the campaigns')).toHaveCount(0)
})

test('without access to Meta the calendar offers to connect again', async ({
  page,
  application,
}) => {
  await signIn(page)
  await application.control('meta/end-access', { email: PAYING.email })
  await open(page, '/calendar')
  const main = page.getByRole('main')
  await expect(main.getByRole('alert')).toContainText('Your Meta connection expired')
  await expect(main.getByRole('button', { name: 'Try again' })).toHaveCount(0)
  await main.getByRole('link', { name: 'Reconnect' }).click()
  await expect(page.getByRole('dialog', { name: 'Connect Meta' })).toBeVisible()
})

test.describe('with the sample calendar and all its features', () => {
  const features = [
    'scheduleSend',
    'postToSocial',
    'occasionsCalendar',
    'listScheduledSends',
    'bestSendTimes',
    'sendNow',
    'sendResults',
  ]
  test.use({ settings: { PLIVAN_FEATURES: features.join(), PLIVAN_DEMO: 'calendar' } })

  test('an item is tested, moved and deleted', async ({ page }) => {
    await signIn(page)
    await open(page, '/calendar/s-2')
    const detail = page.getByRole('dialog', { name: 'Starter Kit is back' })
    await detail.getByRole('button', { name: 'Send test' }).click()
    await expect(page.getByText('Test sent to paying@mail.example')).toBeVisible()
    await detail.getByRole('button', { name: 'Move to Tue 6 pm' }).click()
    await expect(page.getByText(/^Moved to Tue/)).toBeVisible()
    await expect(detail).toBeHidden()
    expect(addressOf(page)).toBe('/calendar')

    await page.getByRole('radio', { name: 'List' }).click()
    await page
      .getByRole('button', { name: /Starter Kit is back/ })
      .first()
      .click()
    await detail.getByRole('button', { name: 'Delete' }).click()
    await expect(page.getByRole('button', { name: /Starter Kit is back/ })).toHaveCount(0)
  })

  test('a post and an email are planned, and then show in the calendar', async ({ page }) => {
    await signIn(page)
    await open(page, '/calendar')
    const plan = async (...presses: string[]) => {
      for (const name of presses) {
        // oxlint-disable-next-line no-await-in-loop -- one press after another
        await page.getByRole('button', { name, exact: true }).click()
      }
    }
    await plan('New post', 'Go on', 'Looks good', 'Schedule it', 'Done')
    await expect(page.getByText('Scheduled · on the Calendar')).toBeVisible()
    await plan('New send', 'See the email', 'Choose the time', 'Schedule it', 'Done')
    await expect(page.getByText(/^Scheduled for Tue, .* · on the Calendar/)).toBeVisible()
  })
})
