import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const TITLE = 'A chat of another version'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

/** What the campaigns page lists, with all its figures. */
async function campaigns(page: Page) {
  await open(page, '/campaigns')
  await expect(page.getByRole('row').filter({ hasText: 'All campaigns' })).toContainText(/\d+ ads/)
  return page.getByRole('row').allInnerTexts()
}

/** How many creatives the Library counts, once it shows them. */
async function creatives(page: Page) {
  await page.getByTestId('nav-library').click()
  const tiles = page.getByRole('list', { name: 'Your creatives' }).locator('[data-slot=media-tile]')
  await expect(tiles.nth(10)).toBeVisible()
  return parseInt(await page.getByText(/^\d+ creatives/).innerText())
}

test('another version of the server locks nobody out, and costs a page only what is odd', async ({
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
