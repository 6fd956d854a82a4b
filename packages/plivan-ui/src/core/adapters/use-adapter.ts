import { useEffect, useSyncExternalStore } from 'react'
import type { AdapterSlot, FeatureAdapter } from './adapter-slot.ts'

/** Returns a feature's present adapter, and draws again when it is replaced. */
export const useAdapter = <Adapter>({ subscribe, get }: AdapterSlot<Adapter>) =>
  useSyncExternalStore(subscribe, get)

/** Returns the adapter's snapshot and loads what it still lacks. */
export function useAdapterSnapshot<Snapshot>(adapter: FeatureAdapter<Snapshot>) {
  useEffect(() => {
    // The snapshot tells what could not be read.
    adapter.load().catch(() => {})
  }, [adapter])
  return useSyncExternalStore(adapter.subscribe, adapter.getSnapshot)
}
