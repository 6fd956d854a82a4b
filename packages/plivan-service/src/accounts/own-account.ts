import type { SignInFacts } from '@plivan/contract/records/account.ts'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { type Account, hasThisPassword, membersOf, withPassword } from './account.ts'
import { addressKey, addressKind } from './address.ts'
import { confirmEmailChange, startEmailChange } from './change-email.ts'
import { passwordProblem } from './email-sign-in.ts'
import { passOnWork } from './pass-on-work.ts'

const EmailSchema = z.object({ email: z.string() })
const CodeSchema = z.object({ challenge: z.string(), code: z.string() })
const PasswordSchema = z.object({ current: z.string().nullable(), next: z.string() })

type Owner = Pick<Call, 'account' | 'organization'>

const ownsCompany = ({ account, organization }: Owner) =>
  account.ownsOrganization && organization.platform === 'enterprise'

const mayHavePassword = ({ email }: Account) => addressKind(email) === 'personal'

const factsOf = ({ account, organization }: Owner): SignInFacts => ({
  passwordAllowed: mayHavePassword(account),
  hasPassword: account.passwordHash !== null,
  passwordSetAt: account.passwordSetAt ?? null,
  google: account.google,
  ownsCompany: ownsCompany({ account, organization }),
})

/** The routes for managing one's own account. */
export function ownAccountRoutes(service: Service): ServiceModule['routes'] {
  const { store } = service

  return {
    'GET /api/account': factsOf,
    'POST /api/account/email': ({ account, body }) =>
      startEmailChange(service, account, body(EmailSchema).email),
    'POST /api/account/email/confirm': ({ account, body }) =>
      confirmEmailChange(service, account, body(CodeSchema)),

    'POST /api/account/password'({ account, organization, body }) {
      const { current, next } = body(PasswordSchema)
      if (!mayHavePassword(account)) {
        refuse('VALIDATION', 'A company address signs in with a code.', { field: 'next' })
      }
      if (account.passwordHash !== null && !hasThisPassword(account, current ?? '')) {
        refuse('PASSWORD_INCORRECT', 'This is not your password.', { field: 'current' })
      }
      const problem = passwordProblem(next)
      if (problem) refuse('VALIDATION', problem[1], { field: 'next' })
      const changed = store.commit((change) =>
        change.put('accounts', withPassword(account, next, change.at)),
      )
      return factsOf({ account: changed, organization })
    },

    'DELETE /api/account'(call) {
      const { account, organization } = call
      if (addressKey(call.body(EmailSchema).email) !== account.email) {
        refuse('VALIDATION', 'This is not the address of your account.', { field: 'email' })
      }
      if (ownsCompany(call)) {
        refuse('ACCOUNT_OWNS_COMPANY', `${organization.name} is yours, so it would go too.`, {
          companyName: organization.name,
        })
      }
      deleteAccount(service, account)
    },
  }
}

/** Deletes an account and its sessions. Its work is passed on to a colleague. */
function deleteAccount({ store }: Service, account: Account) {
  const others = membersOf(store, account.organizationId).filter(({ id }) => id !== account.id)
  const heir =
    others.find(({ ownsOrganization }) => ownsOrganization) ??
    others.find(({ suspended }) => !suspended)
  store.commit((change) => {
    change.remove('accounts', account.id)
    if (heir) passOnWork(store, change, account, heir.id)
    for (const { id, accountId } of store.all('sessions')) {
      if (accountId === account.id) change.remove('sessions', id)
    }
    if (account.ownsOrganization && heir) {
      change.put('accounts', { ...heir, ownsOrganization: true })
    }
  })
}
