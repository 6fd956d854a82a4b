import { expect, type Page } from '@playwright/test'
import { logIn, PAYING, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { settled } from './support/settled.ts'

test.use({ settings: { PLIVAN_DEMO: 'all' } })
test.beforeEach(({ application }) =>
  application.control('standing', { email: PAYING.email, platform: 'enterprise' }),
)

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)

async function signOutAndIn(page: Page) {
  await settled(page)
  await page.getByTestId('account-menu').press('Enter')
  await expect(page.getByRole('menuitem', { name: 'Account settings' })).toBeFocused()
  await page.keyboard.press('End')
  await expect(page.getByRole('menuitem', { name: 'Sign out' })).toBeFocused()
  await page.keyboard.press('Enter')
  await logIn(page)
  // Signing in again opens Home, whatever was open before.
  await expect(page).toHaveURL(/#\/$/)
}

const CAMPAIGN = 'Pet lovers · Reels'
const AD_SET = '/campaigns/pet/cp-1/as-1'
const ads = (page: Page) => page.getByRole('table', { name: 'Ads' }).getByRole('switch')

/** Picks creatives in the Library for the ad set that is open. */
async function addCreatives(page: Page, names: string[]) {
  await page.getByRole('button', { name: 'Add creatives' }).click()
  const library = page.getByRole('dialog')
  for (const name of names) await library.getByRole('checkbox', { name }).first().click()
  await library.getByRole('button', { name: /^Add/ }).click()
}

test('ads are published into the sample shop, which is reset for the next session', async ({
  page,
}) => {
  await signIn(page)
  await open(page, '/campaigns')
  await expect(page.getByRole('link', { name: CAMPAIGN })).toBeVisible()

  await open(page, AD_SET)
  await expect(ads(page)).toHaveCount(2)
  await addCreatives(page, ['Clean.', 'Clean, mostly', 'Breathe in, breathe out'])
  const texts = page.getByRole('textbox', { name: 'Headline' })
  await expect(texts).toHaveCount(3)
  await expect(texts.first()).toHaveValue('A portrait of your pet, set in glass')
  await page.getByRole('button', { name: 'Publish all' }).dblclick()
  await expect(page.getByText('3 ads published (paused).')).toBeVisible()
  await expect(ads(page)).toHaveCount(5)
  await expect(ads(page).and(page.getByRole('switch', { checked: true }))).toHaveCount(2)

  await signOutAndIn(page)
  await open(page, AD_SET)
  await expect(ads(page)).toHaveCount(2)
})

test('a campaign is made at once, and an undo takes it back', async ({ page }) => {
  await signIn(page)
  await open(page, '/campaigns')
  await page.getByRole('button', { name: 'New campaign' }).click()
  const form = page.getByRole('dialog')
  await form.getByRole('combobox').first().click()
  await page.getByRole('option', { name: 'Hearth candle' }).click()
  await form.getByRole('button', { name: 'Create campaign' }).dblclick()
  const made = page.getByRole('link', { name: 'Hearth candle' })
  await expect(made).toHaveCount(1)
  await expect(page.getByText('Campaign “Hearth candle” created')).toBeVisible()
  await expect(page.getByText('Creating campaign')).toHaveCount(0)
  await page.getByRole('button', { name: 'Undo' }).click()
  await expect(made).toHaveCount(0)
})

test('a budget is raised after an approval, and an undo lowers it again', async ({ page }) => {
  await signIn(page)
  const card = (column: string) =>
    page
      .getByRole('region', { name: column, exact: true })
      .getByRole('article', { name: `Raise the daily budget of “${CAMPAIGN}”` })
  const running = page.getByRole('link').filter({ hasText: CAMPAIGN })
  await card('To do').getByRole('button', { name: 'Raise budget' }).dblclick()
  const change = page.getByRole('dialog', { name: `Raise the daily budget of ${CAMPAIGN}` })
  await expect(change).toContainText('$18 a day')
  await expect(page.getByText('$12/day')).toBeVisible()
  await change.getByRole('button', { name: 'Raise budget' }).click()
  await expect(card('Done')).toBeVisible()
  await expect(running).toContainText('$18/day')

  await open(page, '/campaigns')
  await expect(page.getByRole('row').filter({ hasText: CAMPAIGN })).toContainText('$18')
  await open(page, '/')
  await card('Done').getByRole('button', { name: 'Undo' }).click()
  await expect(card('To do')).toBeVisible()
  await expect(running).toContainText('$12/day')
})

test('a sample answer stays on the board until the session ends', async ({ page }) => {
  await signIn(page)
  await open(page, '/data')
  await page.getByLabel('Ask AI about your data').fill('What is my best posting time?')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Save to board' }).dblclick()
  await page.reload()
  const saved = page.getByRole('button', {
    name: 'Remove from board: What is my best posting time?',
  })
  await expect(saved).toHaveCount(1)

  await signOutAndIn(page)
  await open(page, '/data')
  await expect(page.getByText('Your board is empty.')).toBeVisible()
})

test('the price of an approved plan comes first in the sample history of credits', async ({
  page,
  application,
}) => {
  const title = 'Candles for the table'
  await signIn(page)
  await application.control('tickets/state', { state: 'plan', title })
  await page.getByTestId('nav-tasks').click()
  await page.getByRole('link', { name: title }).first().click()
  await page.getByRole('button', { name: 'Approve and run' }).dblclick()
  await expect(page.getByText(/key frames|opening/i).last()).toBeVisible()
  await page.keyboard.press('Escape')

  const credits = page.getByTestId('credits-button')
  await expect(credits).toHaveText('-')
  await credits.click()
  await page.getByRole('button', { name: 'History' }).click()
  await expect(page.getByRole('dialog', { name: 'Credit history' })).toContainText(
    new RegExp(`${title}Today · [\\d:]+−450Sunset Mosaic · 1 process video`),
  )
  await page.getByRole('button', { name: 'Buy credits' }).click()
  await expect(page.getByText('Credits cannot be bought right now.')).toBeVisible()
})

test.describe('with features that are opened early', () => {
  test.use({ settings: { PLIVAN_DEMO: 'all', PLIVAN_FEATURES: 'retargeting,connectGoogle' } })

  test('a sample login connects a platform, and a sample flow is turned on and off', async ({
    page,
  }) => {
    await signIn(page)
    await open(page, '/settings/connections')
    const google = page.getByTestId('connection-google')
    await google.getByRole('button', { name: 'Connect' }).click()
    await page.getByRole('button', { name: 'Continue as Mara' }).click()
    await expect(google).toContainText('Connected')
    await expect(page.getByTestId('connection-tiktok').getByRole('button')).toHaveCount(0)

    await open(page, '/retargeting/rt-back')
    await page.getByRole('button', { name: 'Turn on' }).dblclick()
    await expect(page.getByText('Back in stock is on')).toBeVisible()
    await page.getByRole('button', { name: 'Turn off' }).click()
    await expect(page.getByText('Back in stock is off')).toBeVisible()
  })
})
