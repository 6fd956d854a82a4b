import { expect, type Page } from '@playwright/test'
import { rail, signIn, startFirstSession } from './support/accounts.ts'
import { test } from './support/application.ts'
import { settled } from './support/settled.ts'

const card = (page: Page) => page.getByTestId('tour-card')
const spot = (page: Page) => page.getByTestId('tour-spot')
const title = (page: Page) => page.getByTestId('tour-title')

const atStep = (page: Page, count: string) =>
  expect(card(page).filter({ hasText: count }).and(page.locator('[data-place]'))).toBeVisible()

/** The distances between the edges of the spot and those of a part of the page, in px. */
async function distance(page: Page, anchor: string) {
  const [of, around] = await Promise.all([
    page.locator(`[data-tour-anchor="${anchor}"]`).boundingBox(),
    spot(page).boundingBox(),
  ])
  if (!of || !around) return null
  return [of.x - around.x, of.y - around.y, around.width - of.width].map(Math.round)
}

test('the tour leads a seller from any page through the application', async ({ page }) => {
  await signIn(page)
  await page.getByTestId('nav-data').click()
  await page.getByTestId('command-search').fill('tour')
  await page.keyboard.press('Enter')
  await atStep(page, '1 of 8')
  await expect(page).toHaveURL(/localhost\/(#\/)?$/)
  await expect.poll(() => distance(page, 'home-trends')).toEqual([8, 8, 16])
  await page.setViewportSize({ width: 1120, height: 720 })
  await expect.poll(() => distance(page, 'home-trends')).toEqual([8, 8, 16])

  await settled(page)
  await expect(page.getByTestId('tour-next')).toBeFocused()
  await page.keyboard.press('ArrowRight')
  await atStep(page, '2 of 8')
  await page.keyboard.press('Enter')
  await atStep(page, '3 of 8')
  await expect.poll(() => distance(page, 'home-field')).toEqual([8, 8, 16])
  // The page's message box tries to take the focus when it opens.
  await expect(page.getByTestId('tour-next')).toBeFocused()

  await page.getByTestId('tour-chapter-credits').click()
  await atStep(page, '7 of 8')
  await expect(page).toHaveURL(/library/)
  await page.keyboard.press('ArrowLeft')
  await atStep(page, '6 of 8')
  await page.keyboard.press('Escape')
  await expect(card(page)).toBeHidden()
  await expect(page.getByTestId('command-search')).toBeFocused()
})

test('a new user is offered the tour once, and each empty page says what it is for', async ({
  page,
}) => {
  await startFirstSession(page, { email: 'lena@pineandsalt.example', password: 'fern-and-ember' })
  await page.reload()
  await expect(rail(page)).toBeVisible()
  const welcome = page.getByRole('dialog', { name: 'Welcome, Lena' })
  await expect(welcome).toBeVisible()
  // The welcome and the assistant open in the same corner.
  const assistant = page.getByRole('button', { name: 'Assistant', exact: true })
  await assistant.click()
  await expect(welcome).toBeHidden()
  await assistant.click()
  await welcome.getByRole('button', { name: 'Later' }).click()
  await expect(page.getByText('You can find the tour under Help')).toBeVisible()
  await page.reload()
  await expect(rail(page)).toBeVisible()
  // Longer than the welcome took to appear the first time.
  await page.waitForTimeout(4000)
  await expect(welcome).toBeHidden()

  await page.getByTestId('help-button').click()
  await page.getByRole('button', { name: /What’s new/ }).click()
  await atStep(page, '3 of 11')
  await expect(title(page)).toHaveText('Your first chat begins here')
  await page.getByTestId('tour-chapter-plivan').click()
  await atStep(page, '6 of 11')
  await expect(title(page)).toHaveText('It begins with a product')
  await page.getByTestId('tour-bar-end').click()
  await expect(page.getByTestId('help-button')).toBeFocused()
})

test('a step whose part of the page is missing shows in the middle', async ({ page }) => {
  await signIn(page)
  // Too narrow for the list of chats.
  await page.setViewportSize({ width: 740, height: 720 })
  await page.getByTestId('help-button').click()
  await page.getByRole('button', { name: /What’s new/ }).click()
  await atStep(page, '3 of 8')
  await settled(page)
  await page.keyboard.press('ArrowRight')
  await atStep(page, '4 of 8')
  await page.keyboard.press('ArrowRight')
  await atStep(page, '5 of 8')
  await expect(spot(page)).toHaveAttribute('data-anchor', 'missing')
  await expect
    .poll(() => spot(page).boundingBox())
    .toEqual({ x: 210, y: 300, width: 320, height: 120 })
})
