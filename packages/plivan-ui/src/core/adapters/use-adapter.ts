import { useEffect, useSyncExternalStore } from 'react'
import type { AdapterSlot, FeatureAdapter } from './adapter-slot.ts'

/** A feature's adapter, also after another one took its place. */
export const useAdapter = <Adapter>({ subscribe, get }: AdapterSlot<Adapter>) =>
  useSyncExternalStore(subscribe, get)

/** What the adapter holds; reads what it still lacks. */
export function useAdapterSnapshot<Snapshot>(adapter: FeatureAdapter<Snapshot>) {
  useEffect(() => {
    // The snapshot says itself what could not be read.
    adapter.load().catch(() => {})
  }, [adapter])
  return useSyncExternalStore(adapter.subscribe, adapter.getSnapshot)
}
