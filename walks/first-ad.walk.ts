import { readFileSync } from 'node:fs'
import { expect, type Page } from '@playwright/test'
import { rail } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'
import { mailedCode } from './support/mail.ts'
import { publishAll } from './support/publish-all.ts'

const PHOTO = 'packages/plivan-service/media/products/stone-teapot.webp'
const EMAIL = 'mara@mail.example'

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).last().click()

/** Signs up with a new shop and its own photo, and pays. */
async function openShop(page: Page, application: Application) {
  await page.getByLabel('Your name').fill('Mara Lind')
  await press(page, 'Next')
  await page.getByLabel('Email').fill(EMAIL)
  await page.getByLabel('Make a password').fill('ferns-and-embers')
  await press(page, 'Next')
  await page.getByLabel('Digit 1 of 6').focus()
  await page.keyboard.type(await mailedCode(application, EMAIL))
  await press(page, 'Next')
  await page.getByRole('radio', { name: 'Another product' }).click()
  await page.getByLabel('What exactly?').fill('leather bags')
  await press(page, 'Next')
  await page.getByLabel('Website').fill('marlow-leather.example')
  await page.keyboard.press('Enter')
  await page.getByLabel('Brand name').fill('Marlow')
  const photo = { mimeType: 'image/webp', buffer: readFileSync(PHOTO) }
  await page.locator('input[type=file]').setInputFiles({ ...photo, name: 'marlow-satchel.webp' })
  await expect(page.getByRole('img', { name: 'marlow-satchel.webp' })).toBeVisible()
  await press(page, 'Start making ads')
  await expect(rail(page)).toBeVisible()
  await application.control('billing/plan', { email: EMAIL, plan: 'creator' })
  await application.control('billing/credits', { email: EMAIL, balance: 500 })
  await page.reload()
}

async function connectMeta(page: Page, application: Application) {
  await page.evaluate(`location.hash = '#/settings/meta/connect'`)
  await press(page, 'Continue with Facebook')
  await expect.poll(() => application.opened().length).toBe(1)
  const form = new URLSearchParams({ answer: 'continue', changeAds: 'on' })
  await fetch(application.opened()[0] ?? '', { method: 'POST', body: form })
  await page.evaluate(`dispatchEvent(new Event('focus'))`)
  await expect(page.getByRole('radio', { name: 'Marlow With Instagram' })).toBeChecked()
  await press(page, 'Connect Meta')
  await expect(page.getByText('0 campaigns')).toBeVisible()
}

test('a new shop owner gets from the sign-up to a first ad, and sees only their own things', async ({
  page,
  application,
}) => {
  test.slow()
  await openShop(page, application)
  const box = page.getByPlaceholder('Say what you want to sell, and to whom')
  await box.fill('A picture of my Marlow satchel that says “Room for the whole day”')
  await page.keyboard.press('Enter')
  await expect(page.getByText('It says “Room for the whole day”.')).toBeVisible()
  await press(page, /Approve and run/)
  await press(page, 'Approve Room for the whole day')
  await expect(page.getByText('In the Library').first()).toBeVisible()

  await connectMeta(page, application)
  await page.getByTestId('nav-library').click()
  await press(page, 'Select')
  await page.getByRole('checkbox', { name: 'Pick Room for the whole day' }).click()
  await press(page, 'Upload to a campaign')
  await press(page, 'Create campaign')
  await press(page, 'Add 1 to Marlow satchel')
  const link = page.getByRole('textbox', { name: 'Link', exact: true })
  await link.fill('https://marlow-leather.example/satchel')
  await publishAll(page)
  await expect(page.getByText('1 ad published (paused).')).toBeVisible()
})
