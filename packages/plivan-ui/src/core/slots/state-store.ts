import type { Json } from '@plivan/contract/records/shared.ts'
import { STATE_KEYS_MAX, type StateScope } from '@plivan/contract/records/state.ts'
import type { Api } from '../api/api.ts'
import { withSignal } from '../errors/abort.ts'
import { errorMessage } from '../errors/api-error.ts'
import { createSignal } from '../signal.ts'
import {
  isRouteMissing,
  settledBy,
  settledByFailure,
  storedSlot,
  UNREAD_SLOT,
  type StateSlot,
} from './state-slot.ts'

interface Entry {
  readonly key: string
  slot: StateSlot
  /** What the server last said; a refused write falls back to it. */
  confirmed: StateSlot
  writes: number
  reading?: Promise<void> | undefined
  /** Settles after the last write that was sent. */
  written: Promise<unknown>
}

interface Batch {
  /** With the writes as they stood at the time of asking. */
  asked: { entry: Entry; writes: number; written: Promise<unknown> }[]
  done: Promise<void>
}

export type StateStore = ReturnType<typeof createStateStore>

/**
 * The small values that the server keeps for the pages. Reads of one turn share a request; writes
 * show at once and are sent one after another.
 */
export function createStateStore({ state }: Pick<Api, 'state'>) {
  const changes = createSignal()
  const batches = new Map<StateScope, Batch>()
  const entries = new Map<string, Entry>()
  /** Ends with every reset; what began before it changes nothing any more. */
  let life = new AbortController()
  let version = {}

  function notify() {
    version = {}
    changes.emit()
  }

  function entryOf(scope: StateScope, key: string) {
    const id = `${scope}\0${key}`
    const entry = entries.get(id) ?? {
      key,
      slot: UNREAD_SLOT,
      confirmed: UNREAD_SLOT,
      writes: 0,
      written: Promise.resolve(),
    }
    entries.set(id, entry)
    return entry
  }

  function read(scope: StateScope, key: string, force = false) {
    const entry = entryOf(scope, key)
    if (entry.reading || (!force && entry.slot.status !== 'idle')) return entry.reading
    const batch = openBatch(scope)
    batch.asked.push({ entry, writes: entry.writes, written: entry.written })
    entry.reading = batch.done
    // Nobody is told, so that asking for a value while drawing causes no second drawing.
    entry.slot = { ...entry.slot, status: 'loading' }
    return batch.done
  }

  function openBatch(scope: StateScope) {
    const open = batches.get(scope)
    if (open && open.asked.length < STATE_KEYS_MAX) return open
    const { signal } = life
    const asked: Batch['asked'] = []
    const done = Promise.resolve().then(async () => {
      if (batches.get(scope) === batch) batches.delete(scope)
      // A read that overtakes a write would bring back the value before it.
      const writes = Promise.all(asked.map(({ written }) => written))
      await withSignal(writes, signal).catch(() => {})
      if (!signal.aborted) await readAll(scope, asked, signal)
    })
    const batch = { asked, done }
    batches.set(scope, batch)
    return batch
  }

  async function readAll(scope: StateScope, asked: Batch['asked'], signal: AbortSignal) {
    const keys = asked.map(({ entry }) => entry.key)
    const settle = await withSignal(state.list(scope, keys), signal).then(
      (answer) => settledBy(answer.entries),
      settledByFailure,
    )
    if (signal.aborted) return
    for (const { entry, writes } of asked) {
      entry.reading = undefined
      // What was written meanwhile is newer than the answer.
      if (entry.writes !== writes) continue
      entry.slot = settle(entry.key, entry.slot)
      if (entry.slot.status === 'ready' && !entry.slot.local) entry.confirmed = entry.slot
    }
    notify()
  }

  /** Shows the value at once. A refusal puts back what the server last confirmed, and throws. */
  async function set(scope: StateScope, key: string, value: Json) {
    const { signal } = life
    const entry = entryOf(scope, key)
    const own = ++entry.writes
    const isOvertaken = () => signal.aborted || own !== entry.writes
    entry.slot = { ...storedSlot(value), local: true }
    notify()

    const sent = entry.written.then(() => (signal.aborted ? null : state.set(scope, key, value)))
    entry.written = sent.catch(() => {})
    try {
      const stored = await sent
      if (stored) entry.confirmed = storedSlot(stored.value)
      if (!stored || isOvertaken()) return value
      entry.slot = entry.confirmed
      notify()
      return stored.value
    } catch (error) {
      if (isOvertaken() || isRouteMissing(error)) return value
      const { confirmed } = entry
      const status = confirmed.status === 'ready' ? 'ready' : 'error'
      entry.slot = { ...confirmed, status, error: errorMessage(error) }
      notify()
      throw error
    }
  }

  return {
    /** Another record after every change. */
    getState: () => version,
    subscribe: changes.subscribe,
    slot: (scope: StateScope, key: string) => entryOf(scope, key).slot,
    /** The held value. The first call also starts reading it. */
    get(scope: StateScope, key: string) {
      void read(scope, key)
      return entryOf(scope, key).slot.value
    },
    /** Settles when the values are read or could not be; their slots say which. */
    async prefetch(scope: StateScope, keys: readonly string[], force?: boolean) {
      await Promise.all(keys.map(async (key) => read(scope, key, force)))
    },
    async load(scope: StateScope, key: string, force?: boolean) {
      await read(scope, key, force)
      return entryOf(scope, key).slot.value
    },
    set,
    reset() {
      life.abort()
      life = new AbortController()
      entries.clear()
      batches.clear()
      notify()
    },
  }
}
