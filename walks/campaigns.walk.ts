import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'
import { dismiss } from './support/dismiss.ts'

/**
 * Submits a form on the page that the application opened last, as the operator would, and returns
 * to the window.
 */
async function inBrowser(page: Page, application: Application, form: Record<string, string>) {
  const address = application.opened().at(-1) ?? ''
  const answer = await fetch(address, { method: 'POST', body: new URLSearchParams(form) })
  expect(answer.ok).toBe(true)
  await comeBack(page)
}

/** Simulates the operator's return from the browser. */
const comeBack = (page: Page) => page.evaluate(`dispatchEvent(new Event('focus'))`)

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

const row = (page: Page, name: string) =>
  page.getByRole('row').filter({ has: page.getByRole('link', { name, exact: true }) })

/** The amounts of money in a column of the table, from the top down. */
async function amounts(page: Page, column: number) {
  const rows = page.getByRole('row').filter({ hasNot: page.getByRole('columnheader') })
  await expect(rows.first()).toBeVisible()
  const texts = await rows.locator(`> :nth-child(${column})`).allTextContents()
  return texts.map((text) => Number(text.replace(/[^\d.]/g, '')))
}

const sum = (figures: number[]) => figures.reduce((total, figure) => total + figure, 0)

test('a shop connects its European account, and reads its figures in euros', async ({
  page,
  application,
}) => {
  await application.control('connections', { meta: false })
  await signIn(page)
  await open(page, '/settings/connections')
  const meta = page.getByTestId('connection-meta')
  await meta.getByRole('link', { name: 'Connect' }).click()
  await page.getByRole('button', { name: 'Continue with Facebook' }).dblclick()
  await expect(page.getByText('Log in with Facebook in your browser')).toBeVisible()
  expect(application.opened()).toHaveLength(1)

  await inBrowser(page, application, { answer: 'refuse' })
  await expect(page.getByText('You said no on Facebook.')).toBeVisible()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(() => application.opened().length).toBe(2)
  await comeBack(page)
  await inBrowser(page, application, { answer: 'continue', changeAds: 'on' })

  await page.getByRole('radio', { name: 'Fern & Ember, Europe' }).click()
  await page.keyboard.press('Enter')
  await expect(page.getByText('Fern & Ember, Europe is connected')).toBeVisible()
  await expect(page.getByText('10 of 11 work')).toBeVisible()
  const check = { route: 'POST /api/meta/check', kind: 'slow', ms: 3000, times: 1 }
  await application.control('fault', check)
  await page.getByRole('button', { name: 'Check again' }).click()
  await expect(page.getByText('Trying everything once')).toBeVisible()
  await expect(page.getByText('10 of 11 work')).toBeVisible()

  await open(page, '/campaigns')
  await expect(row(page, 'Ceramics, Europe')).toContainText('€18')
  await expect(page.getByRole('main')).not.toContainText('$')

  await open(page, '/settings/meta')
  await page.getByRole('button', { name: 'Disconnect' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Disconnect' }).click()
  await expect(meta).toContainText('Not connected')
  await open(page, '/campaigns')
  await expect(page.getByRole('button', { name: 'Connect Meta' })).toBeVisible()
})

test('a shop connects on the service’s own page, drills down to its ads, and connects again', async ({
  page,
  application,
}) => {
  await application.control('connections', { meta: false })
  await signIn(page)
  await open(page, '/campaigns')
  await page.getByRole('button', { name: 'What you need' }).click()
  await dismiss(page.getByRole('dialog'))
  await page.getByRole('button', { name: 'Connect Meta' }).click()
  await expect(page.getByText('Connect Meta in your browser')).toBeVisible()
  await inBrowser(page, application, { id: 'meta', act: 'on' })

  await expect(row(page, 'All campaigns')).toContainText('6 campaigns, 25 ads')
  const [whole = 0, ...campaigns] = await amounts(page, 4)
  // The first row and the last one both show the total of all campaigns.
  expect(Math.abs(sum(campaigns.slice(0, -1)) - whole)).toBeLessThan(campaigns.length)
  const [, candles = 0] = await amounts(page, 4)
  await row(page, 'Candles for evenings').getByRole('link').click()
  await expect.poll(async () => Math.abs(sum(await amounts(page, 5)) - candles)).toBeLessThan(2)
  const [home = 0] = await amounts(page, 5)
  await row(page, 'Work from home').click()
  await expect(page.getByText('October in a jar')).toBeVisible()
  expect(Math.abs(sum(await amounts(page, 4)) - home)).toBeLessThan(1)

  await page.getByRole('button', { name: 'Last 30 days' }).click()
  await page.getByRole('button', { name: 'Today', exact: true }).click()
  await expect.poll(async () => sum(await amounts(page, 4))).toBeLessThan(home / 10)
  const today = sum(await amounts(page, 4))
  // At night, an ad set may spend less than a dollar in three hours.
  await application.control('time', { hours: 6 })
  await page.reload()
  await page.getByRole('button', { name: 'Last 30 days' }).click()
  await page.getByRole('button', { name: 'Today', exact: true }).click()
  await expect.poll(async () => sum(await amounts(page, 4))).not.toBe(today)

  await application.control('meta/end-access')
  await comeBack(page)
  await expect(page.getByText('Your Meta connection expired')).toBeVisible()
  await expect(page.getByTestId('nav-setup')).toContainText('0 of 2')
  await page.getByRole('button', { name: 'Reconnect' }).click()
  await expect(page.getByText('Connect Meta again in your browser')).toBeVisible()
  await inBrowser(page, application, { id: 'meta', act: 'on' })
  await expect(page.getByText('October in a jar')).toBeVisible()
})

test('old addresses lead to their new place, and “Back” never returns to them', async ({
  page,
}) => {
  await signIn(page)
  await open(page, '/campaigns')
  await expect(row(page, 'Gift boxes')).toBeVisible()
  await row(page, 'Gift boxes').getByRole('link').click()
  await expect(page.getByRole('row', { name: /Last-minute givers/ })).toBeVisible()
  const campaign = (await page.evaluate<string>('location.hash')).split('/').at(-1)

  for (const [old, now] of [
    ['/campaigns/history', '/campaigns/activity'],
    ['/campaigns/attention', '/campaigns/review'],
    [`/campaigns/creative/all/${campaign}`, `/campaigns/all/${campaign}`],
    [`/campaigns/all/${campaign}/gone`, `/campaigns/all/${campaign}`],
    [`/campaigns/gone/${campaign}`, '/campaigns'],
  ]) {
    await open(page, '/generate')
    await expect(page).toHaveURL(/#\/generate$/)
    await open(page, old ?? '')
    await expect(page).toHaveURL(new RegExp(`#${now}$`))
    await page.goBack()
    await expect(page).toHaveURL(/#\/generate$/)
  }
})
