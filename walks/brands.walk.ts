import { expect, type Page } from '@playwright/test'
import { PAYING, rail, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { settled } from './support/settled.ts'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)
const main = (page: Page) => page.getByRole('main')
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })

test('a project is created and renamed, and its chat remains when it is deleted', async ({
  page,
  application,
}) => {
  await signIn(page)
  await open(page, '/generate')
  await page.getByRole('button', { name: 'Project: No project' }).click()
  await page.getByRole('menuitem', { name: 'New project' }).click()
  const name = page.getByLabel('Project name')
  await name.fill('  Autumn sale ')
  await settled(page)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('button', { name: 'Project: Autumn sale' })).toBeVisible()
  // The dialog has to be closed first: while one is open, the operator is not taken to the new
  // chat.
  await expect(name).toBeHidden()
  await page.getByLabel('What should we make?').fill('Two pictures of the Speckle mug')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { name: 'Two pictures of the Speckle mug' })).toBeVisible()
  const chat = new URL(page.url()).hash.split('/').at(-1)
  await application.control('tickets/state', { ticket: chat, state: 'done' })

  await main(page).getByRole('link', { name: 'Projects', exact: true }).click()
  const cards = page.getByRole('tabpanel').getByRole('listitem')
  const card = cards.filter({ hasText: 'Autumn sale' })
  // The project's cover shows what the chat has made.
  await expect(card.locator('img').first()).toBeVisible()
  await card.hover()
  await card.getByRole('button', { name: 'More' }).click()
  await page.getByRole('menuitem', { name: 'Rename' }).click()
  await name.fill('Winter sale')
  await page.getByRole('button', { name: 'Save' }).click()
  const renamed = cards.filter({ hasText: 'Winter sale' })
  await renamed.hover()
  await renamed.getByRole('button', { name: 'More' }).click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Delete' }).click()
  await expect(renamed).toBeHidden()
  await expect(page.getByRole('link', { name: /Two pictures of the Speckle mug/ })).toHaveCount(1)

  await page.getByRole('button', { name: 'New project' }).first().click()
  await name.fill('Spring')
  await page.getByRole('button', { name: 'Create project' }).click()
  await expect(heading(page, 'Spring')).toBeVisible()
  await expect(page.getByLabel('What should we make?')).toBeFocused()
})

test('a brand keeps its picture when its new website does not answer', async ({
  page,
  application,
}) => {
  await application.control('standing', { email: PAYING.email, platform: 'enterprise' })
  await signIn(page)
  await rail(page).getByRole('link', { name: 'Brands' }).click()
  await page.getByRole('button', { name: 'Add your first brand' }).click()
  const website = page.getByRole('textbox', { name: 'Website' })
  await website.fill('mugs.example')
  await settled(page)
  await page.keyboard.press('Escape')
  await expect(page.getByRole('alertdialog', { name: 'Discard this brand?' })).toBeVisible()
  await page.getByRole('button', { name: 'Keep editing' }).click()
  await page.getByRole('button', { name: 'Add brand' }).click()
  const picture = page.getByRole('img', { name: 'The home page of Mugs’s website' })
  await expect(picture).toBeVisible({ timeout: 15_000 })

  await page.getByRole('button', { name: 'Mugs', exact: true }).click()
  await website.fill('https://offline.example')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('Couldn’t read the website')).toBeVisible({ timeout: 15_000 })
  await expect(picture).toBeVisible()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByText('Reading the website…')).toBeVisible()
})

test('a new product gets its pictures, and after an approval its videos', async ({
  page,
  application,
}) => {
  await application.control('tickets/pace', { times: 30 })
  await application.control('product-ads/live', { title: 'Hearth candle' })
  await signIn(page)
  await rail(page).getByRole('link', { name: 'Products' }).click()
  await page.getByRole('button', { name: 'Check for new products' }).click()
  await expect(page.getByText('New: Hearth candle')).toBeVisible()
  const row = page.getByRole('row', { name: /Hearth candle/ })
  await expect(row).toContainText('Pictures to review', { timeout: 20_000 })
  await expect(row).toContainText('4 of 4')
  await row.getByRole('link', { name: 'Review: Hearth candle' }).click()
  await page
    .getByRole('button', { name: /^Approve (all|4)/ })
    .first()
    .click()

  await open(page, '/products')
  await expect(row).toContainText(/Making videos|Videos to review/, { timeout: 30_000 })
  await row.getByRole('button', { name: /Hearth candle/ }).click()
  await expect(page.getByRole('menuitem')).toHaveText(['Pictures', 'Videos'])
})

test('a chat says what the brand profile lacks, until that is dismissed', async ({
  page,
  application,
}) => {
  await application.control('standing', { email: PAYING.email, platform: 'enterprise' })
  await application.control('brand-profile/empty', { fields: ['category', 'logoUrl'] })
  await signIn(page)
  await open(page, '/generate')
  const gaps = main(page).getByText('Brand profile has no category or logo')
  await expect(gaps).toBeVisible()
  await main(page)
    .getByRole('link', { name: /Hearth candle, autumn launch/ })
    .click()
  await expect(gaps).toBeVisible()
  await main(page)
    .getByRole('link', { name: /Which ads sold best last month/ })
    .click()
  await expect(heading(page, 'Which ads sold best last month?')).toBeVisible()
  await expect(gaps).toBeHidden()

  await open(page, '/generate')
  await main(page).getByRole('button', { name: 'Dismiss' }).click()
  await main(page)
    .getByRole('link', { name: /Hearth candle, autumn launch/ })
    .click()
  await expect(heading(page, 'Hearth candle, autumn launch')).toBeVisible()
  await expect(gaps).toBeHidden()
})
