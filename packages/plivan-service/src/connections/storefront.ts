import { type Storefront, UpdateStorefrontSchema } from '@plivan/contract/records/connections.ts'
import type { Service, ServiceModule } from '../module.ts'
import { connectionsOf } from './shop-connections.ts'

/** What the shop has set about the sign-up form on its website. */
export interface StorefrontSettings {
  /** The organisation's id. */
  id: string
  formEnabled: boolean
  hosts: string[]
  /** How often the key was replaced. */
  rotations: number
}

const INSTALLED_DAYS = 30

/** Plays the script that collects e-mail addresses on the shop's website. */
export function storefrontRoutes(service: Service): ServiceModule['routes'] {
  const { store, secrets, now } = service

  const settingsOf = (id: string): StorefrontSettings =>
    store.get('storefronts', id) ?? { id, formEnabled: true, hosts: [], rotations: 0 }

  function answerOf({ id, formEnabled, hosts, rotations }: StorefrontSettings): Storefront {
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
      signups30d: installed ? 184 : 0,
      visitors30d: installed ? 9310 : 0,
      shown30d: installed ? 6120 : 0,
    }
  }

  const save = (settings: StorefrontSettings) =>
    answerOf(store.commit((change) => change.put('storefronts', settings)))

  return {
    'GET /api/storefront': ({ organization }) => answerOf(settingsOf(organization.id)),
    'PATCH /api/storefront': ({ organization, body }) =>
      save({ ...settingsOf(organization.id), ...body(UpdateStorefrontSchema) }),
    'POST /api/storefront/rotate'({ organization }) {
      const settings = settingsOf(organization.id)
      return save({ ...settings, rotations: settings.rotations + 1 })
    },
  }
}
