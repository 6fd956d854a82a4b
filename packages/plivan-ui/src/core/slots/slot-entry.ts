import type { StateScope } from '@plivan/contract/records/state.ts'
import { type StateSlot, UNREAD_SLOT } from './state-slot.ts'

/** A slot, with what the store needs to keep its reads and writes in order. */
export interface SlotEntry {
  readonly scope: StateScope
  readonly key: string
  slot: StateSlot
  /** The last value that the server confirmed. A refused write puts it back. */
  confirmed: StateSlot
  writes: number
  reading?: Promise<void> | undefined
  /** Settles when the last write has ended. */
  written: Promise<unknown>
  /** Settles when the last update has ended. */
  updated: Promise<unknown>
}

export const newEntry = (scope: StateScope, key: string): SlotEntry => ({
  scope,
  key,
  slot: UNREAD_SLOT,
  confirmed: UNREAD_SLOT,
  writes: 0,
  written: Promise.resolve(),
  updated: Promise.resolve(),
})
