import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import { isAbortError, withSignal } from '../errors/abort.ts'
import { failureOf } from '../errors/api-error.ts'
import { onSignOut } from '../sign-out.ts'
import { onServerBack } from '../transport/server-news.ts'
import { createOptimisticWrites } from '../writes/optimistic-writes.ts'
import { createRefresh } from './refresh.ts'
import { createSharedRead } from './shared-read.ts'

/** The read state that every store keeps with its server data. */
export interface ReadState {
  /** Stays `ready` while loaded data is refetched, even if that fails. */
  status: 'idle' | 'loading' | 'ready' | 'error'
  /** The error message of the last read, if it failed. */
  error: string | null
  /** The error code, which is included when the operator writes to our team. */
  errorCode?: ErrorCode | undefined
}

export const UNREAD: ReadState = { status: 'idle', error: null }

/** The part of a zustand store that this module uses. */
interface Store<State> {
  getState: () => State
  getInitialState: () => State
  setState: (state: State) => void
}

/**
 * Loads a store from the server and saves the operator's changes. `request` returns the part of the
 * state that it has read. Callers share a running request, reads never throw, and a sign-out
 * empties the store.
 */
export function createStoreRead<State extends ReadState>(
  store: Store<State>,
  request: (signal: AbortSignal) => Promise<Partial<State>>,
) {
  const newWrites = () => createOptimisticWrites({ get: store.getState, set: store.setState })
  let writes = newWrites()
  /**
   * True while no caller waits for the running read, so that pages keep showing the earlier
   * failure.
   */
  let isQuiet = false

  function land(change: Partial<State> | Partial<ReadState>) {
    isQuiet = false
    writes.confirm((state) => ({ ...state, ...change }))
  }

  const shared = createSharedRead(async (signal) => {
    const isHeld = store.getState().status === 'ready'
    if (!isHeld && !isQuiet) land({ status: 'loading' })
    try {
      const answer = await withSignal(request(signal), signal)
      if (signal.aborted) return
      land({ ...answer, status: 'ready', error: null, errorCode: undefined })
      again.landed()
    } catch (error) {
      if (signal.aborted) return
      land({ status: isHeld ? 'ready' : 'error', ...failureOf(error) })
      again.missed(error)
    }
  })
  const again = createRefresh(() => {
    isQuiet = true
    return shared.join()
  })

  /** Marks the running read as awaited by a caller, so that pages show that it is loading. */
  function wait() {
    if (isQuiet && store.getState().status === 'error') land({ status: 'loading' })
  }

  /** Reads the data unless it is loaded. `force` reads it again, for instance after a change. */
  async function load({ force = false } = {}) {
    wait()
    if (force) await shared.askAfterwards()
    else if (store.getState().status !== 'ready') await shared.join()
  }

  /** Reads the data again, or joins the running request. */
  function refresh() {
    wait()
    return shared.join()
  }

  /**
   * Applies a change that the server has accepted, or a new filter for `request`. Restarts a
   * running request, because its answer would be outdated.
   */
  function change(next: (state: State) => Partial<State>) {
    writes.confirm((state) => ({ ...state, ...next(state) }))
    shared.askAnew()
  }

  /**
   * Shows the operator's change immediately and sends it after the earlier ones. `send` returns the
   * part of the state that the server answered. If the server refuses, undoes the change, reads the
   * data again and throws. Change the store only through these functions.
   */
  async function write<Answer extends Partial<State>>(
    next: (state: State) => Partial<State>,
    send: () => Promise<Answer>,
  ) {
    const own = writes
    try {
      return await own.write(
        (state) => ({ ...state, ...next(state) }),
        async () => {
          const answer = await send()
          if (own === writes) change(() => answer)
          return answer
        },
      )
    } catch (error) {
      // After a sign-out there is nothing to read again.
      if (!isAbortError(error)) void load({ force: true })
      throw error
    }
  }

  function reset() {
    writes.stop()
    writes = newWrites()
    again.stop()
    shared.stop()
    isQuiet = false
    store.setState(store.getInitialState())
  }
  onSignOut(reset)
  onServerBack(() => again.hurry())

  return {
    load,
    refresh,
    change,
    write,
    reset,
  }
}
