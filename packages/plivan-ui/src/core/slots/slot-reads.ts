import { STATE_KEYS_MAX, type StateScope } from '@plivan/contract/records/state.ts'
import type { Api } from '../api/api.ts'
import { withSignal } from '../errors/abort.ts'
import type { SlotEntry } from './slot-entry.ts'
import { settledBy, settledByFailure } from './state-slot.ts'

interface Batch {
  /** The requested slots, each with its write count at the time of the request. */
  asked: { entry: SlotEntry; writes: number; written: Promise<unknown> }[]
  done: Promise<void>
}

/** Reads slots. Reads in the same turn of the event loop share a request. */
export function createSlotReads(state: Api['state'], onRead: (failure?: unknown) => void) {
  const batches = new Map<StateScope, Batch>()

  function openBatch(scope: StateScope, signal: AbortSignal) {
    const open = batches.get(scope)
    if (open && open.asked.length < STATE_KEYS_MAX) return open
    const asked: Batch['asked'] = []
    const done = Promise.resolve().then(async () => {
      if (batches.get(scope) === batch) batches.delete(scope)
      // A read that overtook a running write would bring back the old value.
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
    let failure: unknown
    const settle = await withSignal(state.list(scope, keys), signal).then(
      (answer) => settledBy(answer.entries),
      (error: unknown) => settledByFailure((failure = error)),
    )
    if (signal.aborted) return
    for (const { entry, writes } of asked) {
      entry.reading = undefined
      // The page has written a newer value since the read was requested.
      if (entry.writes !== writes) continue
      entry.slot = settle(entry.key, entry.slot)
    }
    onRead(failure)
  }

  return {
    /**
     * Resolves when the read has ended, even if it failed. Changes nothing after the signal has
     * fired. A quiet read does not show as loading.
     */
    read(scope: StateScope, entry: SlotEntry, signal: AbortSignal, { quiet = false } = {}) {
      const batch = openBatch(scope, signal)
      batch.asked.push({ entry, writes: entry.writes, written: entry.changes.ended() })
      entry.reading = batch.done
      // Does not notify subscribers, so that a component can start a read while rendering.
      if (!quiet) entry.slot = { ...entry.slot, status: 'loading' }
      return batch.done
    },
    clear: () => batches.clear(),
  }
}
