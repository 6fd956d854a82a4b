import { expect, type Locator, type Page } from '@playwright/test'
import { LOOKING, PAYING, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { dismiss } from './support/dismiss.ts'

const box = (page: Page) => page.getByRole('textbox', { name: 'What should we make?' })
const wall = (page: Page) => page.getByRole('list', { name: 'Example ads' })
const tile = (page: Page, name: string) => wall(page).getByRole('button', { name })
const slides = (page: Page) => page.getByRole('region', { name: 'What sells now' })
const numbers = (page: Page) => page.getByRole('region', { name: 'Your Meta ads' })

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

async function dropPictures(target: Locator, names: string[]) {
  const dataTransfer = await target.page().evaluateHandle(`
    const transfer = new DataTransfer()
    const bytes = Uint8Array.from(atob('${PIXEL}'), (letter) => letter.charCodeAt(0))
    for (const name of ${JSON.stringify(names)}) {
      transfer.items.add(new File([bytes], name, { type: 'image/png' }))
    }
    transfer
  `)
  await target.dispatchEvent('dragover', { dataTransfer })
  await target.dispatchEvent('drop', { dataTransfer })
}

test('an example is opened by keyboard, closed, and made again with a product', async ({
  page,
}) => {
  await signIn(page)
  await box(page).fill('For my mug')
  const hat = tile(page, 'Hat day')
  await hat.focus()
  await page.keyboard.press('Enter')
  const ad = page.getByRole('dialog', { name: 'Hat day' })
  await expect(ad).toBeFocused()
  await expect(wall(page).locator('video')).toHaveCount(0)
  await page.keyboard.press('Escape')
  await expect(ad).toBeHidden()
  await expect(hat).toBeFocused()

  await page.keyboard.press('Enter')
  await ad.getByRole('button', { name: 'Recreate' }).click()
  await expect(box(page)).toBeFocused()
  await expect(box(page)).toHaveValue(/^A short video for our wool felt hat.* For my mug$/)
  const files = page.getByRole('list', { name: 'Attachments' })
  await dropPictures(box(page), ['mug.png', 'shelf.png'])
  await expect(files.getByRole('button', { name: 'Product to feature' })).toBeVisible()
  await expect(files.getByRole('button', { name: 'What is it? shelf.png' })).toBeVisible()

  await files.getByRole('button', { name: 'Remove the example' }).click()
  await expect(box(page)).toHaveValue('For my mug')
  await hat.click()
  await ad.getByRole('button', { name: 'Recreate' }).click()
  await expect(box(page)).toBeFocused()
  await expect(page.getByRole('button', { name: 'Start the chat' })).toBeEnabled()
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog', { name: 'Like “Hat day”' })).toBeVisible()
})

test('a slide gives its words to the field and sends nothing', async ({ page }) => {
  await signIn(page)
  await slides(page).getByRole('button', { name: 'Show 2 of 4' }).click()
  await slides(page)
    .getByRole('button', { name: /Gifts for late people/ })
    .click()
  await expect(box(page)).toHaveValue(/^A 15-second video for people who buy gifts late/)
  await expect(box(page)).toBeFocused()
  await expect(page.getByRole('heading', { name: 'What are we selling today?' })).toBeVisible()
})

test('the numbers lead to the same seven days on the Data page', async ({ page }) => {
  await signIn(page)
  await page.getByTestId('nav-data').click()
  await expect(page.getByRole('button', { name: 'Last 30 days' })).toBeVisible()
  await page.getByTestId('nav-home').click()
  await numbers(page).getByRole('link', { name: 'Open data' }).click()
  await expect(page.getByRole('button', { name: 'Last 7 days' })).toBeVisible()
})

test('examples that cannot be read say why, and the rest of Home keeps working', async ({
  page,
  application,
}) => {
  const fault = { route: 'GET /api/inspiration', kind: 'refuse', code: 'INTERNAL' }
  await application.control('fault', fault)
  await signIn(page)
  const reason = page.getByRole('alert').filter({ hasText: 'The demo service was told' })
  await expect(reason).toBeVisible()
  await expect(slides(page).getByRole('heading')).toBeVisible()
  await expect(numbers(page)).toContainText('in sales')
  await application.control('fault/clear')
  await expect(tile(page, 'Hat day')).toBeVisible({ timeout: 30_000 })
})

test('tiles keep their column while a window gets narrower, and all columns end at one height', async ({
  page,
}) => {
  await signIn(page)
  await expect(tile(page, 'Hat day')).toBeVisible()
  const layOut = () =>
    wall(page)
      .getByRole('listitem')
      .evaluateAll((tiles) => {
        const boxes = tiles.map((one) => one.getBoundingClientRect())
        const lefts = [...new Set(boxes.map(({ left }) => Math.round(left)))].sort((a, b) => a - b)
        return {
          columns: boxes.map(({ left }) => lefts.indexOf(Math.round(left))),
          ends: lefts.map((left) =>
            Math.max(...boxes.map((one) => (Math.round(one.left) === left ? one.bottom : 0))),
          ),
        }
      })
  await page.setViewportSize({ width: 1440, height: 900 })
  const wide = await layOut()
  await page.setViewportSize({ width: 1380, height: 900 })
  const narrower = await layOut()
  expect(narrower.columns).toEqual(wide.columns)
  expect(Math.max(...narrower.ends) - Math.min(...narrower.ends)).toBeLessThan(1)
  await page.setViewportSize({ width: 1000, height: 900 })
  await expect(wall(page)).toHaveAttribute('data-columns', '3')
})

test('the invitation to connect Meta returns to Home, and is replaced by the numbers', async ({
  page,
  application,
}) => {
  await application.control('connections', { email: PAYING.email, meta: false })
  await signIn(page)
  await numbers(page).getByRole('link', { name: 'Connect Meta' }).click()
  const dialog = page.getByRole('dialog')
  await expect(dialog).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(dialog).toBeHidden()
  await expect(numbers(page).getByRole('link', { name: 'Connect Meta' })).toBeVisible()

  await application.control('connections', { email: PAYING.email, meta: true })
  await page.evaluate(`window.dispatchEvent(new Event('focus'))`)
  await expect(numbers(page)).toContainText('in sales')
})

test('a template in the address fills the message box, and an unknown one does nothing', async ({
  page,
}) => {
  await signIn(page)
  await page.evaluate(`location.hash = '#/generate?recreate=nothing'`)
  // Waits until the page has removed this template from the address. Otherwise it might remove the
  // next one.
  await expect(page).toHaveURL(/generate$/)
  await expect(box(page)).toHaveValue('')
  await page.evaluate(`location.hash = '#/generate?recreate=k-gift'`)
  await expect(box(page)).toHaveValue(/^The lid flies off/)
  await expect(page.getByText('Like “Lid off”')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Start the chat' })).toBeEnabled()
  await box(page).press('Enter')
  await expect(page.getByText(/Follow the attached video “Lid off, example.mp4”/)).toBeVisible()
})

test('an account without a plan sees the plans, and keeps the example open', async ({ page }) => {
  await signIn(page, LOOKING)
  await dismiss(page.getByRole('dialog', { name: 'Choose your plan' }))
  await tile(page, 'Hat day').click()
  const ad = page.getByRole('dialog', { name: 'Hat day' })
  await ad.getByRole('button', { name: 'Recreate' }).click()
  await expect(page.getByText('Pick a plan to make this ad.')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(ad).toBeVisible()
})
