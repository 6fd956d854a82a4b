import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import type { FeatureAdapter } from '../../core/adapters/feature-adapter.ts'
import { registerAdapter } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'

/** A platform that the server cannot connect yet. */
export interface SampleConnection {
  id: 'google' | 'tiktok'
  name: string
  sub: string
  on: boolean
  /** What the login would ask for. Null if the platform cannot be connected. */
  login: SampleLogin | null
}

export interface SampleLogin {
  permissions: readonly { title: string; detail: string }[]
  /** The platform's website. */
  domain: string
}

interface SettingsSnapshot {
  connections: readonly SampleConnection[]
}

export interface SettingsAdapter extends FeatureAdapter<SettingsSnapshot> {
  connect: (id: SampleConnection['id']) => Promise<ActionResult>
}

const COMING: SettingsSnapshot = {
  connections: [
    {
      id: 'google',
      name: 'Google',
      sub: 'Search and video ads · coming soon',
      on: false,
      login: null,
    },
    {
      id: 'tiktok',
      name: 'TikTok',
      sub: 'Ads and their numbers · coming soon',
      on: false,
      login: null,
    },
  ],
}

/** Lists the platforms that will be supported later. */
const createRealSettingsAdapter = (): SettingsAdapter => ({
  getSnapshot: () => COMING,
  subscribe: () => () => {},
  load: async () => COMING,
  connect: async () => NOTHING,
})

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    settings: SettingsAdapter
  }
}
registerAdapter('settings', createRealSettingsAdapter)

/**
 * The platforms that the server cannot connect yet, and a function that connects them in a sample
 * shop.
 */
export function useSampleConnections() {
  const adapter = useAdapter('settings')
  const { connections } = useAdapterSnapshot(adapter)
  return { samples: connections, connect: adapter.connect }
}
