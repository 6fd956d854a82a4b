import { registerAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { createRealCampaignsAdapter } from '../campaigns-adapter.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    campaigns: ReturnType<typeof createRealCampaignsAdapter>
  }
}
registerAdapter('campaigns', createRealCampaignsAdapter)

/** What can be done with the shop's campaigns: `campaigns().setBudget(id, 20)`. */
export const campaigns = () => getAdapters().campaigns

const readAgain = () => void campaigns().load()

/** The shop's campaigns, read again when a page opens or the window comes back. */
export function useCampaigns() {
  const adapter = useAdapter('campaigns')
  useReadOnReturn(readAgain)
  return useAdapterSnapshot(adapter)
}
