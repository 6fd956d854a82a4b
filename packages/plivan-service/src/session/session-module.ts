import type { DesktopSession, Session } from '@plivan/contract/records/session.ts'
import { z } from 'zod'
import { userOf } from '../accounts/account.ts'
import { addressKind, isAddress } from '../accounts/address.ts'
import { isLive } from '../accounts/code-proof.ts'
import { brandDisplayName } from '../brands/brand-pictures.ts'
import { brandProfileUrl } from '../brands/brand-profile-page.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { logoOf } from '../stickers/stickers-module.ts'
import { openSession, sessionOf } from './account-session.ts'
import { senderOf } from './sender.ts'

/** The session as the pages see it, with the signed-in member. */
export const sessionAnswer = ({ session, account, organization }: SignedInCall): Session => ({
  user: userOf(account),
  session: { kind: 'desktop', persistent: true, createdAt: session.createdAt },
  metaDryRun: organization.metaDryRun,
  ...senderOf(organization),
  admin: false,
  platform: organization.platform,
  plan: organization.plan,
  subscription: organization.subscription,
  organizationId: organization.id,
  productAds: organization.productAds,
})

type SignedInCall = Pick<Call, 'session' | 'account' | 'organization'>

export function createSessionModule(service: Service): ServiceModule {
  const { store, now } = service

  function establish(upstreamToken: string): DesktopSession {
    const held = store.get('makerTokens', upstreamToken)
    const account = held && isLive(held, now()) && store.get('accounts', held.accountId)
    if (!account) {
      return refuse('UNAUTHENTICATED', 'Zorvel does not know this sign-in any more.', {
        upstream: { code: 'UNAUTHENTICATED', status: 401 },
      })
    }
    if (account.suspended) refuse('FORBIDDEN', 'This account is suspended.')
    const session = store.commit((change) => {
      change.remove('makerTokens', held.id)
      return openSession(service, change, account.id)
    })
    return { sessionToken: session.token, user: userOf(account), created: held.created }
  }

  return {
    name: 'session',
    records: { edition: 1, tables: ['sessions'] },
    openRoutes: {
      'POST /auth/desktop/session': ({ body }) =>
        establish(body(z.object({ upstreamToken: z.string() })).upstreamToken),
      'POST /auth/logout'({ request }) {
        const session = sessionOf(service, request)
        if (session) store.commit((change) => change.remove('sessions', session.id))
      },
      'GET /auth/email/kind'({ query }) {
        const { email } = query(z.object({ email: z.string() }))
        if (!isAddress(email)) refuse('VALIDATION', 'This is not an email address.')
        return { kind: addressKind(email) }
      },
    },
    routes: {
      'GET /api/session': sessionAnswer,
      'GET /api/organization': ({ organization: { id, name } }) => ({
        id,
        name,
        logoUrl: logoOf(store, id),
      }),
      'GET /api/brand'({ account, organization }) {
        const { id, name } = organization
        // The sign-up stores the name and website of a company, and a brand for any other shop.
        const brand = store.all('brands').findLast(({ organizationId }) => organizationId === id)
        return {
          website: brand?.link,
          ...organization.brand,
          name: name || (brand && brandDisplayName(brand.name)),
          logoUrl: logoOf(store, id),
          manageUrl: brandProfileUrl(service, account.id),
        }
      },
    },
  }
}
