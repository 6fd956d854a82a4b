import type { PlivanBridge } from '@plivan/contract/bridge.ts'
import { PlivanApiError } from '../errors/api-error.ts'
import { emailResult } from './bridge-failure.ts'
import type { EmailSignIn, PlivanTransport } from './transport.ts'

export function createEmailSignIn(
  bridge: PlivanBridge,
  { request, openExternal }: Pick<PlivanTransport, 'request' | 'openExternal'>,
): EmailSignIn {
  const { email } = bridge.auth
  return {
    start: ({ email: address, name = null, password = null }) =>
      emailResult(email.start({ email: address, name, password }), 'Could not send the email'),
    status: () => emailResult(email.status(), 'Could not check the link'),
    async complete({ code = null }) {
      const { created } = await emailResult(
        email.complete({ code }),
        'Could not finish the sign-in',
      )
      return { created }
    },
    async login(input) {
      const { created } = await emailResult(email.login(input), 'Could not log in')
      return { created }
    },
    kind: (address) => request(`/auth/email/kind?email=${encodeURIComponent(address)}`),
    async forgot({ email: address }) {
      const page = forgotPasswordUrl(bridge.app.serverUrl, address)
      const inBrowser = await openExternal(page).then(
        () => true,
        () => false,
      )
      return { sent: false, inBrowser, page }
    },
    reset: () =>
      Promise.reject(
        new PlivanApiError('VALIDATION', 0, 'Open the link from the email in your browser.'),
      ),
    // A failure is harmless, because the sign-in expires anyway.
    cancel: () => email.cancel().catch(() => {}),
  }
}

/** Keeps the path of the server's address, which may not be the root of its host. */
function forgotPasswordUrl(serverUrl: string, email: string) {
  const url = new URL(`${serverUrl.replace(/\/+$/, '')}/forgot-password`)
  url.searchParams.set('e', email)
  return url.href
}
