import { enterAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter } from '../../core/adapters/use-adapter.ts'
import { createRealAdsDataAdapter } from '../ads-data-adapter.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    adsData: Omit<ReturnType<typeof createRealAdsDataAdapter>, 'reset'>
  }
}
enterAdapter('adsData', () => createRealAdsDataAdapter())

/** The Data page's numbers and board. Importing this makes sure that the adapter is entered. */
export const useAdsData = () => useAdapter('adsData')

/** The same for actions. */
export const adsData = () => getAdapters().adsData
