import type { Json } from '@plivan/contract/records/shared.ts'
import { hashKey } from '@tanstack/react-query'
import { isUnanswered } from '../actions/action-result.ts'
import { conflictingSlot, type StateSlot } from './state-slot.ts'

/**
 * Returns the changed value, or undefined if there is nothing to change. Called again when another
 * member has saved a newer value, so it must start from its argument.
 */
export type Merge = (value: Json) => Json | undefined

interface SlotAccess {
  /** Reads the server's current value. */
  read: () => Promise<StateSlot>
  /** Fails if the server's version differs from the given one. */
  write: (value: Json, version?: number) => Promise<StateSlot>
}

const MAX_WRITES = 5

/** Changes a slot without overwriting other members' changes. Returns the new value. */
export async function mergeIntoSlot({ read, write }: SlotAccess, merge: Merge) {
  async function mergeInto(held: StateSlot, writesLeft: number): Promise<Json> {
    const value = merge(held.value)
    if (value === undefined || isSame(value, held.value)) return held.value
    let stored: StateSlot
    try {
      stored = await write(value, held.version)
    } catch (error) {
      const present = conflictingSlot(error)
      if (present && writesLeft > 1) return mergeInto(present, writesLeft - 1)
      if (isUnanswered(error) && (await isStored(value))) return value
      throw error
    }
    if (stored.version !== undefined || stored.local || writesLeft === 1) return stored.value
    // This server has no versions, so only a new read shows whether a member replaced the value.
    const present = await read()
    return isSame(present.value, stored.value) ? present.value : mergeInto(present, writesLeft - 1)
  }

  /** Whether a write that got no answer was stored after all. */
  const isStored = (value: Json) =>
    read().then(
      (held) => isSame(held.value, value),
      () => false,
    )

  return mergeInto(await read(), MAX_WRITES)
}

/** A server may return an object's properties in another order. */
const isSame = (a: Json, b: Json) => hashKey([a]) === hashKey([b])
