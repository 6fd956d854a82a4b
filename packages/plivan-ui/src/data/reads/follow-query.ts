import type { QueryFunction, QueryKey } from '@tanstack/react-query'
import { failureOf } from '../../core/errors/api-error.ts'
import { createQuerySource, queryClient } from '../../core/reads/query-client.ts'

interface Store {
  subscribe: (listener: () => void) => () => void
}

interface Query<Data, Key extends QueryKey> {
  queryKey: Key
  queryFn?: QueryFunction<Data, Key>
  /** It is read only then. */
  enabled?: boolean
}

/** The state of the query that belongs to what a page shows just now, as the stores tell it. */
export function followQuery<Data, Key extends QueryKey>(
  present: () => Query<Data, Key>,
  stores: readonly Store[],
) {
  const source = createQuerySource(present())
  const turn = () => source.turnTo(present())
  return {
    getState: () => queryClient.getQueryState<Data>(present().queryKey),
    subscribe(listener: () => void) {
      turn()
      const stops = [source.subscribe(listener), ...stores.map(({ subscribe }) => subscribe(turn))]
      return () => {
        for (const stop of stops) stop()
      }
    },
  }
}

interface ReadingState {
  data?: unknown
  error: Error | null
}

/** How a reading went. Data that are there stay ready while they are read again, or cannot be. */
export function readingOf(state: ReadingState | undefined, started: boolean) {
  if (state?.data !== undefined)
    return { status: 'ready', error: null, errorCode: undefined } as const
  if (state?.error) return { status: 'error', ...failureOf(state.error) } as const
  return { status: started ? 'loading' : 'idle', error: null, errorCode: undefined } as const
}
