import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS, demoId } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Service, ServiceModule } from '../module.ts'
import { connectionsPages, connectionsUrl } from './connections-pages.ts'
import { connectionsAnswer, connectionsOf } from './shop-connections.ts'

const ControlSchema = z.object({
  email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? ''),
  meta: z.boolean().optional(),
  shopify: z.boolean().optional(),
  emailSms: z.boolean().optional(),
})

/** Tells what a shop is connected to, and serves the web page on which it connects more. */
export function createConnectionsModule(service: Service): ServiceModule {
  const { store, now } = service

  return {
    name: 'connections',
    seed(change) {
      const ads = { meta: true, shopify: false, emailSms: false }
      const paying = demoId('organization', 'paying@mail.example')
      const company = demoId('organization', 'company@fernandember.example')
      change.put('connections', { ...ads, id: paying })
      change.put('connections', { ...ads, id: company, shopify: true })
    },
    routes: {
      'GET /api/connections': ({ organization }) =>
        connectionsAnswer({
          organization,
          connected: connectionsOf(store, organization.id),
          manageUrl: connectionsUrl(service, organization.id),
          now: now(),
        }),
    },
    controls: {
      connections: {
        about:
          'Connects or disconnects the shop of {"email": …}: "meta", "shopify", "emailSms" true or false',
        run(body) {
          const { email, ...wanted } = body(ControlSchema)
          const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
          const connected = connectionsOf(store, account.organizationId)
          store.commit((change) => change.put('connections', { ...connected, ...wanted }))
        },
      },
    },
    pages: (app) => connectionsPages(app, service),
  }
}
