import type { Json } from '@plivan/contract/records/shared.ts'
import type { StateEntry } from '@plivan/contract/records/state.ts'
import { errorMessage, isPlivanApiError } from '../errors/api-error.ts'

/** One value that the server keeps for the pages, as this page knows it. Replaced, never changed. */
export interface StateSlot {
  readonly value: Json
  readonly status: 'idle' | 'loading' | 'ready' | 'error'
  readonly error: string | null
  /** Only this page holds the value: not yet confirmed, or the server keeps none. */
  readonly local: boolean
}

export const UNREAD_SLOT: StateSlot = { value: null, status: 'idle', error: null, local: false }

export const storedSlot = (value: Json): StateSlot => ({
  value,
  status: 'ready',
  error: null,
  local: false,
})

/** A server without these routes is no failure: the page then works with its own values. */
export const isRouteMissing = (error: unknown) => isPlivanApiError(error) && error.status === 404

type Settle = (key: string, slot: StateSlot) => StateSlot

export function settledBy(entries: readonly StateEntry[]): Settle {
  const values = new Map(entries.map(({ key, value }) => [key, value]))
  return (key, slot) => {
    const value = values.get(key)
    if (value === undefined && slot.local) return { ...slot, status: 'ready', error: null }
    return storedSlot(value ?? null)
  }
}

export const settledByFailure =
  (error: unknown): Settle =>
  (_key, slot) =>
    isRouteMissing(error)
      ? { ...slot, status: 'ready', error: null, local: true }
      : { ...slot, status: 'error', error: errorMessage(error) }
