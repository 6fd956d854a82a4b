import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import { withSignal } from '../errors/abort.ts'
import { failureOf } from '../errors/api-error.ts'
import { onSignOut } from '../sign-out.ts'
import { onServerBack } from '../transport/server-news.ts'
import { createSharedRead } from './shared-read.ts'

/** Every store that is read from the server holds this beside its data. */
export interface ReadState {
  /** Stays `ready` while loaded data is read again, and when that fails. */
  status: 'idle' | 'loading' | 'ready' | 'error'
  /** The message of the last read, if it failed. */
  error: string | null
  /** Its code, which goes along when the operator writes to our team. */
  errorCode?: ErrorCode | undefined
}

export const UNREAD: ReadState = { status: 'idle', error: null }

/** A store of zustand. */
interface Store<State> {
  getState: () => State
  getInitialState: () => State
  setState: (
    change: Partial<State> | Partial<ReadState> | ((state: State) => Partial<State>),
  ) => void
}

/**
 * Fills a store from the server. `request` returns the part of the state that it has read. Callers
 * share a running request, reads never fail their caller, and a sign-out empties the store.
 */
export function createStoreRead<State extends ReadState>(
  store: Store<State>,
  request: (signal: AbortSignal) => Promise<Partial<State>>,
) {
  const shared = createSharedRead(async (signal) => {
    const isHeld = store.getState().status === 'ready'
    if (!isHeld) store.setState({ status: 'loading' })
    const change = await withSignal(request(signal), signal).then(
      (answer) => ({ ...answer, status: 'ready', error: null, errorCode: undefined }) as const,
      (error: unknown) => ({ status: isHeld ? 'ready' : 'error', ...failureOf(error) }) as const,
    )
    if (!signal.aborted) store.setState(change)
  })

  /** Reads the data unless it is loaded. `force` reads it again, for instance after a change. */
  async function load({ force = false } = {}) {
    if (force) await shared.askAfterwards()
    else if (store.getState().status !== 'ready') await shared.join()
  }

  /**
   * Changes the data after the server has taken the change, or a filter that `request` uses. Starts
   * a running request again, because its answer would be too old.
   */
  function change(next: (state: State) => Partial<State>) {
    store.setState(next)
    shared.askAnew()
  }

  /** Empties the store. */
  function reset() {
    shared.stop()
    store.setState(store.getInitialState())
  }
  onSignOut(reset)
  onServerBack(() => {
    if (store.getState().error !== null) void shared.join()
  })

  return {
    load,
    /** Reads the data again, or joins the running request. */
    refresh: shared.join,
    change,
    reset,
  }
}
