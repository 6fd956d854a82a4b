import { expect, type Page } from '@playwright/test'
import { test } from './support/application.ts'

const PAYING = { email: 'paying@mail.example', password: 'fern-and-ember' }
const LOOKING = { ...PAYING, email: 'looking@mail.example' }
const CHAT = 'Candles for the table'

async function logIn(page: Page, { email, password }: typeof PAYING) {
  await page.getByLabel('E-mail').fill(email)
  await page.getByLabel('Password', { exact: true }).fill(password)
  await page.getByRole('button', { name: 'Log in' }).click()
}

/** The words that the window still holds, on the page or for its next start. */
async function heldBy(page: Page, words: string[]) {
  const held = (await page.content()) + (await page.evaluate('JSON.stringify({ ...localStorage })'))
  return words.filter((word) => held.includes(word))
}

test('the next account finds nothing of the one before', async ({ page, application }) => {
  const words = ['Mara', PAYING.email, CHAT]
  const notifications = page.getByTestId('notifications-menu')
  await page.getByRole('button', { name: 'Log in' }).click()
  await logIn(page, PAYING)
  await page.getByTestId('notifications-button').click()
  await application.control('tickets/state', { state: 'question', title: CHAT })
  await expect(notifications).toContainText(CHAT)
  await page.keyboard.press('Escape')
  await page.getByTestId('account-menu').click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()

  await logIn(page, LOOKING)
  await page.getByRole('dialog', { name: 'Choose your plan' }).waitFor()
  await page.keyboard.press('Escape')
  await page.getByTestId('notifications-button').click()
  await expect(notifications).toBeVisible()
  expect(await heldBy(page, words)).toEqual([])
})
