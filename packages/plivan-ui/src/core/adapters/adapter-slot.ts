import { onSignOut } from '../sign-out.ts'
import { createSignal } from '../signal.ts'

/** Gives a feature its data. The pages work the same with the server's and with demo data. */
export interface FeatureAdapter<Snapshot> {
  /** Returns the same record until something changes. */
  getSnapshot: () => Snapshot
  subscribe: (listener: () => void) => () => void
  /** Reads what the snapshot still lacks. */
  load: () => Promise<Snapshot>
  /** Removes the data of the account. */
  reset: () => void
}

export interface AdapterSlot<Adapter> {
  get: () => Adapter
  subscribe: (listener: () => void) => () => void
  /** For tests and demonstrations. The returned function puts the former adapter back. */
  replace: (next: Adapter) => () => void
}

/**
 * Holds the adapter of one feature, in the feature's `entry/`. The first call of `get` builds the
 * adapter.
 */
export function createAdapterSlot<Adapter extends { reset: () => void }>(
  build: () => Adapter,
): AdapterSlot<Adapter> {
  const { subscribe, emit } = createSignal()
  let adapter: Adapter | undefined
  onSignOut(() => adapter?.reset())

  return {
    subscribe,
    get: () => (adapter ??= build()),
    replace(next) {
      const former = adapter
      adapter = next
      emit()
      return () => {
        adapter = former
        emit()
      }
    },
  }
}
