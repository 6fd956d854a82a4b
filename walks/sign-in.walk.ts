import { expect, type Page } from '@playwright/test'
import { logIn, LOOKING, PAYING, rail, startSession } from './support/accounts.ts'
import { test } from './support/application.ts'
import { mailedCode } from './support/mail.ts'

const google = (page: Page) => page.getByRole('button', { name: 'Continue with Google' })

/** Goes to the log-in from the first page, which offers the sign-up. */
const toLogIn = (page: Page) => page.getByRole('button', { name: 'Log in' }).click()

const REFUSALS = [
  ['a wrong password', { ...PAYING, password: 'wrong' }, 'does not match this email'],
  ['an unknown address', { ...PAYING, email: 'nobody@mail.example' }, 'There is no account for'],
  ['an account of Google', { ...PAYING, email: 'google@mail.example' }, 'signs in with Google'],
] as const

for (const [what, typed, words] of REFUSALS) {
  test(`${what} is refused in words, and what was typed stays`, async ({ page }) => {
    await toLogIn(page)
    await logIn(page, typed)
    await expect(page.getByRole('alert')).toContainText(words)
    await expect(page.getByLabel('Email')).toHaveValue(typed.email)
  })
}

test('a password signs in, and signing out leads to the log-in', async ({ page }) => {
  await toLogIn(page)
  await logIn(page)
  await rail(page).waitFor()
  await page.getByTestId('account-menu').click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible()
})

test('a work address signs in with a code', async ({ page, application }) => {
  const email = 'company@fernandember.example'
  await toLogIn(page)
  await page.getByLabel('Email').fill(email)
  await page.getByRole('button', { name: 'Send a code' }).click()
  await expect(page.getByLabel('Digit 1 of 6')).toBeFocused()
  await page.keyboard.type(await mailedCode(application, email))
  await expect(rail(page)).toBeVisible()
})

test('a sign-in in the browser can be cancelled and started again', async ({
  page,
  application,
}) => {
  await toLogIn(page)
  await google(page).click()
  await expect(page.getByText('Finish in your browser')).toBeVisible()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect(page.getByRole('alert')).toHaveCount(0)

  await google(page).click()
  await expect.poll(() => application.opened()).toHaveLength(2)
  const opened = new URL(application.opened()[1] ?? '')
  const body = new URLSearchParams({
    ...Object.fromEntries(opened.searchParams),
    account: PAYING.email,
  })
  await fetch(opened.origin + opened.pathname, { method: 'POST', body })
  await expect(rail(page)).toBeVisible()
})

test('a forgotten password is replaced in the browser', async ({ page, application }) => {
  await toLogIn(page)
  await page.getByLabel('Email').fill(PAYING.email)
  await page.getByRole('button', { name: 'Forgot it?' }).click()
  await page.getByRole('button', { name: 'Send the link' }).click()
  await expect(page.getByText('Make your new password in your browser')).toBeVisible()
  const [opened = ''] = application.opened()
  expect(new URL(opened).searchParams.get('e')).toBe(PAYING.email)
})

test('if the server is off, the window says so and keeps trying', async ({ page, application }) => {
  await startSession(page)
  const off = { kind: 'refuse', code: 'UPSTREAM_UNAVAILABLE' }
  await application.control('fault', { ...off, route: 'GET /api/session' })
  await page.reload()
  await expect(page.getByRole('heading', { name: 'We cannot reach Zorvel' })).toBeVisible()
  await application.control('fault/clear')
  await expect(rail(page)).toBeVisible()
})

test('if the answers of the start steps cannot be loaded, the window says so and a retry loads them', async ({
  page,
  application,
}) => {
  await application.control('fault', { kind: 'refuse', route: 'GET /api/state' })
  await startSession(page, LOOKING)
  await page.reload()
  await expect(page.getByRole('heading', { name: 'Your account did not load' })).toBeVisible()
  await application.control('fault/clear')
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(rail(page)).toBeVisible()
})
