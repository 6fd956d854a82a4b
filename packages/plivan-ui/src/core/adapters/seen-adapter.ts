import type { Json } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { createSignal } from '../signal.ts'
import { getStateStore } from '../slots/server-state.ts'
import { isStateObject } from '../slots/state-object.ts'
import type { StateSlot } from '../slots/state-slot.ts'
import { createUserStorage } from '../storage/user-storage.ts'
import { registerAdapter } from './registry.ts'

const SEEN_STATE_KEY = 'seen'
const SEEN_FLAGS = ['assistant', 'tour'] as const

/**
 * What the operator has already seen: the assistant's first tip and the tour are each offered once.
 */
export type SeenFlag = (typeof SEEN_FLAGS)[number]

/** The flags stored on this device, because the server may fail to save them. */
const seenHere = createUserStorage(SEEN_STATE_KEY, z.array(z.enum(SEEN_FLAGS)))

/** A flag is null until it has been read, so that nothing is offered too early. */
type Seen = Record<SeenFlag, boolean | null> & Pick<StateSlot, 'status'>

function seenOf({ status, value }: StateSlot, marks: readonly SeenFlag[] | null): Seen {
  const flag = (name: SeenFlag) =>
    marks?.includes(name) ||
    (status === 'ready' ? isStateObject(value) && value[name] === true : null)
  return { assistant: flag('assistant'), tour: flag('tour'), status }
}

export function createRealSeenAdapter(store = getStateStore()) {
  const changes = createSignal()
  let last: { slot: StateSlot; marks: readonly SeenFlag[] | null; seen: Seen } | undefined

  function getSnapshot() {
    const slot = store.slot('user', SEEN_STATE_KEY)
    const marks = seenHere.read()
    if (last?.slot !== slot || last.marks !== marks) {
      last = { slot, marks, seen: seenOf(slot, marks) }
    }
    return last.seen
  }

  return {
    getSnapshot,
    async load() {
      await store.load('user', SEEN_STATE_KEY, getSnapshot().status === 'error')
      return getSnapshot()
    },
    subscribe(listener: () => void) {
      const stops = [changes.subscribe(listener), store.subscribe(listener)]
      return () => {
        for (const stop of stops) stop()
      }
    },
    reset: changes.emit,
    /** Never rejects, because this device stores the flag too. */
    async remember(flag: SeenFlag) {
      seenHere.write([...new Set([...(seenHere.read() ?? []), flag])])
      changes.emit()
      const withFlag = (value: Json) => ({ ...(isStateObject(value) && value), [flag]: true })
      await store.update('user', SEEN_STATE_KEY, withFlag).catch(() => {})
    },
  }
}

export type SeenAdapter = Omit<ReturnType<typeof createRealSeenAdapter>, 'reset'>

declare module './registry.ts' {
  interface Adapters {
    seen: SeenAdapter
  }
}
registerAdapter('seen', () => createRealSeenAdapter())
