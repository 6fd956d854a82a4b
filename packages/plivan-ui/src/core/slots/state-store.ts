import type { Json } from '@plivan/contract/records/shared.ts'
import type { StateScope } from '@plivan/contract/records/state.ts'
import type { Api } from '../api/api.ts'
import { isAbortError } from '../errors/abort.ts'
import { isNotFound } from '../errors/api-error.ts'
import { createRefresh } from '../reads/refresh.ts'
import { createSignal } from '../signal.ts'
import { type Merge, mergeIntoSlot } from './merge-into-slot.ts'
import { newEntry, type SlotEntry } from './slot-entry.ts'
import { createSlotReads } from './slot-reads.ts'
import {
  conflictingSlot,
  readSucceeded,
  refusedSlot,
  type StateSlot,
  storedSlot,
} from './state-slot.ts'

export type StateStore = ReturnType<typeof createStateStore>

/**
 * Holds the small values that the server keeps for the pages. Reads in the same turn of the event
 * loop share a request. Writes show immediately and are sent one at a time per value.
 */
export function createStateStore({ state }: Pick<Api, 'state'>) {
  const changes = createSignal()
  const reads = createSlotReads(state, (failure) => {
    if (failure === undefined) again.landed()
    else again.missed(failure)
    notify()
  })
  const again = createRefresh(readFailed)
  const entries = new Map<string, SlotEntry>()
  /** Aborted by a reset, so that earlier reads and writes have no effect. */
  let life = new AbortController()
  let version = {}

  function notify() {
    version = {}
    changes.emit()
  }

  function entryOf(scope: StateScope, key: string) {
    const id = `${scope}\0${key}`
    const entry = entries.get(id) ?? newEntry(scope, key, notify)
    entries.set(id, entry)
    return entry
  }

  function read(scope: StateScope, key: string, force = false) {
    const entry = entryOf(scope, key)
    if (entry.reading || (!force && entry.slot.status !== 'idle')) return entry.reading
    return reads.read(scope, entry, life.signal)
  }

  /** Retries failed reads. */
  async function readFailed() {
    const failed = [...entries.values()].filter(
      ({ slot, reading }) => slot.status === 'error' && !reading,
    )
    const quiet = { quiet: true }
    await Promise.all(failed.map((entry) => reads.read(entry.scope, entry, life.signal, quiet)))
  }

  /**
   * Shows the value immediately. If the server refuses it, restores the last confirmed value and
   * throws.
   */
  async function write(scope: StateScope, entry: SlotEntry, value: Json, expectedVersion?: number) {
    const own = ++entry.writes
    const isOvertaken = () => own !== entry.writes
    const shown: StateSlot = { ...storedSlot(value), local: true }
    const { write: writeShown, confirm } = entry.changes

    async function send() {
      try {
        const stored = await state.set(scope, entry.key, value, expectedVersion)
        confirm(() => storedSlot(stored.value, stored.version))
      } catch (error) {
        const present = conflictingSlot(error)
        if (isNotFound(error)) confirm(() => shown)
        else if (present || !isOvertaken()) {
          confirm((slot) => refusedSlot(present ?? slot, error))
          throw error
        }
      }
    }

    try {
      await writeShown(() => shown, send)
    } catch (error) {
      if (!isAbortError(error)) throw error
      return shown
    }
    return isOvertaken() ? shown : entry.slot
  }

  /** Reads and writes one slot for an update. Every step fails after a reset. */
  function accessTo(scope: StateScope, entry: SlotEntry, { signal }: AbortController) {
    return {
      async read() {
        // The running read may have begun before the latest change.
        await entry.reading
        signal.throwIfAborted()
        await read(scope, entry.key, true)
        signal.throwIfAborted()
        const { slot } = entry
        if (!readSucceeded(slot)) throw new Error(slot.error ?? STATE_NOT_READ_MESSAGE)
        return slot
      },
      async write(value: Json, expectedVersion?: number) {
        signal.throwIfAborted()
        const stored = await write(scope, entry, value, expectedVersion)
        signal.throwIfAborted()
        return stored
      },
    }
  }

  /**
   * Changes a value without overwriting other members' changes. Updates of one value run one after
   * another. Returns the new value; throws if the value cannot be read or written.
   */
  function update(scope: StateScope, key: string, merge: Merge) {
    const entry = entryOf(scope, key)
    const access = accessTo(scope, entry, life)
    return entry.updates.run(() => mergeIntoSlot(access, merge))
  }

  return {
    /** Returns a new object after every change. */
    getState: () => version,
    subscribe: changes.subscribe,
    slot: (scope: StateScope, key: string) => entryOf(scope, key).slot,
    /** Returns the held value. The first call also starts a read. */
    get(scope: StateScope, key: string) {
      void read(scope, key)
      return entryOf(scope, key).slot.value
    },
    /** Never throws. The slots record which reads failed. */
    async prefetch(scope: StateScope, keys: readonly string[], force?: boolean) {
      await Promise.all(keys.map(async (key) => read(scope, key, force)))
    },
    async load(scope: StateScope, key: string, force?: boolean) {
      await read(scope, key, force)
      return entryOf(scope, key).slot.value
    },
    readFailed,
    /** Replaces the value. Use `update` when other members write it too. */
    async set(scope: StateScope, key: string, value: Json) {
      return (await write(scope, entryOf(scope, key), value)).value
    },
    update,
    reset() {
      life.abort()
      life = new AbortController()
      for (const { changes, updates } of entries.values()) {
        changes.stop()
        updates.stop()
      }
      entries.clear()
      reads.clear()
      again.stop()
      notify()
    },
  }
}

const STATE_NOT_READ_MESSAGE = 'The saved value could not be read. Try again.'
