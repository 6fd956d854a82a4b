import axe from 'axe-core'
import { MemoryRouter, useLocation } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import type { GateWindow } from '../gate/gate-view.ts'
import { SignIn } from './sign-in.tsx'

const ROUTING = {
  kind: 'personal',
  suggested: 'company',
  email: 'ada@mail.example',
  workEmail: null,
  company: null,
}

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
})

test.each<[string, GateWindow, string]>([
  ['the first window', { windowKey: 'sign-in' }, 'Your name'],
  ['the log-in', { windowKey: 'log-in' }, 'Password'],
  ['a forgotten password', { windowKey: 'log-in', step: 'forgot' }, 'E-mail'],
  ['whom the account is for', { windowKey: 'start', step: 'you' }, 'Work e-mail'],
  ['what the ads are for', { windowKey: 'start', step: 'what' }, 'Beauty and care'],
  ['where the shop is', { windowKey: 'start', step: 'link' }, 'Website'],
])('%s can be read and used by everybody', async (_, window, label) => {
  if (window.windowKey === 'start') {
    usePlivan.setState({ sessionStatus: 'signed-in', session: sessionOf('ada') })
  }
  const { container } = await show(window)
  await expect.element(page.getByText(label).first()).toBeVisible()
  const { violations } = await axe.run(container)
  expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([])
})

test('a short password is refused beside its field, which keeps the focus', async () => {
  await show({ windowKey: 'sign-in' })
  await page.getByLabelText('Your name').fill('Ada')
  await page.getByRole('button', { name: 'Next' }).click()
  await page.getByLabelText('E-mail').fill('ada@mail.example')
  const password = page.getByLabelText('Make a password')
  await password.fill('short')
  await page.getByRole('button', { name: 'Next' }).click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Use at least 8 characters')
  await expect.element(password).toHaveAccessibleDescription('Use at least 8 characters.')
  await expect.element(password).toHaveFocus()
})

test('a password that is asked for only after “Next” is waited for, and nobody is blamed', async () => {
  await show({ windowKey: 'sign-in' })
  await page.getByLabelText('Your name').fill('Ada')
  await page.getByRole('button', { name: 'Next' }).click()
  await page.getByLabelText('E-mail').fill('ada@mail.example')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('Make a password')).toHaveFocus()
  await expect.element(page.getByRole('button', { name: 'Next' })).toBeEnabled()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test.each<[string, () => Promise<void>]>([
  ['a double click', () => page.getByRole('button', { name: 'Next' }).dblClick()],
  ['Enter struck twice', () => userEvent.keyboard('{Enter}{Enter}')],
])('%s leaves the next step alone', async (_, press) => {
  await show({ windowKey: 'sign-in' })
  // While its scripts still load, the two could come too far apart.
  await expect.element(page.getByRole('region')).toBeVisible()
  await page.getByLabelText('Your name').fill('Ada')
  await press()
  await expect.element(page.getByLabelText('E-mail')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a link for a new password that is given up is left for good', async () => {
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

test('Enter after the e-mail leads to the password that is missing', async () => {
  await show({ windowKey: 'log-in' })
  await page.getByLabelText('E-mail').fill('ada@mail.example')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('Password', { exact: true })).toHaveFocus()
})

test('a failed sign-in in the browser is forgotten at the next step', async () => {
  usePlivan.setState({ sessionError: 'Sign-in took too long.' })
  await show({ windowKey: 'log-in' })
  await expect.element(page.getByRole('alert')).toHaveTextContent('took too long')
  await page.getByRole('button', { name: 'Make an account' }).click()
  await expect.element(page.getByLabelText('Your name')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})
