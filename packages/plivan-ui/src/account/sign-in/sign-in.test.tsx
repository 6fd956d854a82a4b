import type { PlivanBridge, PlivanResponse } from '@plivan/contract/bridge.ts'
import axe from 'axe-core'
import { MemoryRouter, useLocation } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { brandOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal, standInBridge } from '../../testing/stand-in-bridge.ts'
import type { GateWindow } from '../gate/gate-view.ts'
import { SignIn } from './sign-in.tsx'

const ROUTING = {
  kind: 'personal',
  suggested: 'company',
  email: 'ada@mail.example',
  workEmail: null,
  company: null,
}

const SIGNING_IN = {
  status: 'signing-in',
  signedIn: false,
  persistent: true,
  error: null,
} as const

const show = (window: GateWindow) =>
  render(
    <MemoryRouter>
      <SignIn {...window} />
    </MemoryRouter>,
  )

beforeEach(() => {
  installServer((request) => {
    if (request.includes('/kind')) return answer({ kind: 'personal' })
    if (request.includes('/sign-up')) return answer(ROUTING)
    return refusal(503, 'UPSTREAM_UNAVAILABLE')
  })
  usePlivan.setState({ sessionStatus: 'signed-out' })
  sessionStorage.clear()
})

test.each<[string, GateWindow, string]>([
  ['the first window', { windowKey: 'sign-in' }, 'Your name'],
  ['the log-in', { windowKey: 'log-in' }, 'Password'],
  ['a forgotten password', { windowKey: 'log-in', step: 'forgot' }, 'Email'],
  ['whom the account is for', { windowKey: 'start', step: 'you' }, 'Work email'],
  ['what the ads are for', { windowKey: 'start', step: 'what' }, 'Beauty and care'],
  ['where the shop is', { windowKey: 'start', step: 'link' }, 'Website'],
])('%s has no accessibility violation', async (_, window, label) => {
  if (window.windowKey === 'start') {
    usePlivan.setState({ sessionStatus: 'signed-in', session: sessionOf('ada') })
  }
  const { container } = await show(window)
  await expect.element(page.getByText(label).first()).toBeVisible()
  expect(await violationsOf(container)).toEqual([])
})

const violationsOf = async (container: Element) =>
  (await axe.run(container)).violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])

test('a short password is refused beside its field, which keeps the focus', async () => {
  await show({ windowKey: 'sign-in' })
  await page.getByLabelText('Your name').fill('Ada')
  await page.getByRole('button', { name: 'Next' }).click()
  await page.getByLabelText('Email').fill('ada@mail.example')
  const password = page.getByLabelText('Make a password')
  await password.fill('short')
  await page.getByRole('button', { name: 'Next' }).click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Use at least 8 characters')
  await expect.element(password).toHaveAccessibleDescription('Use at least 8 characters.')
  await expect.element(password).toHaveFocus()
})

test('a sign-in with Google says what to do, and can open its page again', async () => {
  const signInPage = 'https://account.example/sign-in'
  const openExternal = vi.fn<PlivanBridge['openExternal']>(async () => {})
  const { bridge } = standInBridge(() => answer(null), { openExternal })
  const signIn = () => new Promise<never>(() => {})
  installServer(() => answer({ kind: 'personal' }), {
    openExternal,
    auth: { ...bridge.auth, signIn },
    session: {
      ...bridge.session,
      onChange(listener) {
        listener({ ...SIGNING_IN, signInPage })
        return () => {}
      },
    },
  })
  const { container } = await show({ windowKey: 'log-in' })
  await page.getByRole('button', { name: 'Continue with Google' }).click()
  await expect.element(page.getByRole('heading', { name: 'Finish in your browser' })).toBeVisible()
  expect(await violationsOf(container)).toEqual([])
  await page.getByRole('button', { name: 'Open again' }).click()
  expect(openExternal).toHaveBeenCalledWith(signInPage)
})

