import { expect, type Page } from '@playwright/test'
import { settled } from './settled.ts'

/** Accounts that every fresh demo service has. */
export const PAYING = { email: 'paying@mail.example', password: 'fern-and-ember' }
export const LOOKING = { ...PAYING, email: 'looking@mail.example' }

/** Signs in and marks the tour as seen. The page learns of the session when it next loads. */
export async function startSession(page: Page, who = PAYING) {
  await startFirstSession(page, who)
  await page.evaluate(
    `plivan.request('/api/state/user/seen', { method: 'PUT', body: { value: { tour: true } } })`,
  )
}

/** Signs in without marking the tour as seen, so that Home offers it. */
export const startFirstSession = (page: Page, who = PAYING) =>
  page.evaluate(`plivan.auth.email.login(${JSON.stringify(who)})`)

/** The panel that opens over the page when there is news about running work. */
export const workPanel = (page: Page) => page.getByRole('region', { name: 'Work in progress' })

/** Folds the work in progress away when it opens, as an operator would to reach what it covers. */
export const foldWorkAway = (page: Page) =>
  page.addLocatorHandler(
    workPanel(page),
    async (panel) => {
      const fold = panel.getByRole('button', { name: 'Fold away' })
      // A menu that the walk has just opened catches all clicks, so the button gets the event
      // directly.
      const foldBelowMenu = () => fold.dispatchEvent('click', {}, { timeout: 1000 })
      // The panel may already be closing, or open again immediately for other work.
      await fold
        .click({ timeout: 1000 })
        .catch(foldBelowMenu)
        .catch(() => {})
    },
    { noWaitAfter: true },
  )

/** Signs in without the sign-in window, which has its own walks. */
export async function signIn(page: Page, who = PAYING) {
  await foldWorkAway(page)
  await signInAndWatch(page, who)
}

/** Signs in for walks that use the work in progress, which is not folded away. */
export async function signInAndWatch(page: Page, who = PAYING) {
  await startSession(page, who)
  await page.reload()
  await expect(rail(page)).toBeVisible()
  await settled(page)
}

/** Fills in the log-in that the window shows. */
export async function logIn(page: Page, { email, password } = PAYING) {
  await page.getByLabel('Email').fill(email)
  await page.getByLabel('Password', { exact: true }).fill(password)
  await page.getByRole('button', { name: 'Log in' }).click()
}

/** Found even behind a dialog, such as the plans that greet a newcomer. */
export const rail = (page: Page) =>
  page.getByRole('navigation', { name: 'Primary', includeHidden: true })
