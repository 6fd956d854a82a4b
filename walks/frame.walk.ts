import { expect, type Page } from '@playwright/test'
import { logIn, LOOKING, PAYING, rail, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { dismiss } from './support/dismiss.ts'

const open = (page: Page, address: string) =>
  page.evaluate(`location.hash = ${JSON.stringify(`#${address}`)}`)
const addressOf = (page: Page) => new URL(page.url()).hash.slice(1)

const FACES = {
  ads: ['Home', 'Generate', 'Library', 'Plivan', 'Campaigns', 'Data'],
  enterprise: ['Home', 'AI create', 'Library', 'Plivan', 'Brands', 'Campaigns', 'Data'],
}

for (const [platform, areas] of Object.entries(FACES)) {
  test(`the rail leads to every area of the "${platform}" face`, async ({ page, application }) => {
    await application.control('standing', { email: PAYING.email, platform })
    await signIn(page)
    for (const area of [...areas, 'Settings']) {
      const item = rail(page).getByRole('link').filter({ hasText: area })
      await item.click()
      await expect(item).toHaveAttribute('aria-current', 'page')
      await expect(page.getByRole('main').getByRole('heading', { level: 1 })).toBeVisible()
    }

    const soon = rail(page).getByRole('button', { name: 'Retargeting' })
    // The button is announced as disabled, and a normal click would wait for it to be enabled.
    await soon.click({ force: true })
    await soon.click({ force: true })
    await expect(page.getByText('Retargeting is coming soon. You')).toHaveCount(1)
    expect(addressOf(page)).toBe('/settings/account')
  })
}

const OLD_ADDRESSES = {
  '/tasks': '/generate',
  '/tasks/new': '/generate',
  '/tasks/42': '/generate/42',
  '/tasks/projects': '/generate/projects',
  '/tasks/projects/spring': '/generate/p/spring',
  '/tickets/42?from=mail': '/generate/42?from=mail',
  '/settings': '/settings/account',
  '/settings/brand': '/settings/account',
  '/rules': '/settings/account',
  '/plans': '/settings/billing',
  '/welcome': '/generate',
  '/sign-in': '/',
  '/brands': '/',
  '/brands/old': '/',
  '/retargeting/rt-back': '/',
  '/no/such/page': '/',
}

test('old addresses lead to their pages, unknown ones to Home', async ({ page }) => {
  await signIn(page)
  for (const [old, now] of Object.entries(OLD_ADDRESSES)) {
    await open(page, '/library')
    await open(page, old)
    await expect.poll(() => addressOf(page), old).toBe(now)
  }
})

test('without a plan the address of the plans opens them over Home', async ({ page }) => {
  await signIn(page, LOOKING)
  const plans = page.getByRole('dialog', { name: 'Choose your plan' })
  // The plans are offered once after signing in.
  await dismiss(plans)

  await open(page, '/library')
  await open(page, '/plans')
  await expect(plans).toBeVisible()
  expect(addressOf(page)).toBe('/')
})

test('the ring in the rail leads to missing connections, and disappears once there are none', async ({
  page,
  application,
}) => {
  await signIn(page)
  await page.getByRole('button', { name: '1 of 2 connected' }).click()
  // A double click opens only one page.
  await page.getByTestId('setup-row-shopify').getByRole('link', { name: 'Connect' }).dblclick()
  await expect.poll(() => application.opened()).toHaveLength(1)

  const body = new URLSearchParams({ id: 'shopify', act: 'on' })
  await fetch(application.opened()[0] ?? '', { method: 'POST', body })
  // The operator returns from the browser.
  await page.evaluate("dispatchEvent(new Event('focus'))")
  await expect(page.getByTestId('nav-setup')).toBeHidden()
  expect(application.opened()).toHaveLength(1)
})

test('an address that was requested before the sign-in opens after it', async ({ page }) => {
  await open(page, '/library?type=video')
  await page.getByRole('button', { name: 'Log in' }).click()
  await logIn(page)
  await expect(page.getByRole('heading', { name: 'Library' })).toBeVisible()
  expect(addressOf(page)).toBe('/library?type=video')
})

test('after a session has ended, the next sign-in returns to the same page', async ({
  page,
  application,
}) => {
  const library = page.getByRole('heading', { name: 'Library' })
  await signIn(page)
  await open(page, '/library?type=video')
  await expect(library).toBeVisible()
  await application.control('session/end', { email: PAYING.email })
  await expect(page.getByText('Your session has ended')).toBeVisible()
  expect(addressOf(page)).toBe('/login')
  await logIn(page)
  await expect(library).toBeVisible()
  expect(addressOf(page)).toBe('/library?type=video')
})

test('a page that fails to load leaves the rest of the window alone, and can be opened again', async ({
  page,
}) => {
  await signIn(page)
  // Blocks the script of an area that has not been opened yet.
  await page.route('**/assets/library-with-editor-*.js', (route) => route.abort())
  await rail(page).getByRole('link', { name: 'Library' }).click()
  await expect(page.getByRole('alert')).toContainText('This page stopped working')
  await rail(page).getByRole('link', { name: 'Home', exact: true }).click()
  await expect(page.getByRole('alert')).toBeHidden()

  await rail(page).getByRole('link', { name: 'Library' }).click()
  await expect(page.getByRole('alert')).toBeVisible()
  await page.unroute('**/assets/library-with-editor-*.js')
  await page.getByRole('button', { name: 'Reload' }).click()
  await expect(page.getByRole('heading', { name: 'Library' })).toBeVisible()
})

test('a light window is light before its scripts have loaded', async ({ page }) => {
  const colour = () => page.evaluate('getComputedStyle(document.documentElement).backgroundColor')
  await signIn(page)
  expect(await colour()).toBe('rgb(10, 10, 10)')
  // Retried, because the work in progress may open, and folding it away closes the menu.
  await expect(async () => {
    await page.getByTestId('account-menu').click()
    await page.getByRole('menuitemradio', { name: 'Light' }).click({ timeout: 2000 })
  }).toPass()
  expect(await colour()).toBe('rgb(244, 245, 247)')

  await page.route('**/assets/*', (route) => route.abort())
  await page.reload()
  expect(await colour()).toBe('rgb(244, 245, 247)')
})

for (const [width, height] of [
  [1120, 720],
  [900, 600],
  // The default window size at a zoom of 200 %.
  [680, 430],
] as const) {
  test(`everything has its place in a window of ${width} × ${height}`, async ({ page }) => {
    await page.setViewportSize({ width, height })
    await signIn(page)
    const controls = page
      .locator('#plivan-rail :is(a, button), #plivan-topbar :is(a, button)')
      .filter({ visible: true })
    for (const control of await controls.all()) await expect(control).toBeInViewport({ ratio: 1 })
    const overflow = 'document.documentElement.scrollWidth - innerWidth'
    expect(await page.evaluate(overflow)).toBeLessThanOrEqual(0)
  })
}

test.describe('with features that are opened early', () => {
  test.use({ settings: { PLIVAN_FEATURES: 'occasionsCalendar, unknown', PLIVAN_DEMO: 'calendar' } })

  test('they are available from the first frame', async ({ page }) => {
    await signIn(page)
    await open(page, '/calendar')
    await expect(page.getByText('Worth planning for')).toBeVisible()
    expect(await page.evaluate('plivan.app.demoFeatures')).toEqual(['calendar'])
  })
})