test('a reload leads back to the code that was sent, until the person leaves that step', async () => {
  const first = await show({ windowKey: 'sign-in' })
  await page.getByLabelText('Your name').fill('Ada')
  await page.getByRole('button', { name: 'Next' }).click()
  await page.getByLabelText('Email').fill('ada@mail.example')
  await page.getByLabelText('Make a password').fill('ferns-and-embers')
  expect(await violationsOf(first.container)).toEqual([])
  await page.getByRole('button', { name: 'Next' }).click()
  await expect.element(page.getByLabelText('Digit 1 of 6')).toBeVisible()
  await first.unmount()

  const second = await show({ windowKey: 'sign-in' })
  await expect.element(page.getByText('ada@mail.example')).toBeVisible()
  // The page lost the password in the reload, but the main process still has it for a new code.
  await page.getByRole('button', { name: 'Send again' }).click()
  await expect.element(page.getByRole('button', { name: /Again in/ })).toBeDisabled()
  await page.getByRole('button', { name: 'Change it' }).click()
  await expect.element(page.getByLabelText('Email')).toBeVisible()
  await second.unmount()
  await show({ windowKey: 'sign-in' })
  await expect.element(page.getByLabelText('Digit 1 of 6')).not.toBeInTheDocument()
})

test('a password field that appears after “Next” takes the focus and shows no error', async () => {
  const kind = deferred<PlivanResponse>()
  installServer(() => kind.promise)
  await show({ windowKey: 'sign-in' })
  await page.getByLabelText('Your name').fill('Ada')
  await page.getByRole('button', { name: 'Next' }).click()
  await page.getByLabelText('Email').fill('ada@mail.example')
  await userEvent.keyboard('{Enter}')
  kind.resolve(answer({ kind: 'personal' }))
  await expect.element(page.getByLabelText('Make a password')).toHaveFocus()
  await expect.element(page.getByRole('button', { name: 'Next' })).toBeEnabled()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test.each<[string, () => Promise<void>]>([
  ['a double click', () => page.getByRole('button', { name: 'Next' }).dblClick()],
  ['Enter struck twice', () => userEvent.keyboard('{Enter}{Enter}')],
])('%s does not press a button of the next step', async (_, press) => {
  // On a slow machine the second press would be too late to count as a double press.
  vi.spyOn(Event.prototype, 'timeStamp', 'get').mockReturnValue(1000)
  await show({ windowKey: 'sign-in' })
  await page.getByLabelText('Your name').fill('Ada')
  await press()
  await expect.element(page.getByLabelText('Email')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('after a website that could not be read, Enter reads another one immediately', async () => {
  const read: unknown[] = []
  installServer((request, body) => {
    if (!request.startsWith('POST /api/brands')) return refusal(503, 'UPSTREAM_UNAVAILABLE')
    read.push(body)
    return answer(brandOf(`brand-${read.length}`, { analysisStatus: 'failed' }))
  })
  usePlivan.setState({ sessionStatus: 'signed-in', session: sessionOf('ada') })
  await show({ windowKey: 'start', step: 'link' })
  const website = page.getByLabelText('Website')
  await website.fill('fern.shop')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('alert')).toBeVisible()
  await website.fill('fern-ember.shop')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => read).toMatchObject([{}, { link: 'https://fern-ember.shop' }])
})

test('screen readers hear that the website has been read', async () => {
  installServer((request) =>
    request.includes('/api/brands')
      ? answer(brandOf('fern', { analysisStatus: 'ready' }))
      : refusal(503, 'UPSTREAM_UNAVAILABLE'),
  )
  usePlivan.setState({ sessionStatus: 'signed-in', session: sessionOf('ada') })
  const { container } = await show({ windowKey: 'start', step: 'link' })
  const told = container.querySelector('form [aria-live=polite]')
  expect(told?.textContent).toBe('')
  await page.getByLabelText('Website').fill('fern.shop')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('Brand name')).toBeVisible()
  expect(told?.textContent).toMatch(/has been read/)
})

test('an abandoned reset link is removed from the address', async () => {
  const Address = () => <output aria-label="Address">{useLocation().pathname}</output>
  await render(
    <MemoryRouter initialEntries={['/reset-password?t=old']}>
      <SignIn windowKey="log-in" step="reset" resetToken="old" />
      <Address />
    </MemoryRouter>,
  )
  await page.getByLabelText('New password', { exact: true }).fill('ferns-and-embers')
  await page.getByRole('button', { name: 'Save and log in' }).click()
  await page.getByRole('button', { name: 'Ask for a new link' }).click()
  await expect.element(page.getByLabelText('Address')).toHaveTextContent('/forgot-password')
})

test('Enter in the email field moves the focus to the empty password field', async () => {
  await show({ windowKey: 'log-in' })
  await page.getByLabelText('Email').fill('ada@mail.example')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('Password', { exact: true })).toHaveFocus()
})

test('a password typed during the address lookup does not end up in the email field', async () => {
  const kind = deferred<PlivanResponse>()
  const login = vi.fn<Login>(async () => WRONG_PASSWORD)
  installLogin(login, () => kind.promise)
  await show({ windowKey: 'log-in' })
  await page.getByLabelText('Email').click()
  await userEvent.keyboard('ada@mail.example{Enter}ferns-and-embers{Enter}')
  kind.resolve(answer({ kind: 'personal' }))
  const typed = { email: 'ada@mail.example', password: 'ferns-and-embers' }
  await expect.poll(() => login.mock.calls).toEqual([[typed]])
})

test('Tab leads to the new password before the address has been looked up', async () => {
  const kind = deferred<PlivanResponse>()
  installServer(() => kind.promise)
  await show({ windowKey: 'sign-in' })
  await page.getByLabelText('Your name').fill('Ada')
  await userEvent.keyboard('{Enter}')
  await page.getByLabelText('Email').click()
  await userEvent.keyboard('ada@mail.example{Tab}ferns-and-embers')
  const password = page.getByLabelText('Make a password')
  await expect.element(password).toHaveValue('ferns-and-embers')
  kind.resolve(answer({ kind: 'company' }))
  await expect.element(password).not.toBeInTheDocument()
  // Enter still continues for an operator who was typing the password.
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('Email')).not.toBeInTheDocument()
})

