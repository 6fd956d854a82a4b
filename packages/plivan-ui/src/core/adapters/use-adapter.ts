import { useEffect, useSyncExternalStore } from 'react'
import type { FeatureAdapter } from './feature-adapter.ts'
import { type Adapters, getAdapters, subscribeAdapters } from './registry.ts'

/** Returns a feature's current adapter, and rerenders when it is replaced. */
export const useAdapter = <Name extends keyof Adapters>(name: Name) =>
  useSyncExternalStore(subscribeAdapters, () => getAdapters()[name])

/** Returns the adapter's snapshot and loads what it still lacks. */
export function useAdapterSnapshot<Snapshot>(adapter: FeatureAdapter<Snapshot>) {
  useEffect(() => {
    // The snapshot already reports what could not be read.
    adapter.load().catch(() => {})
  }, [adapter])
  return useSyncExternalStore(adapter.subscribe, adapter.getSnapshot)
}
