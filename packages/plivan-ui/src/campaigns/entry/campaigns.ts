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

/** The operations on the shop's campaigns: `campaigns().setBudget(id, 20)`. */
export const campaigns = () => getAdapters().campaigns

const readAgain = () => void campaigns().load()

/**
 * Returns the shop's campaigns, and reads them again when a page opens or the window regains focus.
 */
export function useCampaigns() {
  const adapter = useAdapter('campaigns')
  useReadOnReturn(readAgain)
  return useAdapterSnapshot(adapter)
}
