import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

const ITEMS = 10_000

async function openLibrary(page: Page) {
  await page.getByTestId('nav-library').click()
  await expect(grid(page).getByRole('img').or(grid(page).locator('img')).first()).toBeVisible()
}

const grid = (page: Page) => page.getByRole('list', { name: 'Your creatives' })
const tile = (page: Page, name: string) =>
  page.locator('[data-slot=media-tile]').filter({ hasText: name })
const filter = (page: Page, name: string) => page.locator(`[data-filter=${name}]`)

/** In a narrow window, the filters are behind one button. */
async function unfold(page: Page) {
  const folded = page.getByRole('button', { name: /^Filters/, expanded: false })
  if (await folded.isVisible()) await folded.click()
}

async function tick(page: Page, ...rows: RegExp[]) {
  for (const name of rows) await page.getByRole('menuitemcheckbox', { name }).click()
  await page.getByRole('menuitem', { name: 'Done' }).click()
}

test('a filter is there again after a look at Home, and can be cleared', async ({ page }) => {
  await signIn(page)
  await openLibrary(page)
  await filter(page, 'product').click()
  await tick(page, /Soap trio/, /Stone teapot/)
  await filter(page, 'status').click()
  await tick(page, /To review/, /Being made/, /Drafts/)
  const address = /library\?product=soap-trio%2Cstone-teapot&status=ready$/
  await expect(page).toHaveURL(address)
  await expect(tile(page, 'Soap trio').first()).toBeVisible()
  await expect(tile(page, 'Speckle mug')).toHaveCount(0)

  await page.getByTestId('nav-home').click()
  await openLibrary(page)
  await expect(page).toHaveURL(address)
  await expect(filter(page, 'product')).toContainText('Soap trio +1')

  await unfold(page)
  await filter(page, 'status').click()
  await tick(page, /Ready/)
  await expect(page.getByText('No status is chosen, so nothing shows.')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Download all' })).toBeDisabled()
  await page.getByRole('button', { name: 'Clear filters' }).last().click()
  await expect(page).toHaveURL(/library$/)
  await expect(tile(page, 'Speckle mug').first()).toBeVisible()
})

test('picks survive a filter, and Escape clears them', async ({ page }) => {
  await signIn(page)
  await openLibrary(page)
  await page.getByRole('button', { name: 'Select', exact: true }).click()
  const boxes = grid(page).getByRole('checkbox')
  await boxes.first().click()
  await boxes.nth(3).click({ modifiers: ['Shift'] })
  const bar = page.getByRole('toolbar', { name: 'Picked creatives' })
  await expect(bar).toContainText('4 picked')
  await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('nothing like it')
  await expect(bar).toContainText('4 hidden by your filters')
  await page.keyboard.press('Escape')
  await expect(bar).toContainText('4 picked')
  await page.getByRole('button', { name: 'Select', exact: true }).focus()
  await page.keyboard.press('Escape')
  await expect(bar).toBeHidden()
})

test('new items appear by themselves, and count as new until the next visit', async ({
  page,
  application,
}) => {
  await signIn(page)
  await openLibrary(page)
  const state = { state: 'results', request: 'Two videos of the Hearth candle' }
  await application.control('tickets/state', state)
  const fresh = tile(page, 'Hearth candle').filter({ hasText: 'To review' })
  await expect(fresh).toHaveCount(2)
  await fresh
    .getByRole('button', { name: /^Approve/ })
    .first()
    .click()
  await expect(fresh).toHaveCount(1)
})

test('ten thousand items scroll, and only those in sight are drawn', async ({
  page,
  application,
}) => {
  await signIn(page)
  await application.control('library/fill', { count: ITEMS })
  await openLibrary(page)
  const more = page.getByRole('button', { name: /^Show more/ })
  await expect(async () => {
    await page.evaluate("document.querySelector('main').scrollTop = 1e9")
    await expect(more).toBeVisible({ timeout: 100 })
  }).toPass()
  await expect(grid(page).getByRole('listitem').last()).toHaveAttribute('aria-setsize', /^6\d\d$/)
  await more.click()
  await expect(grid(page).getByRole('listitem').last()).toHaveAttribute(
    'aria-setsize',
    /^6[4-9]\d$/,
  )
  expect(await page.locator('main img, main video').count()).toBeLessThan(80)

  await page.evaluate("document.querySelector('main').scrollTop = 0")
  await expect(page.getByRole('heading', { name: 'Library' })).toBeInViewport()
  await expect(tile(page, 'See frames').first()).toBeInViewport()
})
