import { createSignal } from '../signal.ts'
import { getStateStore } from '../slots/server-state.ts'
import { isStateObject } from '../slots/state-object.ts'
import type { StateSlot } from '../slots/state-slot.ts'
import { createAdapterSlot } from './adapter-slot.ts'
import { readSeenMarks, storeSeenMarks } from './seen-marks.ts'

const SEEN_STATE_KEY = 'seen'

/** What is offered once: the assistant's first tip and the tour. */
export type SeenFlag = 'assistant' | 'tour'

/** Null until it is known, so that nothing is offered too early. */
type Seen = Record<SeenFlag, boolean | null> & Pick<StateSlot, 'status'>

const storedFlags = ({ value }: StateSlot) => (isStateObject(value) ? value : {})

function seenOf(slot: StateSlot, marks: ReadonlySet<string>): Seen {
  const flag = (name: SeenFlag) =>
    marks.has(name) || (slot.status === 'ready' ? storedFlags(slot)[name] === true : null)
  return { assistant: flag('assistant'), tour: flag('tour'), status: slot.status }
}

export function createSeenAdapter(store = getStateStore()) {
  const changes = createSignal()
  let marks = readSeenMarks()
  let last: { slot: StateSlot; marks: ReadonlySet<string>; seen: Seen } | undefined

  function setMarks(next: ReadonlySet<string>) {
    marks = next
    storeSeenMarks(next)
    changes.emit()
  }

  function getSnapshot() {
    const slot = store.slot('user', SEEN_STATE_KEY)
    if (last?.slot !== slot || last.marks !== marks)
      last = { slot, marks, seen: seenOf(slot, marks) }
    return last.seen
  }

  async function load() {
    const { status } = getSnapshot()
    await store.load('user', SEEN_STATE_KEY, status === 'error')
    return getSnapshot()
  }

  return {
    getSnapshot,
    load,
    subscribe(listener: () => void) {
      const stops = [changes.subscribe(listener), store.subscribe(listener)]
      return () => {
        for (const stop of stops) stop()
      }
    },
    /** The next account on this device is offered everything anew. */
    reset: () => setMarks(new Set()),
    /** Never fails: this device remembers in any case. */
    async remember(flag: SeenFlag) {
      setMarks(new Set([...marks, flag]))
      const { status } = await load()
      const flags = storedFlags(store.slot('user', SEEN_STATE_KEY))
      if (status !== 'ready' || flags[flag] === true) return
      await store.set('user', SEEN_STATE_KEY, { ...flags, [flag]: true }).catch(() => {})
    },
  }
}

export const seenAdapter = createAdapterSlot(createSeenAdapter)
