import { expect, type Page } from '@playwright/test'
import { LOOKING, signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'
import { dismiss } from './support/dismiss.ts'

/** Submits a form on the payment page that the application opened last, as the operator would. */
async function inBrowser(application: Application, before: number, form: Record<string, string>) {
  await expect.poll(() => application.opened().length).toBeGreaterThan(before)
  const answer = await fetch(application.opened().at(-1) ?? '', {
    method: 'POST',
    body: new URLSearchParams(form),
  })
  expect(answer.ok).toBe(true)
}

const CARD = { number: '4242 4242 4242 4242' }
const DAYS_TO_RENEWAL = 20

async function openPlans(page: Page) {
  await credits(page).click()
  await page.getByRole('button', { name: 'Plans' }).click()
}
const dialog = (page: Page) => page.getByTestId('plans-dialog')
const bar = (page: Page) => page.getByTestId('look-around-bar')
const credits = (page: Page) => page.getByTestId('credits-button')

test('an account without a plan finds features locked, pays, and can use everything', async ({
  page,
  application,
}) => {
  await signIn(page, LOOKING)
  await expect(dialog(page)).toContainText('Pick a plan to make your first ad.')
  await dialog(page).getByRole('button', { name: 'Look around first' }).click()
  await page.reload()
  await expect(bar(page)).toBeVisible()
  await expect(dialog(page)).toBeHidden()

  await page.evaluate('location.hash = "#/plans?from=mail"')
  await expect(dialog(page)).toBeVisible()
  await expect(page).toHaveURL(/#\/\?from=mail$/)
  await dismiss(dialog(page))

  await credits(page).click()
  await page.getByRole('button', { name: 'Buy credits' }).click()
  await expect(dialog(page)).toContainText('Pick a plan to get your credits.')
  await dialog(page).getByRole('button', { name: 'Start with Plivan' }).dblclick()
  await expect(dialog(page)).toContainText('Pay for Plivan in your browser')
  expect(application.opened()).toHaveLength(1)
  await inBrowser(application, 0, CARD)

  await expect(dialog(page)).toContainText('You’re on Plivan')
  await expect(dialog(page)).toContainText('5,850 credits are in. Everything is open now.')
  await expect(bar(page)).toBeHidden()
  await expect(credits(page)).toContainText('5,850')
  await dialog(page).getByRole('button', { name: 'Make my first ad' }).click()
  await expect(page.getByRole('textbox', { name: 'What should we make?' })).toBeFocused()
})

test.describe('with a key store', () => {
  test.use({ keyStore: true })

  test('a payment made while the window was closed is announced once at the next start', async ({
    page,
    application,
  }) => {
    await signIn(page, LOOKING)
    await dialog(page).getByRole('button', { name: 'Start with Creator' }).click()
    await inBrowser(application, 0, { act: 'cancel' })
    // A press right after the first one would count as a double click.
    await expect(async () => {
      await dialog(page).getByRole('button', { name: 'Open again' }).click()
      expect(application.opened().length).toBeGreaterThan(1)
    }).toPass()
    const address = application.opened().at(-1) ?? ''
    await expect(bar(page)).toBeVisible()

    // The browser writes what the page has stored to the disk a second later.
    await page.waitForTimeout(2000)
    const restarting = application.restart()
    await fetch(address, { method: 'POST', body: new URLSearchParams(CARD) })
    const again = await restarting
    await expect(dialog(again)).toContainText('You’re on Creator')
    await again.reload()
    await expect(credits(again)).toContainText('1,200')
    await expect(dialog(again)).toBeHidden()
  })
})

test('a larger plan begins once it is paid, a smaller one when the month is over', async ({
  page,
  application,
}) => {
  await signIn(page)
  await openPlans(page)
  await dialog(page).getByRole('button', { name: 'Move up to Agency' }).click()
  await expect(dialog(page)).toContainText('Pay for Agency in your browser')
  await inBrowser(application, 0, { act: 'pay' })
  await expect(page.getByText('You’re on Agency · 20,000 credits a month')).toBeVisible()
  // Credits left from the smaller plan are kept.
  await expect(credits(page)).toContainText('24,460')

  await openPlans(page)
  await dialog(page).getByRole('button', { name: 'Switch to Creator' }).click()
  await expect(page.getByText(/^Agency until .*, then Creator$/).first()).toBeVisible()
  await openPlans(page)
  await expect(dialog(page)).toContainText(/Moves to Creator on/)
  await dialog(page).getByRole('button', { name: 'Keep Agency' }).click()
  await expect(page.getByText('You stay on Agency')).toBeVisible()

  await openPlans(page)
  await dialog(page).getByRole('button', { name: 'Switch to Creator' }).click()
  await expect(page.getByText(/^Agency until .*, then Creator$/).first()).toBeVisible()
  await application.control('time', { days: 32 })
  await expect(credits(page)).toContainText('5,660')
})

test('a failed payment locks the account after the grace period, until a new card has paid', async ({
  page,
  application,
}) => {
  await signIn(page)
  await application.control('billing/card')
  await application.control('time', { days: DAYS_TO_RENEWAL })
  await page.reload()
  await expect(credits(page)).toBeVisible()
  await expect(bar(page)).toBeHidden()

  await application.control('time', { days: 8 })
  await expect(dialog(page)).toContainText('Your payment did not go through')
  await dialog(page).getByRole('button', { name: 'Check again' }).click()
  await expect(dialog(page)).toContainText('The payment is still due')

  await dialog(page).getByRole('button', { name: 'Update your card' }).click()
  await inBrowser(application, 0, { act: 'card', ...CARD })
  await expect(dialog(page)).toContainText('You’re on Plivan')
  await expect(bar(page)).toBeHidden()
})
