import { onSignOut } from '../sign-out.ts'
import { createSignal } from '../signal.ts'

/** A feature's way to its data, the same over the server and over a demonstration's memory. */
export interface FeatureAdapter<Snapshot> {
  /** The same record until something changes. */
  getSnapshot: () => Snapshot
  subscribe: (listener: () => void) => () => void
  /** Reads what the snapshot still lacks. */
  load: () => Promise<Snapshot>
  /** Drops what belongs to the account. */
  reset: () => void
}

export interface AdapterSlot<Adapter> {
  get: () => Adapter
  subscribe: (listener: () => void) => () => void
  /** For tests and demonstrations. The returned function puts the former adapter back. */
  replace: (next: Adapter) => () => void
}

/**
 * The place of one feature's adapter, kept in the feature's `entry/`. The adapter is built when
 * somebody first needs it.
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
