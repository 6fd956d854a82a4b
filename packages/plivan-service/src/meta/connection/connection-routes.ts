import {
  type MetaLoginAssets,
  type MetaLoginSelect,
  MetaLoginSelectSchema,
} from '@plivan/contract/records/connections.ts'
import { z } from 'zod'
import { refuse } from '../../http/refuse.ts'
import type { Service, ServiceModule } from '../../module.ts'
import { accountNow } from '../account/account-now.ts'
import type { MetaAssets } from '../account/meta-world.ts'
import { checkLink } from './check-link.ts'
import { refusalOf } from './login-attempt.ts'
import { loginUrl } from './login-page.ts'
import { adAccountOf, loginConnection, type MetaLink } from './meta-link.ts'
import { assetsOf } from './own-world.ts'

const nameOf = ({ id, name }: { id: string; name: string }) => ({ id, name })

const choicesOf = ({ business, adAccounts, pages, pixels }: MetaAssets): MetaLoginAssets => ({
  businesses: [business],
  adAccounts: adAccounts.map(({ currency, ...account }) => ({ ...nameOf(account), currency })),
  pages,
  pixels,
})

/** The routes that connect an organisation with Meta, check the connection and end it. */
export function connectionRoutes(service: Service): ServiceModule['routes'] {
  const { store, secrets, now } = service

  function endedLogin(organizationId: string, id: string) {
    const login = store.get('metaLogins', id)
    if (login?.organizationId !== organizationId) {
      return refuse('CONFLICT', 'There is no such login.', { cause: 'failed', reason: 'unknown' })
    }
    const refusal = refusalOf(login, now())
    if (refusal) refuse('CONFLICT', 'The login at Meta is not done.', { ...refusal })
    return login
  }

  const checked = (link: MetaLink): MetaLink => {
    const { campaigns } = accountNow(store, adAccountOf(link))
    return { ...link, lastCheck: checkLink(link, campaigns.size, now()) }
  }

  const answerOf = (link: MetaLink | undefined) => ({
    connection: link ? loginConnection(link, now()) : null,
  })

  return {
    'GET /api/meta/connection': ({ organization }) =>
      answerOf(store.get('metaLinks', organization.id)),

    'POST /api/meta/login/start'({ account, organization }) {
      const login = store.commit((change) =>
        change.put('metaLogins', {
          id: secrets.token(change.newId('meta login')),
          organizationId: organization.id,
          person: account.name,
          startedAt: change.at,
          state: 'waiting',
          missingPermissions: [],
        }),
      )
      return { url: loginUrl(service, login), attempt: login.id }
    },
    'GET /api/meta/login/assets'({ organization, query }) {
      endedLogin(organization.id, query(z.object({ attempt: z.string() })).attempt)
      return choicesOf(assetsOf(service, organization.id))
    },
    'POST /api/meta/login/select'({ organization, body }) {
      const choice = body(MetaLoginSelectSchema)
      const { missingPermissions } = endedLogin(organization.id, choice.attempt)
      const assets = assetsOf(service, organization.id)
      expectAssets(choice, choicesOf(assets))
      const link = checked({
        id: organization.id,
        connectedAt: new Date(now()).toISOString(),
        source: 'login',
        assets,
        businessId: choice.businessId ?? null,
        adAccountId: choice.adAccountId,
        readableIds: assets.adAccounts.map(({ id }) => id),
        pageId: choice.pageId,
        pixelId: choice.pixelId ?? null,
        missingPermissions,
        refused: false,
        lastCheck: null,
      })
      return answerOf(store.commit((change) => change.put('metaLinks', link)))
    },

    'POST /api/meta/check'({ organization }) {
      const link = store.get('metaLinks', organization.id)
      if (!link) return refuse('CONFLICT', 'Meta is not connected.')
      const { lastCheck } = store.commit((change) => change.put('metaLinks', checked(link)))
      return { check: lastCheck }
    },
    'POST /api/meta/disconnect'({ organization }) {
      store.commit((change) => change.remove('metaLinks', organization.id))
    },
  }
}

function expectAssets(
  { businessId, adAccountId, pageId, pixelId }: MetaLoginSelect,
  choices: MetaLoginAssets,
) {
  const wanted = { businesses: businessId, adAccounts: adAccountId, pages: pageId, pixels: pixelId }
  const offered = Object.entries(choices).flatMap(([kind, assets]) =>
    assets.map(({ id }) => `${kind} ${id}`),
  )
  for (const [kind, id] of Object.entries(wanted)) {
    if (id && !offered.includes(`${kind} ${id}`)) {
      refuse('VALIDATION', 'This was not part of the login at Meta.', { field: kind })
    }
  }
}
