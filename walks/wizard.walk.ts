import { expect, type Page } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'

const PHOTO = 'packages/plivan-service/media/products/stone-teapot.webp'

/** The state that the server keeps under this key. */
const saved = (page: Page, scope: 'user' | 'org', key: string) =>
  page.evaluate(`plivan.request('/api/state?scope=${scope}&keys=${key}', { method: 'GET' })
    .then(({ body }) => JSON.stringify(body))`)

const SHOWN_VIDEO = `(() => {
  const video = document.querySelector('[data-slot=view-stage] video')
  return video && [video.videoWidth, video.videoHeight, Math.round(video.duration)]
})()`

const region = (page: Page, name: string | RegExp) => page.getByRole('region', { name })
const plan = (page: Page) => region(page, 'Your plan')
const script = (page: Page, n: number) =>
  region(page, 'Scripts')
    .getByRole('listitem')
    .nth(n - 1)
const credits = (page: Page) => page.getByTestId('credits-button')

async function addProduct(page: Page) {
  await page.getByRole('button', { name: 'Add new' }).click()
  const dialog = page.getByRole('dialog', { name: 'Add a product' })
  await dialog.getByLabel('Address of the product’s page').fill('fern.example/products/blue-bowl')
  await dialog.getByRole('button', { name: 'Read the page' }).click()
  await expect(dialog.getByLabel('Name')).toHaveValue('Blue bowl')
  await dialog.locator('input[type=file]').setInputFiles(PHOTO)
  await dialog.getByLabel('Industry').click()
  await page.getByRole('option', { name: 'Kitchen' }).click()
  await dialog.getByLabel('Price').fill('38')
  await dialog.getByRole('button', { name: 'Add product' }).click()
  await expect(dialog).toBeHidden()
}

/** Finishes all work of the newest chat that needs no answer from the operator. */
async function hurry(page: Page, application: Application) {
  const newest = `plivan.request('/api/tickets', { method: 'GET' }).then(({ body }) =>
    body.tickets.reduce((last, card) => (card.number > last.number ? card : last)).id)`
  await application.control('tickets/hurry', { ticket: await page.evaluate(newest) })
}

test('a product becomes the ads that were planned and paid for', async ({ page, application }) => {
  await signIn(page)
  // The Library keeps this filter, which must not hide the ordered videos.
  await page.evaluate("location.hash = '#/library?type=image'")
  await expect(page.getByRole('button', { name: /^Type/ })).toContainText('Pictures')
  await page.getByTestId('nav-plivan').click()
  await addProduct(page)
  await expect(plan(page)).toContainText('4 videos of Blue bowl')
  await expect.poll(() => saved(page, 'org', 'campaigns')).toContain('"productId":"blue-bowl"')

  const types = region(page, 'Types')
  const live = types.getByRole('group', { name: 'Live demo' })
  await types.getByRole('button', { name: 'Live demo' }).click()
  await live.getByRole('button', { name: 'More' }).click()
  await expect(live).toContainText('2')
  await page.getByRole('button', { name: 'Square' }).click()
  await plan(page).getByRole('button', { name: 'Write the scripts first' }).click()
  await expect(region(page, 'Scripts')).toContainText('4 written')

  await script(page, 2).getByRole('button').click()
  await script(page, 2).getByLabel('Opening').fill('My own first words.')
  // Late in December, it is too late to order for Christmas, so the scripts name no date.
  const theme = new Date().getMonth() === 11 ? 'Halloween' : 'Christmas'
  await page.getByRole('radio', { name: theme }).click()
  // The other scripts are rewritten, and the operator's own words are kept.
  await script(page, 1).getByRole('button').click()
  await expect(script(page, 1).getByLabel('Last line')).toHaveValue(/Order by/)
  await expect(script(page, 2)).toContainText('My own first words.')

  await expect
    .poll(() => saved(page, 'user', 'plivan-plan'))
    .toMatch(/My own first words.*Order by/)
  await page.reload()
  await expect(script(page, 2)).toContainText('My own first words.')
  await expect(plan(page)).toContainText(`for ${theme}`)

  await expect(credits(page)).toContainText('4,460')
  await plan(page).getByRole('button', { name: 'Make 4 videos' }).click()
  await expect(page).toHaveURL(/#\/library/)
  await expect(credits(page)).toContainText('3,560')
  await hurry(page, application)
  const tile = page.locator('[data-slot=media-tile]').filter({ hasText: 'My own first words' })
  await tile.getByRole('link', { name: 'See frames' }).click()
  await page.getByRole('button', { name: 'Make all 4' }).click()
  await expect(page.getByText('Make all 4 videos')).toBeVisible()
  await hurry(page, application)
  await page.getByRole('button', { name: /^Look at My own first words/ }).click()
  await expect.poll(() => page.evaluate(SHOWN_VIDEO)).toEqual([720, 720, 15])
})
