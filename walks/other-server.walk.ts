import { expect, type Page } from '@playwright/test'
import { PAYING, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { publishAll } from './support/publish-all.ts'

const TITLE = 'A chat of another version'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

/** The text of all rows on the campaigns page. */
async function campaigns(page: Page) {
  await open(page, '/campaigns')
  await expect(page.getByRole('row').filter({ hasText: 'All campaigns' })).toContainText(/\d+ ads/)
  return page.getByRole('row').allInnerTexts()
}

/** The number of creatives in the Library, read once they are shown. */
async function creatives(page: Page) {
  await page.getByTestId('nav-library').click()
  const tiles = page.getByRole('list', { name: 'Your creatives' }).locator('[data-slot=media-tile]')
  await expect(tiles.nth(10)).toBeVisible()
  return parseInt(await page.getByText(/^\d+ creatives/).innerText())
}

test('another server version locks nobody out, and a page loses only what it cannot read', async ({
  page,
  application,
}) => {
  await signIn(page)
  const figures = await campaigns(page)
  const made = await creatives(page)

  await application.control('spoil')
  await page.reload()
  expect(await campaigns(page)).toEqual(figures)
  expect(await creatives(page)).toBeGreaterThanOrEqual(made)

  const asking = { state: 'question', title: TITLE, request: 'A video, warm and quiet' }
  await application.control('tickets/state', asking)
  await page.getByTestId('nav-tasks').click()
  await page.getByRole('link', { name: TITLE }).first().click()
  const chat = page.getByRole('dialog', { name: TITLE })
  await chat.getByRole('radio').nth(1).click()
  await chat.getByRole('button', { name: 'Continue' }).click()
  await chat.getByLabel('Or describe your own').fill('Slow and close, only hands')
  await chat.getByRole('button', { name: 'Continue' }).click()
  await expect(chat.getByText('225 credits · 4,235 left after')).toBeVisible()
  await page.getByRole('button', { name: 'Approve and run' }).click()
  await application.control('tickets/hurry')
  await expect(chat.getByRole('button', { name: /^Approve / }).first()).toBeVisible()
})

interface AtMeta {
  ads: number
  running: number
  budgets: (number | null)[]
}

/** The account's current contents. The time in the address prevents a cached answer. */
const atMeta = (page: Page): Promise<AtMeta> =>
  page.evaluate(`plivan
    .request('/api/meta/campaigns?range=today&attribution=click_7d&at=${Date.now()}')
    .then(({ body: { campaigns, adsets, ads } }) => ({
      ads: ads.length,
      running: ads.filter((ad) => ad.status === 'active').length,
      budgets: [...campaigns, ...adsets].map((holder) => holder.dailyBudget),
    }))`)

test('a server in agreed-only mode still changes ads, makes them, and brings results', async ({
  page,
  application,
}) => {
  await application.control('standing', { email: PAYING.email, platform: 'enterprise' })
  await application.control('agreed-only')
  // Finishes the work of other chats, so that it does not change the counts later.
  await application.control('tickets/hurry')
  await signIn(page)
  const first = await atMeta(page)

  await open(page, '/campaigns')
  const budget = page.getByRole('button', { name: /^Daily budget of Gift boxes/ })
  await budget.click()
  await page.keyboard.type('77')
  await page.keyboard.press('Enter')
  await expect.poll(() => atMeta(page)).not.toEqual(first)
  await page.getByRole('button', { name: 'Undo' }).click()
  await expect.poll(() => atMeta(page)).toEqual(first)

  await open(page, '/')
  const pause = (column: string) =>
    page
      .getByRole('region', { name: column, exact: true })
      .getByRole('article', { name: 'Pause the 2 ads that lose money' })
  await pause('To do').getByRole('button', { name: 'Pause both' }).click()
  await expect(pause('Done')).toBeVisible()
  expect(await atMeta(page)).toEqual({ ...first, running: first.running - 2 })
  await pause('Done').getByRole('button', { name: 'Undo' }).click()
  await expect(pause('To do')).toBeVisible()
  expect(await atMeta(page)).toEqual(first)

  const made = await creatives(page)
  const planned = { state: 'plan', title: TITLE, request: 'A picture of the Stone teapot' }
  await application.control('tickets/state', planned)
  await page.getByTestId('nav-tasks').click()
  await page.getByRole('link', { name: TITLE }).first().click()
  await page.getByRole('button', { name: 'Approve and run' }).click()
  await application.control('tickets/hurry')
  const chat = page.getByRole('dialog', { name: TITLE })
  await chat.getByRole('button', { name: /^Approve / }).click()
  await expect.poll(() => creatives(page)).toBe(made + 1)

  await page.getByRole('button', { name: 'Select' }).click()
  await page.getByRole('main').getByRole('checkbox').first().click()
  await page.getByRole('button', { name: 'Upload to a campaign' }).click()
  await page.getByRole('radio', { name: /Gift buyers/ }).click()
  await page.getByRole('button', { name: /^Add 1/ }).click()
  await publishAll(page)
  await page.getByRole('region', { name: 'Just published' }).getByRole('switch').click()
  const withOneMore = { ...first, ads: first.ads + 1, running: first.running + 1 }
  await expect.poll(() => atMeta(page)).toEqual(withOneMore)
})
