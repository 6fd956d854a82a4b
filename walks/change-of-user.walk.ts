import { expect, type Page } from '@playwright/test'
import { logIn, LOOKING, PAYING } from './support/accounts.ts'
import { test } from './support/application.ts'
import { dismiss } from './support/dismiss.ts'

const CHAT = 'Candles for the table'

/** Returns the words that are still on the page or in its storage. */
async function heldBy(page: Page, words: string[]) {
  const held = (await page.content()) + (await page.evaluate('JSON.stringify({ ...localStorage })'))
  return words.filter((word) => held.includes(word))
}

test('the next account finds no traces of the previous one', async ({ page, application }) => {
  const words = ['Mara', PAYING.email, CHAT]
  const notifications = page.getByTestId('notifications-menu')
  await page.getByRole('button', { name: 'Log in' }).click()
  await logIn(page)
  await page.getByTestId('notifications-button').click()
  await application.control('tickets/state', { state: 'question', title: CHAT })
  await expect(notifications).toContainText(CHAT)
  await dismiss(notifications)
  await page.getByTestId('account-menu').click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()

  await logIn(page, LOOKING)
  await dismiss(page.getByRole('dialog', { name: 'Choose your plan' }))
  await page.getByTestId('notifications-button').click()
  await expect(notifications).toBeVisible()
  expect(await heldBy(page, words)).toEqual([])
})
