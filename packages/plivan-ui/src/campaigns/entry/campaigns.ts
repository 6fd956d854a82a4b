import { useEffect } from 'react'
import { enterAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { onWindowFocus } from '../../lib/window-focus.ts'
import { createRealCampaignsAdapter } from '../campaigns-adapter.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    campaigns: ReturnType<typeof createRealCampaignsAdapter>
  }
}
enterAdapter('campaigns', createRealCampaignsAdapter)

/** What can be done with the shop's campaigns: `campaigns().setBudget(id, 20)`. */
export const campaigns = () => getAdapters().campaigns

/** What is known of the shop's campaigns, read anew when a page opens or the window comes back. */
export function useCampaigns() {
  const adapter = useAdapter('campaigns')
  useEffect(() => onWindowFocus(() => void adapter.load()), [adapter])
  return useAdapterSnapshot(adapter)
}
