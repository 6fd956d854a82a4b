import { expect, type Page } from '@playwright/test'
import { foldWorkAway, PAYING, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { mailedCode, signInByCode } from './support/mail.ts'

const open = (page: Page, address: string) => page.evaluate(`location.hash = '#${address}'`)
const dialog = (page: Page) => page.getByRole('dialog')

async function signOut(page: Page) {
  const item = page.getByRole('menuitem', { name: 'Sign out' })
  // Retried, because folding away the work in progress closes the menu.
  await expect(async () => {
    if (!(await item.isVisible())) await page.getByTestId('account-menu').click()
    await item.click({ timeout: 3000 })
  }).toPass()
}

test('a new name and a new address are saved together', async ({ page, application }) => {
  await signIn(page)
  await open(page, '/settings')
  await page.getByLabel('Name').fill('מָרָה Lind-Ortiz')
  await page.getByLabel('Email').fill(' Mara@mail.example ')
  await page.keyboard.press('Enter')
  await expect(dialog(page)).toContainText('mara@mail.example')
  // Found by its test id, because the open dialog hides it from screen readers.
  await expect(page.getByTestId('account-avatar')).toHaveAttribute('aria-label', /מָרָה Lind-Ortiz/)

  const code = await mailedCode(application, 'mara@mail.example')
  const field = dialog(page).getByLabel('Code')
  await field.fill('000 000')
  await page.keyboard.press('Enter')
  await expect(dialog(page)).toContainText('You have 4 more tries.')
  // The code works only once, and the server's answer gets lost.
  const confirm = 'POST /api/account/email/confirm'
  await application.control('fault', { route: confirm, kind: 'cut', times: 1 })
  await field.fill(`${code.slice(0, 3)} ${code.slice(3)}`)
  await page.keyboard.press('Enter')
  await expect(dialog(page)).toBeHidden()
  await expect(page.getByLabel('Email')).toHaveValue('mara@mail.example')
  await expect(page.getByRole('button', { name: 'Save' })).toBeDisabled()

  await signOut(page)
  await signIn(page, { ...PAYING, email: 'mara@mail.example' })
})

test('a first password is set, and the next one needs it', async ({ page, application }) => {
  const email = 'codeonly@mail.example'
  const subscription = { status: 'active' }
  await application.control('standing', { email, plan: 'plivan', subscription })
  await signInByCode(page, application, email)
  await open(page, '/settings/account')
  const choose = async (typed: Record<string, string>) => {
    for (const [label, text] of Object.entries(typed)) {
      await dialog(page).getByLabel(label, { exact: true }).fill(text)
    }
    await page.keyboard.press('Enter')
  }
  await page.getByRole('button', { name: 'Set a password' }).click()
  await choose({ 'New password': 'slow evenings', 'New password once more': 'slow evenings ' })
  await expect(dialog(page)).toContainText('These two are not the same.')
  const route = 'POST /api/account/password'
  await application.control('fault', { route, kind: 'cut', times: 1 })
  await choose({ 'New password once more': 'slow evenings' })
  await expect(dialog(page)).toBeHidden()

  await signOut(page)
  await signIn(page, { email, password: 'slow evenings' })
  await open(page, '/settings/account')
  await page.getByTestId('account-password-change').click()
  const next = { 'New password': 'quiet mornings', 'New password once more': 'quiet mornings' }
  await choose({ 'Current password': 'wrong', ...next })
  await expect(dialog(page).getByLabel('Current password')).toHaveAccessibleDescription(
    'This is not your password.',
  )
})

test('a member deletes their account, and cannot sign in any more', async ({
  page,
  application,
}) => {
  const email = 'jonas@fernandember.example'
  await signInByCode(page, application, email)
  await open(page, '/settings/account')
  await page.getByTestId('account-delete').click()
  const confirm = dialog(page).getByRole('button', { name: 'Delete for good' })
  await expect(confirm).toBeDisabled()
  await dialog(page).getByLabel('Your email address').fill(email.toUpperCase())
  await confirm.dblclick()
  await expect(page.getByText('Your account is deleted')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible()
  await expect(page.getByText('session has ended')).toHaveCount(0)
  const kept = await page.evaluate<string>('JSON.stringify(localStorage)')
  expect(kept).not.toContain('account-jonas')

  await page.getByLabel('Email').fill(email)
  await page.getByRole('button', { name: 'Send a code' }).click()
  await expect(page.getByRole('alert')).toContainText('There is no account for')
})

test('a plan that awaits approval follows the setting to ask before credits are spent', async ({
  page,
  application,
}) => {
  const made = Object(await application.control('tickets/state', { state: 'plan' }))
  await signIn(page)
  const framesFirst = page.getByText('You see the key frames before the videos are made.')
  await open(page, `/generate/${made.id}`)
  await expect(framesFirst).toBeVisible()
  await open(page, '/settings/account')
  const question = page.getByRole('switch', { name: 'Ask me before credits are spent' })
  await question.click()
  await expect(question).not.toBeChecked()
  await open(page, `/generate/${made.id}`)
  await expect(page.getByRole('button', { name: 'Approve and run' })).toBeVisible()
  await expect(framesFirst).toBeHidden()
})

test('large budget increases wait for an admin', async ({ page, application }) => {
  await signInByCode(page, application, 'company@fernandember.example')
  await foldWorkAway(page)
  await open(page, '/settings/team')
  await page.getByRole('switch', { name: 'Raising a budget' }).click()
  const amount = page.getByLabel('The largest raise that needs no approval')
  await expect(amount).toHaveValue('20')
  await amount.fill('12,5')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('alert')).toContainText('Write an amount')
  await page.keyboard.press('Escape')
  await expect(amount).toHaveValue('20')
  await page.getByRole('combobox', { name: 'Who says yes' }).click()
  await page.getByRole('option', { name: 'Admins and the owner' }).click()
  await page.getByText('People', { exact: true }).click()

  // Priya is a manager, who can approve like an admin.
  await signInByCode(page, application, 'priya@fernandember.example')
  await open(page, '/campaigns')
  const budget = page.getByRole('button', { name: /^Daily budget of Candles for evenings/ })
  const before = Number((await budget.innerText()).replace('$', ''))
  const raise = async (by: number) => {
    await budget.click()
    await page.keyboard.type(String(before + by))
    await page.keyboard.press('Enter')
  }
  await raise(15)
  await expect(budget).toHaveText(`$${before + 15}`)
  await raise(45)
  await expect(page.getByText(/one of the organisation's admins/)).toBeVisible()
  await page.getByRole('button', { name: 'Approve and go on' }).click()
  await expect(budget).toHaveText(`$${before + 45}`)

  await signInByCode(page, application, 'jonas@fernandember.example')
  await open(page, '/settings/team')
  await expect(page.getByRole('switch', { name: 'Raising a budget' })).toBeDisabled()
  await expect(page.getByText('Only admins and the owner can change this.')).toBeVisible()
})

test('a rule is kept for a product, and a colleague sees who wrote it', async ({
  page,
  application,
}) => {
  await signInByCode(page, application, 'company@fernandember.example')
  await open(page, '/rules')
  await page.getByLabel('Product', { exact: true }).fill(' Stone teapot ')
  await page.keyboard.press('Enter')
  const rule = page.getByLabel('Rules for Stone teapot')
  await expect(rule).toBeFocused()
  await page.keyboard.type('Steam must be seen.')
  await page.keyboard.press('Control+Enter')
  await expect(page.getByText(/Last saved by Ines Okafor/)).toBeVisible()

  await signInByCode(page, application, 'priya@fernandember.example')
  await open(page, '/settings/rules')
  await expect(rule).toHaveValue('Steam must be seen.')
  await expect(page.getByText(/Last saved by Ines Okafor/)).toBeVisible()

  await rule.fill('Steam and a cup.')
  // The typed text stays when the operator visits another page.
  await open(page, '/settings/team')
  await expect(rule).toBeHidden()
  await open(page, '/settings/rules')
  await expect(rule).toHaveValue('Steam and a cup.')
  const other = { product: 'stone teapot', text: 'No steam.' }
  await page.evaluate(
    `plivan.request('/api/rules', { method: 'PUT', body: ${JSON.stringify(other)} })`,
  )
  const save = page.getByTestId('rule-editor').filter({ has: rule }).getByRole('button')
  await save.click()
  await expect(page.getByRole('alert')).toContainText('No steam.')
  await expect(rule).toHaveValue('Steam and a cup.')
  await save.click()
  await expect(page.getByRole('alert')).toBeHidden()
  await expect(save).toBeDisabled()
})

test('a product is found, gets another price, and leads to its ads', async ({ page }) => {
  await signIn(page)
  await open(page, '/settings/products')
  await page.getByRole('searchbox', { name: 'Search your products' }).fill('TEApot')
  const rows = page.getByTestId('settings-product')
  await expect(rows).toHaveCount(1)
  await rows.click()
  await dialog(page).getByLabel('Price').fill('81.50')
  await dialog(page).getByRole('button', { name: 'Save' }).click()
  await expect(rows).toContainText('$81.50')
  await page.getByRole('link', { name: 'Make ads for Stone teapot' }).click()
  await expect(page).toHaveURL(/#\/plivan$/)
  await expect(page.getByText('Stone teapot').first()).toBeVisible()
})
