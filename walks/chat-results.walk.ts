import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'

const TITLE = 'The chat with results'

/** Creates a chat in the given state and opens it from the list. */
async function openChat(page: Page, application: Application, chat: object) {
  await application.control('tickets/state', { title: TITLE, ...chat })
  await page.getByTestId('nav-tasks').click()
  await page.getByRole('link', { name: TITLE }).first().click()
  const sheet = page.getByRole('dialog', { name: TITLE })
  await expect(sheet).toBeVisible()
  return sheet
}

const credits = (page: Page) => page.getByTestId('credits-button')

test('a finished chat says what is missing and why, and makes it for its price', async ({
  page,
  application,
}) => {
  await signIn(page)
  const chat = await openChat(page, application, { state: 'partial' })
  await expect(chat.getByText('2 videos asked for · 1 made · 1 not made')).toBeVisible()
  const missing = chat.getByRole('region', { name: 'What was not made' })
  await expect(missing).toContainText('Not finished · 225 credits back')
  await expect(credits(page)).toHaveText(/4,460/)

  await missing.getByRole('button', { name: /Make it again/ }).dblclick()
  await expect(missing).toContainText('Being made')
  await expect(credits(page)).toHaveText(/4,235/)
  await application.control('tickets/hurry')
  await chat.getByRole('button', { name: 'Make it', exact: true }).click()
  await application.control('tickets/hurry')
  await chat.getByRole('button', { name: /^Approve / }).click()
  await expect(chat.getByText('2 videos asked for · 2 made · 0 not made')).toBeVisible()
  await expect(missing).toContainText('All of them are made now')

  await chat.getByRole('button', { name: 'More' }).click()
  await page.getByRole('menuitem', { name: 'History' }).click()
  const jobs = page.getByRole('region', { name: 'Jobs' })
  await expect(jobs).toContainText(/for 3 jobs · included in your credits/)
  await expect(jobs.getByRole('listitem').filter({ hasText: '$' })).toHaveCount(3)
})

test('a question about ads is answered with their figures', async ({ page, application }) => {
  await signIn(page)
  const request = 'Which ads sold best last month?'
  const chat = await openChat(page, application, { state: 'done', request })
  const table = chat.getByRole('table', { name: 'Ads with their figures' })
  await expect(table.getByRole('row')).toHaveCount(6)
  await expect(chat.getByText('Cost per purchase, the cheapest first')).toBeVisible()
  await expect(chat.locator('[data-slot=kpi-strip-item]')).toHaveCount(4)

  await table.getByRole('link', { name: 'On Facebook' }).first().click()
  await expect.poll(() => application.opened().at(-1)).toContain('/meta/ads/')
})

test('the history lists each step, and a chat can be renamed', async ({ page, application }) => {
  await signIn(page)
  const chat = await openChat(page, application, { state: 'not-finished' })
  await chat.getByRole('button', { name: 'More' }).click()
  await page.getByRole('menuitem', { name: 'History' }).click()
  const history = page.getByRole('dialog', { name: /^History of chat/ })
  await expect(history.getByRole('list', { name: 'Steps' })).toContainText('Read up on the product')
  await history.getByRole('button', { name: 'Details' }).click()
  await expect(history).toContainText('The last shots did not come out right')
  await page.keyboard.press('Escape')

  await chat.getByRole('button', { name: 'More' }).click()
  await page.getByRole('menuitem', { name: 'Edit' }).click()
  const edit = page.getByRole('dialog', { name: /^Edit chat/ })
  await edit.getByLabel('Title').fill('Candles for long evenings')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog', { name: 'Candles for long evenings' })).toBeVisible()
  await expect(
    page.getByRole('complementary').getByRole('link', { name: 'Candles for long evenings' }),
  ).toBeVisible()
})
