import type { StateScope } from '@plivan/contract/records/state.ts'
import { createOptimisticWrites } from '../writes/optimistic-writes.ts'
import { createQueue } from '../writes/queue.ts'
import { type StateSlot, UNREAD_SLOT } from './state-slot.ts'

/** A slot with the data that the store needs to keep its reads and writes in order. */
export interface SlotEntry {
  readonly scope: StateScope
  readonly key: string
  slot: StateSlot
  /** The number of times that the page has written the slot. */
  writes: number
  reading?: Promise<void> | undefined
  readonly changes: ReturnType<typeof createOptimisticWrites<StateSlot>>
  readonly updates: ReturnType<typeof createQueue>
}

export function newEntry(scope: StateScope, key: string, onWrite: () => void) {
  const entry: SlotEntry = {
    scope,
    key,
    slot: UNREAD_SLOT,
    writes: 0,
    changes: createOptimisticWrites<StateSlot>({
      get: () => entry.slot,
      set(slot) {
        entry.slot = slot
        onWrite()
      },
    }),
    updates: createQueue(),
  }
  return entry
}
