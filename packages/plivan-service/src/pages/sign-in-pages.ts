import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import {
  checkAddress,
  completeEmailSignIn,
  loginWithPassword,
  type SignedIn,
  startEmailSignIn,
} from '../accounts/email-sign-in.ts'
import { giveLoginCode } from '../accounts/login-codes.ts'
import type { App, Service } from '../module.ts'
import { notePage } from './page.ts'
import { signInPage, type SignInStep } from './sign-in-page.ts'
import { wordsOfRefusal } from './words-of-refusal.ts'

const WayBackSchema = z.object({
  port: z.coerce.number().int().min(1).max(65_535),
  secret: z.string().min(1),
})

const FormSchema = WayBackSchema.extend({
  /** The email address of a demo account that was chosen with a click. */
  account: z.string().optional(),
  email: z.string().default(''),
  password: z.string().optional(),
  name: z.string().optional(),
  challenge: z.string().optional(),
  code: z.string().default(''),
  /** "code" to sign in with a mailed code instead of the password. */
  by: z.string().optional(),
})
type Form = z.infer<typeof FormSchema>

/** Serves the sign-in pages in the browser, which lead back to the application. */
export function signInPages(app: App, service: Service) {
  const { store } = service

  app.get('/desktop/sign-in', (context) => {
    const back = WayBackSchema.safeParse(context.req.query())
    return context.html(
      back.success
        ? signInPage(back.data, { step: 'choose' })
        : notePage(
            'Start in the application',
            'Press “Continue with Google” there, and this page opens by itself.',
          ),
    )
  })

  app.post('/desktop/sign-in', async (context) => {
    const form = FormSchema.parse(await context.req.parseBody())
    const next = takeStep(service, form)
    if ('step' in next) return context.html(signInPage(form, next))
    const query = new URLSearchParams({ code: giveLoginCode(service, next), secret: form.secret })
    return context.redirect(`http://127.0.0.1:${form.port}/callback?${query.toString()}`, 303)
  })

  app.get('/sign-in/link', (context) => {
    const token = context.req.query('t')
    const challenge = store.all('challenges').find(({ linkToken }) => linkToken === token)
    if (!challenge || Date.parse(challenge.expiresAt) < service.now()) {
      const text = 'Ask for a new one in the application.'
      return context.html(notePage('This link has expired', text), 410)
    }
    store.commit((change) => change.put('challenges', { ...challenge, linkOpened: true }))
    return context.html(notePage('You are signed in', 'Go back to Zorvel Marketing to continue.'))
  })
}

/** Processes a submitted form. Returns the signed-in account, or the next step with any error. */
function takeStep(service: Service, form: Form): SignedIn | SignInStep {
  const { email, challenge, password, name } = form
  const account = findAccount(service.store, form.account ?? email)
  if (account && DEMO_ACCOUNTS.some((demo) => demo.email === form.account)) {
    return { account, created: false }
  }
  const startCode = () => {
    const started = startEmailSignIn(service, { email, name: name ?? null })
    return { step: 'code', email, challenge: started.id } as const
  }
  try {
    if (challenge) return completeEmailSignIn(service, { challenge, code: form.code })
    if (password !== undefined) return loginWithPassword(service, email, password)
    checkAddress(email)
    if (!account && name === undefined) return { step: 'name', email }
    return account?.passwordHash && form.by !== 'code' ? { step: 'password', email } : startCode()
  } catch (refusal) {
    const error = wordsOfRefusal(refusal)
    if (challenge) return { step: 'code', email, challenge, error }
    if (password !== undefined) return { step: 'password', email, error }
    return name === undefined ? { step: 'choose', email, error } : { step: 'name', email, error }
  }
}
