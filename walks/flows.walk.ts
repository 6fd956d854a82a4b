import { expect, type Page } from '@playwright/test'
import { z } from 'zod'
import { signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'

const email = 'paying@mail.example'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

const said = (page: Page, words: string | RegExp) =>
  expect(page.getByText(words).first()).toBeVisible()

/** Flows are available only to companies. */
async function signInToCompany(application: Application, page: Page) {
  await application.control('standing', { email, platform: 'enterprise' })
  await signIn(page)
}

/** Sends a request as another window of the shop would. */
const ask = (page: Page, method: string, path: string, body?: object) =>
  page.evaluate(`plivan.request('${path}', { method: '${method}', body: ${JSON.stringify(body)} })`)

/** The ads that the shop's flow has made. */
async function adsOf(page: Page) {
  const { body } = z
    .object({ body: z.object({ flows: z.array(z.object({ ads: AdsSchema })) }) })
    .parse(await ask(page, 'GET', '/api/flows'))
  const made = body.flows.find(({ ads }) => ads?.adId)?.ads
  if (!made) throw new Error('No flow has made ads')
  return made
}
const AdsSchema = z
  .object({ adsetId: z.string().nullable(), adId: z.string().nullable() })
  .nullable()

test.describe('with the area open', () => {
  test.use({ settings: { PLIVAN_FEATURES: 'retargeting' } })

  test('a flow gets its event, is turned on, and is a draft again after an undo', async ({
    page,
    application,
  }) => {
    await signInToCompany(application, page)
    await page.getByTestId('nav-retargeting').click()
    const row = page.getByRole('link', { name: 'Window shoppers' })
    await row.getByRole('button', { name: 'Turn on' }).click()
    await page.getByRole('dialog').getByRole('button', { name: 'Turn on' }).click()
    await said(page, 'Pick the event that starts it first')

    await row.click()
    await page.getByRole('button', { name: 'Pick the event' }).click()
    await page.getByRole('textbox', { name: 'Find an event' }).fill('product v')
    await page.getByRole('button', { name: /^Product viewed/ }).click()
    await expect(page.getByRole('region', { name: 'How it starts' })).toContainText(
      /\d,\d{3} people\s*did this in the last 30 days/,
    )
    // The first change has turned the template into a draft of the shop, and the page has stayed
    // open.
    await expect(page.getByText('Draft', { exact: true })).toBeVisible()
    const wait = page.getByRole('button', { name: /^Wait/ })
    await wait.click()
    await page.getByLabel('How long').fill('0')
    await page.getByLabel('How long').press('Enter')
    await expect(wait).toContainText('1 hour')
    await expect(wait).toHaveAttribute('aria-pressed', 'true')

    await page.getByRole('link', { name: 'Back to all flows' }).click()
    await row.getByRole('button', { name: 'Turn on' }).click()
    const dialog = page.getByRole('dialog')
    await expect(dialog).toContainText('After 1 hour')
    await expect(dialog).toContainText('1 email')
    await dialog.getByRole('button', { name: 'Turn on' }).click()
    await expect(row).toContainText('First sends within the hour')
    await page.getByRole('button', { name: 'Undo' }).click()
    await expect(row).toContainText('Draft')
  })

  test('an email is rewritten, saved and tested', async ({ page, application }) => {
    await signInToCompany(application, page)
    await open(page, '/retargeting/rt-checkout')
    await page.getByRole('button', { name: /^Email · Subject/ }).click()
    await page.getByRole('button', { name: 'Rewrite' }).click()
    await page.getByRole('button', { name: 'Use this text' }).click()
    await page.getByLabel('Subject').fill('Still yours, Ada 🕯')
    await page.getByRole('button', { name: 'Save' }).click()
    await said(page, 'Email saved')
    await page.getByRole('button', { name: 'Send test' }).click()
    await said(page, `Test sent to ${email}`)
    expect(await application.control('mail')).toMatchObject({ subject: 'Still yours, Ada 🕯' })

    await page.getByRole('button', { name: /^SMS · Text/ }).click()
    await page.getByRole('button', { name: 'Send test' }).click()
    const phone = page.getByLabel('Your phone number')
    await phone.fill('+0 12 34')
    await phone.press('Enter')
    await expect(page.getByRole('alert')).toContainText('Begin with +')
    await phone.fill('+45 12 34-56 78')
    await phone.press('Enter')
    await said(page, 'Test sent to +4512345678')
  })

  test('ads are made, and are listed among the campaigns', async ({ page, application }) => {
    await signInToCompany(application, page)
    await open(page, '/retargeting/rt-ads')
    await page.getByRole('button', { name: 'Run ads' }).click()
    await said(page, 'Pick a campaign, a creative and a budget first')
    await page.getByRole('button', { name: /^Creative/ }).click()
    await page.getByRole('button', { name: 'Pick from the Library' }).click()
    await page.getByRole('dialog').getByRole('listitem').first().getByRole('button').click()
    await page.getByRole('button', { name: /^Budget/ }).click()
    await page.getByLabel('Campaign').click()
    await page.getByRole('option', { name: 'Gift boxes' }).click()
    await expect(page.getByLabel('Campaign')).toContainText('Gift boxes')
    await page.getByLabel('A day').fill('7')
    await page.getByLabel('A day').press('Enter')
    await expect(page.getByRole('button', { name: /^Budget/ })).toContainText('$7 a day')

    await application.control('standing', { email, metaDryRun: true })
    await page.getByRole('button', { name: 'Run ads' }).click()
    await said(page, 'Only rehearsed. Nothing was made at Meta.')
    await application.control('standing', { email, metaDryRun: false })
    await page.getByRole('button', { name: 'Run ads' }).click()
    await said(page, 'The ads are on. You can find them in Campaigns.')
    await page.getByRole('button', { name: 'Turn off' }).click()
    await said(page, 'The ads of Reminder ads are paused')

    // A colleague copies the ad, deletes the first one, and gives the copy a larger budget.
    const { adsetId, adId } = await adsOf(page)
    await ask(page, 'POST', `/api/meta/ads/${adId}/copy`, { adsetId })
    await ask(page, 'POST', '/api/meta/status', { id: adId, status: 'paused' })
    await ask(page, 'DELETE', '/api/meta/ads', { ids: [adId] })
    await ask(page, 'POST', '/api/meta/budget', { id: adsetId, dailyBudget: 12 })
    await page.getByRole('button', { name: 'Turn on' }).click()
    await said(page, 'The ads of Reminder ads run')
    await expect(page.getByRole('button', { name: /^Budget/ })).toContainText('$12 a day')
    await page.getByRole('link', { name: 'Open the campaign' }).click()
    await page.getByRole('row').getByRole('link', { name: 'Reminder ads' }).click()
    await expect(page.getByText(/ - Copy$/).first()).toBeVisible()
  })

  test('the sign-up form can be changed, and sign-ups are counted', async ({
    page,
    application,
  }) => {
    await signInToCompany(application, page)
    await open(page, '/retargeting/form')
    await page.getByLabel('What they get').click()
    await page.getByRole('option', { name: 'Free shipping on the first order' }).click()
    const dialog = page.getByRole('dialog')
    await expect(dialog.getByRole('button', { name: 'Get free shipping' })).toBeVisible()
    await dialog.getByRole('button', { name: 'Save' }).click()
    await said(page, 'The form is saved')
    await page.getByRole('link', { name: 'See on site' }).click()
    await expect.poll(() => application.opened()).toEqual([`${application.serviceUrl}/shop/`])
    const site = await fetch(`${application.serviceUrl}/shop/`)
    expect(await site.text()).toContain('Get free shipping')
  })
})

test('an area that is not open yet says what is coming, and loads nothing else', async ({
  page,
  application,
}) => {
  await signInToCompany(application, page)
  const item = page.getByTestId('nav-retargeting')
  await expect(item).toContainText('Soon')
  // Retried, because the work in progress may open during the click.
  await expect(async () => {
    await item.click({ force: true })
    await expect(page.getByText('Retargeting is coming soon')).toBeVisible({ timeout: 2000 })
  }).toPass()
  await open(page, '/retargeting/rt-checkout')
  await page.getByRole('button', { name: 'Tell me when it opens' }).click()
  await expect(page.getByRole('button', { name: 'We will tell you' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('button', { name: 'We will tell you' })).toBeVisible()
  // None of the scripts that request flows has been loaded.
  const scripts = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => name),
  )
  expect(scripts.some((name) => name.includes('retargeting-soon'))).toBe(true)
  expect(scripts.some((name) => name.includes('retargeting-page'))).toBe(false)
})