test('a late refusal leaves the focus in the address that is being corrected', async () => {
  const late = deferred<typeof WRONG_PASSWORD>()
  installLogin(() => late.promise)
  await show({ windowKey: 'log-in' })
  const email = page.getByLabelText('Email')
  await email.fill('ad@mail.example')
  await page.getByLabelText('Password', { exact: true }).fill('ferns-and-embers')
  await userEvent.keyboard('{Enter}')
  await email.click()
  late.resolve(WRONG_PASSWORD)
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(email).toHaveFocus()
})

test('a company’s address that has no account can be corrected at once', async () => {
  const kind = deferred<PlivanResponse>()
  const { auth } = standInBridge(() => kind.promise).bridge
  const start = async () => NO_ACCOUNT
  installServer(() => kind.promise, { auth: { ...auth, email: { ...auth.email, start } } })
  await show({ windowKey: 'log-in' })
  const email = page.getByLabelText('Email')
  await email.fill('ada@fren.shop')
  await userEvent.keyboard('{Enter}')
  kind.resolve(answer({ kind: 'company' }))
  await expect.element(page.getByRole('alert')).toHaveTextContent('ada@fren.shop')
  await expect.element(email).toHaveFocus()
})

type Login = PlivanBridge['auth']['email']['login']

const WRONG_PASSWORD = {
  ok: false,
  error: { code: 'SIGN_IN_PASSWORD_INVALID', status: 401, message: '', details: {} },
} as const

const NO_ACCOUNT = {
  ok: false,
  error: { code: 'SIGN_IN_NO_ACCOUNT', status: 404, message: '', details: {} },
} as const

function installLogin(login: Login, serve = async () => answer({ kind: 'personal' })) {
  const { auth } = standInBridge(serve).bridge
  installServer(serve, { auth: { ...auth, email: { ...auth.email, login } } })
}

test('the error of a browser sign-in disappears at the next step', async () => {
  usePlivan.setState({ sessionError: 'Sign-in took too long.' })
  await show({ windowKey: 'log-in' })
  await expect.element(page.getByRole('alert')).toHaveTextContent('took too long')
  await page.getByRole('button', { name: 'Make an account' }).click()
  await expect.element(page.getByLabelText('Your name')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})
