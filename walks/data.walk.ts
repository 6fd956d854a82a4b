import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'

const RANGE = 'The period every number on this page covers'
const ACCOUNTS = 'Which ad accounts the numbers cover'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

/** Chooses an option of the filter that has this title. */
async function choose(page: Page, filter: string, option: string) {
  await page.getByTitle(filter).click()
  await page.getByRole('menuitemradio', { name: option }).click()
}

/** The cost of each campaign in the page's first table, by the campaign's name. */
async function spending(page: Page, nameIn: string, column: number) {
  const rows = page.getByRole('row').filter({ has: page.locator(nameIn) })
  await expect(rows.first()).toBeVisible()
  const all = await rows.all()
  const amounts = all.map(async (row) => {
    const text = await row.locator(`> :nth-child(${column})`).textContent()
    const name = await row.locator(nameIn).first().textContent()
    return [name ?? '', Number(text?.replace(/[^\d.]/g, ''))] as const
  })
  return new Map(await Promise.all(amounts))
}

async function connectByFacebook(page: Page, application: Application) {
  await page.getByRole('button', { name: 'Connect Meta' }).click()
  await page.getByRole('button', { name: 'Continue with Facebook' }).click()
  await expect.poll(() => application.opened().length).toBe(1)
  const body = new URLSearchParams({ answer: 'continue', changeAds: 'on' })
  await fetch(application.opened().at(-1) ?? '', { method: 'POST', body })
  await page.evaluate(`dispatchEvent(new Event('focus'))`)
  await page.getByRole('radio', { name: 'Fern & Ember, US' }).click()
  await page.keyboard.press('Enter')
}

test('a shop connects its two ad accounts, and the numbers are those of Campaigns', async ({
  page,
  application,
}) => {
  await application.control('connections', { meta: false })
  await signIn(page)
  await open(page, '/data')
  await connectByFacebook(page, application)
  await expect(page.getByTitle(ACCOUNTS)).toContainText('All accounts (2)')
  // The Campaigns area has no page for a campaign of the other account.
  await expect(page.getByText('7 campaigns · click one for its ad sets')).toBeVisible()
  await expect(page.getByRole('link', { name: 'Open in Campaigns' })).toHaveCount(6)

  await choose(page, ACCOUNTS, 'stored')
  await expect(page.getByText('6 campaigns · click one')).toBeVisible()
  const month = await spending(page, 'button[aria-expanded]', 2)
  await choose(page, RANGE, 'Today')
  await expect(page.getByText('Today · updated')).toBeVisible()
  const today = await spending(page, 'button[aria-expanded]', 2)

  await page.getByRole('button', { name: 'Gift boxes' }).click()
  await page.getByRole('link', { name: 'Open the ad set' }).first().click()
  await expect(page).toHaveURL(/campaigns\/all\/.+\/.+/)
  await open(page, '/campaigns')
  const there = await spending(page, 'a[href*="/campaigns/all/"]', 4)
  expect(there.size).toBe(6)
  for (const [name, spend] of there) {
    // Each amount is rounded to whole units.
    expect(Math.abs((month.get(name) ?? 0) + (today.get(name) ?? 0) - spend)).toBeLessThan(1.5)
  }
})

test('numbers that failed to load appear by themselves, and answers are kept on the board', async ({
  page,
  application,
}) => {
  await application.control('fault', { route: 'GET /api/meta/insights', kind: 'refuse' })
  await signIn(page)
  await open(page, '/data')
  await expect(page.getByText('Couldn’t load the ad numbers')).toBeVisible()
  await expect(page.getByRole('alert')).toContainText('was told to refuse this')
  await application.control('fault/clear')
  await expect(page.getByRole('heading', { name: 'Key metrics' })).toBeVisible({ timeout: 30_000 })

  const field = page.getByLabel('Ask AI about your data')
  await field.fill('How did Gift boxes do?')
  await field.press('Enter')
  await page.getByRole('button', { name: 'Ask more' }).click()
  await expect(field).toHaveAttribute('placeholder', 'Ask more about this answer')
  await field.fill('And what did it cost?')
  await field.press('Enter')
  await expect(page.getByText(/^Gift boxes cost .+ The chart counts all campaigns/)).toBeVisible()
  const spent = await page.locator('[data-slot=stat] span').first().textContent()
  await choose(page, RANGE, 'Last 7 days')
  await page.getByRole('button', { name: 'Save to board' }).click()
  const card = page.getByRole('listitem').filter({ hasText: 'From Ask AI' })
  await expect(card).toContainText(`And what did it cost?`)
  await expect(card).toContainText(spent ?? '')

  await open(page, '/data/new')
  const dialog = page.getByRole('dialog', { name: 'Add to board' })
  await dialog.getByRole('button', { name: 'Add', exact: true }).click()
  await expect(page.getByText('Pick a chart first')).toBeVisible()
  await dialog.getByRole('checkbox', { name: 'Key metrics' }).click()
  await dialog.getByRole('button', { name: 'Add', exact: true }).click()
  await expect(dialog).toBeHidden()
  await expect(page).toHaveURL(/#\/data$/)
  await card.getByRole('button', { name: /^Remove from board/ }).click()
  await expect(page.getByText('From Ask AI')).toBeHidden()

  await page.getByRole('button', { name: 'Export PDF' }).click()
  const printed = join(application.saveDir, 'printed.pdf')
  await expect
    .poll(async () => (await readFile(printed).catch(() => '')).length, { timeout: 60_000 })
    .toBeGreaterThan(10_000)
})

test('the charts of an answer in a chat can be saved to Data', async ({ page }) => {
  await signIn(page)
  await open(page, '/generate')
  await page.getByRole('link', { name: /Which ads sold best last month/ }).click()
  await page.getByRole('button', { name: 'Save to Data' }).dblclick()
  // A message may cover the link, and stays for as long as the pointer rests on it.
  await page.mouse.move(0, 0)
  await page.getByRole('link', { name: 'In Data', exact: true }).click()
  const charts = page.getByRole('listitem').filter({ hasText: /From chat \d+/ })
  await expect(charts.first()).toContainText(/Highest:.+Out of \d+ ads · \w+ \d+ to /)
  await expect(charts.last().getByRole('table')).toBeVisible()
  await expect(page.getByText(`${await charts.count()} charts`)).toBeVisible()
})
