import type { Json } from '@plivan/contract/records/shared.ts'
import { StateConflictSchema, type StateEntry } from '@plivan/contract/records/state.ts'
import { errorMessage, isPlivanApiError, isNotFound, refusalDetails } from '../errors/api-error.ts'

/** A value that the server stores for the pages. Never modified: each change creates a new slot. */
export interface StateSlot {
  readonly value: Json
  readonly status: 'idle' | 'loading' | 'ready' | 'error'
  readonly error: string | null
  /** True while the server has not confirmed the value, and always if it has no state routes. */
  readonly local: boolean
  /** A write that carries this version fails when the server holds a newer one. */
  readonly version?: number | undefined
}

export const UNREAD_SLOT: StateSlot = { value: null, status: 'idle', error: null, local: false }

/**
 * Whether the last read succeeded. Another caller may already be reading again, which sets the
 * status to `loading` and leaves `error` as it was.
 */
export const readSucceeded = ({ status, error }: StateSlot) =>
  status === 'ready' || (status === 'loading' && error === null)

/** Whether a first read has ended, even with a failure. Stays true while the value is read again. */
export const wasRead = ({ status, value, error, local, version }: StateSlot) =>
  status === 'ready' ||
  status === 'error' ||
  value !== null ||
  error !== null ||
  local ||
  version !== undefined

export const storedSlot = (value: Json, version?: number): StateSlot => ({
  value,
  status: 'ready',
  error: null,
  local: false,
  version,
})

/**
 * The slot after a refused write. If the value was never read, the status becomes `error`, so that
 * it is read again.
 */
export const refusedSlot = (slot: StateSlot, error: unknown): StateSlot => ({
  ...slot,
  status: slot.status === 'ready' ? 'ready' : 'error',
  error: errorMessage(error),
})

/** The server's current value, if a write failed because its version was too old. */
export function conflictingSlot(error: unknown) {
  if (!isPlivanApiError(error) || error.code !== 'REVISION_CONFLICT') return undefined
  const present = refusalDetails(StateConflictSchema, error)
  return present ? storedSlot(present.value, present.version) : undefined
}

type Settle = (key: string, slot: StateSlot) => StateSlot

export function settledBy(entries: readonly StateEntry[]): Settle {
  const stored = new Map(entries.map((entry) => [entry.key, entry]))
  return (key, slot) => {
    const entry = stored.get(key)
    if (!entry && slot.local) return { ...slot, status: 'ready', error: null }
    return entry ? storedSlot(entry.value, entry.version) : storedSlot(null, 0)
  }
}

export const settledByFailure =
  (error: unknown): Settle =>
  (_key, slot) =>
    // An older server has no state routes. The page then uses its local values.
    isNotFound(error)
      ? { ...slot, status: 'ready', error: null, local: true }
      : { ...slot, status: 'error', error: errorMessage(error) }
