import { registerAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter } from '../../core/adapters/use-adapter.ts'
import { createRealAdsDataAdapter } from '../ads-data-adapter.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    adsData: Omit<ReturnType<typeof createRealAdsDataAdapter>, 'reset'>
  }
}
registerAdapter('adsData', () => createRealAdsDataAdapter())

/** The Data page's numbers and board. Importing this file registers the adapter. */
export const useAdsData = () => useAdapter('adsData')

/** Returns the adapter to code outside components. */
export const adsData = () => getAdapters().adsData
