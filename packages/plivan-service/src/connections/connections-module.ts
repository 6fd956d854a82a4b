import { z } from 'zod'
import { type Account, findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS, demoId } from '../accounts/demo-accounts.ts'
import { subscribersOf } from '../flows/flow-people.ts'
import { refuse } from '../http/refuse.ts'
import { connectionRow, usualLink } from '../meta/connection/meta-link.ts'
import { assetsOf } from '../meta/connection/own-world.ts'
import type { Service, ServiceModule } from '../module.ts'
import { connectionsPages, connectionsUrl } from './connections-pages.ts'
import { connectionsAnswer, connectionsOf } from './shop-connections.ts'
import { storefrontRoutes } from './storefront.ts'

const ControlSchema = z.object({
  email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? ''),
  meta: z.boolean().optional(),
  shopify: z.boolean().optional(),
  emailSms: z.boolean().optional(),
})

/** Lists a shop's connections, and serves the web page for adding more. */
export function createConnectionsModule(service: Service): ServiceModule {
  const { store, now } = service

  return {
    name: 'connections',
    records: { edition: 2, tables: ['connections', 'storefronts'] },
    seed(change) {
      const company = demoId('organization', 'company@fernandember.example')
      const paying = demoId('organization', 'paying@mail.example')
      change.put('connections', { id: company, shopify: true, emailSms: true })
      change.put('connections', { id: paying, shopify: false, emailSms: true })
    },
    routes: {
      ...storefrontRoutes(service),
      'GET /api/connections': ({ account, organization }) =>
        connectionsAnswer({
          organization,
          connected: connectionsOf(store, organization.id),
          meta: metaRow(service, account),
          manageUrl: connectionsUrl(service, account.id),
          signedUp: subscribersOf(service, organization.id),
          now: now(),
        }),
      'GET /api/connections/meta': ({ account }) => metaRow(service, account),
    },
    controls: {
      connections: {
        about:
          'Connects or disconnects the shop of {"email": …}: "meta", "shopify", "emailSms" true or false',
        run(body) {
          const { email, meta, ...wanted } = body(ControlSchema)
          const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
          const { organizationId } = account
          store.commit((change) => {
            change.put('connections', { ...connectionsOf(store, organizationId), ...wanted })
            if (meta)
              change.put(
                'metaLinks',
                usualLink(organizationId, change.at, assetsOf(service, organizationId)),
              )
            if (meta === false) change.remove('metaLinks', organizationId)
          })
        },
      },
    },
    pages: (app) => connectionsPages(app, service),
  }
}

const metaRow = (service: Service, { id, organizationId }: Account) =>
  connectionRow(
    service.store.get('metaLinks', organizationId),
    connectionsUrl(service, id),
    service.now(),
  )
