import type { PlivanBridge } from '@plivan/contract/bridge.ts'
import type { SignInFacts } from '@plivan/contract/records/account.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useBrandsStore } from '../../brands/entry/brands-store.ts'
import { installSignOutReset, usePlivan } from '../../core/store/plivan-store.ts'
import { brandOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { RulesPage } from '../rules/rules-page.tsx'
import { SettingsAccount } from './settings-account.tsx'

const FACTS: SignInFacts = {
  passwordAllowed: true,
  hasPassword: false,
  google: false,
  ownsCompany: false,
}

let answers: Record<string, () => ReturnType<typeof answer>>
let sent: [request: string, body: unknown][]
const openExternal = vi.fn<PlivanBridge['openExternal']>(async () => {})

beforeEach(() => {
  sent = []
  answers = {
    'GET /api/brand': () => answer({ name: 'Fern', logoUrl: null }),
    'GET /api/account': () => answer(FACTS),
    'GET /api/settings/spend-approval': () => answer({ ask: true }),
  }
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  installServer(
    (request, body) => {
      sent.push([request, body])
      return answers[request]?.() ?? refusal(500, 'INTERNAL', 'Off today')
    },
    { openExternal },
  )
})

test('each card fails on its own, and can be loaded again', async () => {
  answers = { 'GET /api/settings/spend-approval': () => answer({ ask: false }) }
  await renderAt('/', <SettingsAccount />)
  await expect.element(page.getByRole('alert').first()).toHaveTextContent('Off today')
  await expect.element(page.getByRole('switch')).toBeEnabled()
  await expect.element(page.getByRole('button', { name: 'Delete account' })).toBeDisabled()
  await page.getByRole('button', { name: 'Try again' }).last().click()
  answers['GET /api/account'] = () => answer({ ...FACTS, ownsCompany: true })
  await expect.element(page.getByText('You own your company’s account')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Delete account' })).toBeDisabled()
})

test('the logo of a website is shown once the website has been read', async () => {
  useBrandsStore.setState({ status: 'ready', brands: [brandOf('fern')] })
  const logoUrl = 'https://fern.example/logo.svg'
  const read = brandOf('fern', { logoUrl, analysisStatus: 'ready' })
  answers['GET /api/brands'] = () => answer({ brands: [read] })
  await renderAt('/', <SettingsAccount />)
  await expect.element(page.getByText('Your videos carry the logo of your website')).toBeVisible()
})

test('a new name stays when the new address is refused', async () => {
  const { user } = sessionOf('ada')
  answers['PATCH /api/account/name'] = () => answer({ ...user, name: 'Ada L.' })
  answers['POST /api/account/email'] = () =>
    answer({ error: { code: 'EMAIL_TAKEN', message: 'Taken', details: { field: 'email' } } }, 409)
  await renderAt('/', <SettingsAccount />)
  const address = page.getByLabelText('Email')
  await page.getByLabelText('Name').fill(' Ada L. ')
  await address.fill('bo@shop.example')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(address).toHaveAccessibleDescription('Taken')
  expect(usePlivan.getState().session?.user.name).toBe('Ada L.')
  await expect.element(address).toHaveValue('bo@shop.example')

  await address.fill(` ${user.email.toUpperCase()} `)
  await expect.element(page.getByRole('button', { name: 'Save' })).toBeDisabled()
})

test.each([
  ['is deleted', answer(null), true],
  ['stays', refusal(401, 'UNAUTHORIZED'), false],
])('the session ends before the server answers that the account %s', async (_, told, isDeleted) => {
  const uninstall = installSignOutReset()
  answers['DELETE /api/account'] = () => {
    usePlivan.getState().endSession('stream_session_ended')
    return told
  }
  await renderAt('/', <SettingsAccount />)
  await page.getByRole('button', { name: 'Delete account' }).click()
  await page.getByLabelText('Your email address').fill(sessionOf('ada').user.email)
  await page.getByRole('button', { name: 'Delete for good' }).click()
  const done = page.getByText('Your account is deleted')
  await expect.element(done).toHaveLength(isDeleted ? 1 : 0)
  expect(usePlivan.getState().sessionEnded).toBe(!isDeleted)
  uninstall()
})

test('Tab leads from the current password to the new one', async () => {
  answers['GET /api/account'] = () => answer({ ...FACTS, hasPassword: true })
  await renderAt('/', <SettingsAccount />)
  await page.getByRole('button', { name: 'Change', exact: true }).click()
  await page.getByLabelText('Current password').click()
  await userEvent.keyboard('ferns and embers{Tab}lamps and linen')
  const next = page.getByLabelText('New password', { exact: true })
  await expect.element(next).toHaveValue('lamps and linen')
})

test('if no browser opens the page for a new password, its address is shown', async () => {
  answers['GET /api/account'] = () => answer({ ...FACTS, hasPassword: true })
  openExternal.mockRejectedValueOnce(new Error('No browser'))
  await renderAt('/', <SettingsAccount />)
  await page.getByRole('button', { name: 'Change', exact: true }).click()
  await page.getByRole('button', { name: 'Forgot it?' }).click()
  await expect.element(page.getByText(/\/forgot-password\?e=/)).toBeVisible()
  await expect.element(page.getByText('Go on in your browser')).not.toBeInTheDocument()
})

test('a rule with only spaces is cleared, and a refused one keeps its text', async () => {
  answers['GET /api/rules'] = () => answer({ rules: [{ product: null, text: 'No captions.' }] })
  await renderAt('/', <RulesPage />)
  const rule = page.getByLabelText('Rules for every product')
  const save = page.getByTestId('rule-save')
  await rule.fill('No music.')
  await save.click()
  await expect.element(rule).toHaveAccessibleDescription('Off today')
  await expect.element(rule).toHaveValue('No music.')

  answers['PUT /api/rules'] = () => answer({ product: null })
  await rule.fill('  \n ')
  await save.click()
  await expect.element(page.getByText('Rule cleared.')).toBeVisible()
  expect(sent).toContainEqual(['PUT /api/rules', { product: null, text: '' }])
  await expect.element(rule).toHaveValue('')
})
