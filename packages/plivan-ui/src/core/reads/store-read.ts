import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import { isAbortError, withSignal } from '../errors/abort.ts'
import { failureOf } from '../errors/api-error.ts'
import { onSignOut } from '../sign-out.ts'
import { onServerBack } from '../transport/server-news.ts'
import { createOptimisticWrites } from '../writes/optimistic-writes.ts'
import { createRefresh } from './refresh.ts'
import { createSharedRead } from './shared-read.ts'

/** Every store that is read from the server holds this beside its data. */
export interface ReadState {
  /** Stays `ready` while loaded data is read again, and when that fails. */
  status: 'idle' | 'loading' | 'ready' | 'error'
  /** The message of the last read, if it failed. */
  error: string | null
  /** The code of that failure, which is sent along when the operator writes to our team. */
  errorCode?: ErrorCode | undefined
}

export const UNREAD: ReadState = { status: 'idle', error: null }

/** The part of a zustand store that is used here. */
interface Store<State> {
  getState: () => State
  getInitialState: () => State
  setState: (state: State) => void
}

/**
 * Fills a store from the server, and writes to the server what the operator changes in it. `request`
 * returns the part of the state that it has read. Callers share a running request, reads never fail
 * their caller, and a sign-out empties the store.
 */
export function createStoreRead<State extends ReadState>(
  store: Store<State>,
  request: (signal: AbortSignal) => Promise<Partial<State>>,
) {
  const newWrites = () => createOptimisticWrites({ get: store.getState, set: store.setState })
  let writes = newWrites()
  /** No caller waits for the running read, so pages keep showing the earlier failure. */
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

  /** A caller now waits for the running read, so pages show that it is loading. */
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
   * Changes the data after the server has taken the change, or a filter that `request` uses. Starts
   * a running request again, because its answer would be too old.
   */
  function change(next: (state: State) => Partial<State>) {
    writes.confirm((state) => ({ ...state, ...next(state) }))
    shared.askAnew()
  }

  /**
   * Shows the operator's change at once and sends it after the earlier ones. `send` returns the
   * part of the state that the server answered. After a refusal the change is undone, the data is
   * read again, and the call fails. Change such a store only through these functions.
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
