import { type Storefront, UpdateStorefrontSchema } from '@plivan/contract/records/connections.ts'
import { openFlowBooks } from '../flows/flow-books.ts'
import { SIGNED_UP } from '../flows/shop-events.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import type { Store } from '../store/store.ts'
import { connectionsOf } from './shop-connections.ts'

/** The shop's settings for the sign-up form on its website. */
export interface StorefrontSettings {
  /** The organisation's id. */
  id: string
  formEnabled: boolean
  hosts: string[]
  /** How many times the key was replaced. */
  rotations: number
}

const INSTALLED_DAYS = 30
/** The share of visitors who see the form. The others leave before it appears. */
const SHOWN_SHARE = 0.66

export const storefrontOf = (store: Store, id: string): StorefrontSettings =>
  store.get('storefronts', id) ?? { id, formEnabled: true, hosts: [], rotations: 0 }

/** Simulates the script that collects email addresses on the shop's website. */
export function storefrontRoutes(service: Service): ServiceModule['routes'] {
  const { store, secrets, now } = service

  function answerOf(call: Call, settings: StorefrontSettings): Storefront {
    const { id, formEnabled, hosts, rotations } = settings
    const key = secrets.token(`storefront ${id} ${rotations}`)
    const installed = connectionsOf(store, id).emailSms
    const installedAt = new Date(now() - INSTALLED_DAYS * 24 * 60 * 60_000).toISOString()
    return {
      formEnabled,
      hosts,
      key,
      installSnippet: `<script async src="${service.url()}/form.js" data-key="${key}"></script>`,
      installedAt: installed ? installedAt : null,
      lastEventAt: installed ? new Date(now()).toISOString() : null,
      ...(installed ? visitsOf(call) : { signups30d: 0, visitors30d: 0, shown30d: 0 }),
    }
  }

  /** Counts the same simulated visitors as the flows. */
  function visitsOf(call: Call) {
    const { countPeople, spansOf } = openFlowBooks(service, call)
    const span = spansOf().now
    const visitors30d = countPeople('page_viewed', span)
    return {
      signups30d: countPeople(SIGNED_UP, span),
      visitors30d,
      shown30d: Math.round(visitors30d * SHOWN_SHARE),
    }
  }

  const save = (call: Call, settings: StorefrontSettings) =>
    answerOf(
      call,
      store.commit((change) => change.put('storefronts', settings)),
    )

  return {
    'GET /api/storefront': (call) => answerOf(call, storefrontOf(store, call.organization.id)),
    'PATCH /api/storefront'(call) {
      const { organization, body } = call
      const change = body(UpdateStorefrontSchema)
      return save(call, { ...storefrontOf(store, organization.id), ...change })
    },
    'POST /api/storefront/rotate'(call) {
      const settings = storefrontOf(store, call.organization.id)
      return save(call, { ...settings, rotations: settings.rotations + 1 })
    },
  }
}
