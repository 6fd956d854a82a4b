import type { QueryFunction, QueryKey } from '@tanstack/react-query'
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
