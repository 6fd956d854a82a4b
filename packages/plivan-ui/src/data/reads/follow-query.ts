import type { QueryFunction, QueryKey } from '@tanstack/react-query'
import { createQuerySource, queryClient } from '../../core/reads/query-client.ts'

interface Store {
  subscribe: (listener: () => void) => () => void
}

interface Query<Data, Key extends QueryKey> {
  queryKey: Key
  queryFn?: QueryFunction<Data, Key>
  /** The query is read only while this is true. */
  enabled?: boolean
}

/** Follows the query that `present` returns, which may change whenever one of the stores changes. */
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
