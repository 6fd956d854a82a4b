import type { z } from 'zod'
import { usePlivan } from '../store/plivan-store.ts'
import { createUserStorage } from './user-storage.ts'

interface Store<State> {
  getState: () => State
  setState: (change: Partial<State>) => void
  subscribe: (listener: (state: State) => void) => void
}

interface Unsent<State, Value> {
  name: string
  schema: z.ZodType<Value>
  /** Returns the user's unsent input, or null if there is none. */
  written: (state: State) => Value | null
  putBack: (value: Value) => Partial<State>
}

/**
 * Stores unsent text for the next start, in case the window closes or the computer stops in the
 * middle of a sentence.
 */
export function keepUnsent<State, Value>(store: Store<State>, unsent: Unsent<State, Value>) {
  const { name, schema, written, putBack } = unsent
  const storage = createUserStorage(name, schema)
  let writer: string | undefined
  let isAway = false

  function followUser() {
    const { session } = usePlivan.getState()
    const wasAway = isAway
    isAway = session === null
    if (!session) return
    if (session.user.id === writer) {
      // Changes made after the session expired could not be stored.
      if (wasAway) storage.write(written(store.getState()))
      return
    }
    writer = session.user.id
    const kept = storage.read()
    if (kept !== null && written(store.getState()) === null) store.setState(putBack(kept))
  }

  followUser()
  usePlivan.subscribe(followUser)
  store.subscribe((state) => storage.write(written(state)))
}
