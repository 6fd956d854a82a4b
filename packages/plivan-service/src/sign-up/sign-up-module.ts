import type { SignUpRouting } from '@plivan/contract/records/account.ts'
import { z } from 'zod'
import { type Account, organizationAt, userOf } from '../accounts/account.ts'
import { addressKind, domainOf, isSharedMailbox } from '../accounts/address.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { legalPages } from '../pages/legal-pages.ts'
import { callerOf } from '../session/account-session.ts'
import { sessionAnswer } from '../session/session-module.ts'
import { companyAddress, joinCompany, setUpCompany } from './company.ts'
import { completeWorkEmail, startWorkEmail } from './work-email.ts'

const NAME_MAX = 100

/** Lets a new account choose between working alone, founding a company and joining one. */
export function createSignUpModule(service: Service): ServiceModule {
  const { store } = service

  function routingOf(account: Account): SignUpRouting {
    const { email, workEmail } = account
    const kind =
      addressKind(email) === 'personal' || isSharedMailbox(email) ? 'personal' : 'company'
    const address = companyAddress(account)
    const domain = address && domainOf(address)
    const company = domain ? organizationAt(store, domain) : undefined
    return {
      kind,
      suggested: kind === 'company' ? 'company' : 'me',
      email,
      workEmail,
      company: domain
        ? {
            name: company?.name ?? null,
            domain,
            existing: company !== undefined,
            member: company?.id === account.organizationId,
          }
        : null,
    }
  }

  /** Returned by calls that choose the platform, because they change the session. */
  const freshSession = ({ request }: Call) => sessionAnswer(callerOf(service, request))

  return {
    name: 'sign-up',
    records: { edition: 1, tables: ['workEmailProofs'] },
    routes: {
      'GET /api/account/sign-up': ({ account }) => routingOf(account),
      'POST /api/account/work-email/start': ({ account, body }) =>
        startWorkEmail(service, account, body(z.object({ email: z.string() })).email),
      'POST /api/account/work-email/complete'({ account, body }) {
        const typed = body(z.object({ challenge: z.string(), code: z.string() }))
        return routingOf(completeWorkEmail(service, account, typed))
      },

      'POST /api/account/just-me'(call) {
        const { organization } = call
        if (organization.platform === 'enterprise') {
          refuse('PLATFORM_LOCKED', `You belong to ${organization.name}, which is a company.`)
        }
        store.commit((change) => change.put('organizations', { ...organization, platform: 'ads' }))
        return freshSession(call)
      },
      'POST /api/account/company'(call) {
        const company = call.body(z.object({ name: z.string(), website: z.string().nullable() }))
        setUpCompany(service, call.account, company)
        return freshSession(call)
      },
      'POST /api/account/company/join'(call) {
        joinCompany(service, call.account)
        return freshSession(call)
      },

      'PATCH /api/account/name'({ account, body }) {
        const { name } = body(z.object({ name: z.string().trim().min(1).max(NAME_MAX) }))
        return userOf(store.commit((change) => change.put('accounts', { ...account, name })))
      },
      'PATCH /api/account/industry'({ account, body }) {
        const told = body(z.object({ industry: z.string(), industryOther: z.string().nullable() }))
        const industry = told.industryOther ?? told.industry
        return userOf(store.commit((change) => change.put('accounts', { ...account, industry })))
      },
    },

    pages: legalPages,
  }
}
