import { html } from 'hono/html'
import { z } from 'zod'
import { findAccount, withPassword } from '../accounts/account.ts'
import { addressKey, addressKind } from '../accounts/address.ts'
import { isLive } from '../accounts/code-proof.ts'
import { checkAddress, checkNewPassword } from '../accounts/email-sign-in.ts'
import { refuseInput } from '../accounts/refuse-sign-in.ts'
import { sendMail } from '../mail/mail.ts'
import type { App, Service } from '../module.ts'
import { errorLine, mark, notePage, page } from './page.ts'
import { wordsOfRefusal } from './words-of-refusal.ts'

/** Lets the holder of a mailed link set a new password. The id is part of the link. */
export interface PasswordReset {
  id: string
  accountId: string
  expiresAt: string
}

const text = z.string().default('')
const FormSchema = z.object({ email: text, token: text, password: text })

const LIFE_MS = 60 * 60_000

/** Emails a link for a forgotten password, and serves the page behind it. */
export function passwordPages(app: App, service: Service) {
  const { store, now } = service

  /** The account of a link, unless the link has expired or was used. */
  function accountOfLink(token: string) {
    const reset = store.get('passwordResets', token)
    return reset && isLive(reset, now()) ? store.get('accounts', reset.accountId) : undefined
  }

  app.get('/forgot-password', ({ req, html: answer }) => answer(forgotPage(req.query('e') ?? '')))

  app.post('/forgot-password', async ({ req, html: answer }) => {
    const address = addressKey(FormSchema.parse(await req.parseBody()).email)
    try {
      sendResetLink(service, address)
    } catch (refusal) {
      return answer(forgotPage(address, wordsOfRefusal(refusal)))
    }
    return answer(
      page(
        'Check your email',
        html`<main class="card narrow">
          ${mark}
          <h1>Check your email</h1>
          <p class="lead">
            If ${address} has an account, a link is on its way. It works for an hour.
          </p>
          <form action="/mail"><button class="main">Open the mail page</button></form>
        </main>`,
      ),
    )
  })

  app.get('/reset-password', ({ req, html: answer }) => {
    const token = req.query('t') ?? ''
    return accountOfLink(token) ? answer(resetPage(token)) : answer(RUN_OUT, 410)
  })

  app.post('/reset-password', async ({ req, html: answer }) => {
    const { token, password } = FormSchema.parse(await req.parseBody())
    const account = accountOfLink(token)
    if (!account) return answer(RUN_OUT, 410)
    try {
      checkNewPassword(password)
    } catch (refusal) {
      return answer(resetPage(token, wordsOfRefusal(refusal)))
    }
    store.commit((change) => {
      change.remove('passwordResets', token)
      change.put('accounts', withPassword(account, password, change.at))
    })
    const text = 'Go back to Zorvel Marketing and log in with it.'
    return answer(notePage('Your new password is set', text))
  })
}

function sendResetLink(service: Service, email: string) {
  const { store, secrets, now } = service
  checkAddress(email)
  if (addressKind(email) === 'company') {
    refuseInput(
      'COMPANY_EMAIL_NO_PASSWORD',
      'A company address has no password. Log in with a code.',
    )
  }
  const account = findAccount(store, email)
  // The answer is the same for unknown addresses, so that it does not reveal who has an account.
  if (!account) return
  const reset = store.commit((change) =>
    change.put('passwordResets', {
      id: secrets.token(change.newId('password-reset')),
      accountId: account.id,
      expiresAt: new Date(now() + LIFE_MS).toISOString(),
    }),
  )
  sendMail(service, {
    to: email,
    subject: 'Choose a new password',
    text: 'Somebody, hopefully you, forgot the password of this account. The link works for an hour.',
    code: null,
    link: { label: 'Choose a new password', path: `/reset-password?t=${reset.id}` },
  })
}

const RUN_OUT = notePage('This link has expired', 'Ask for a new one in the application.')

const forgotPage = (email: string, error?: string) =>
  page(
    'Forgotten password',
    html`<main class="card narrow">
      ${mark}
      <h1>Forgot your password?</h1>
      <p class="lead">We will send you a link to choose a new one.</p>
      <form method="post" action="/forgot-password">
        <label for="email">Email</label>
        <input
          id="email"
          name="email"
          type="email"
          value="${email}"
          autocomplete="email"
          required
          autofocus
        />
        ${errorLine(error)}
        <button class="main">Send the link</button>
      </form>
    </main>`,
  )

const resetPage = (token: string, error?: string) =>
  page(
    'New password',
    html`<main class="card narrow">
      ${mark}
      <h1>Choose a new password</h1>
      <p class="lead">At least eight characters. A short sentence is easy to keep in mind.</p>
      <form method="post" action="/reset-password">
        <input type="hidden" name="token" value="${token}" />
        <label for="password">New password</label>
        <input
          id="password"
          name="password"
          type="password"
          autocomplete="new-password"
          required
          autofocus
        />
        ${errorLine(error)}
        <button class="main">Save</button>
      </form>
    </main>`,
  )
