import {
  focusManager,
  type Query as HeldQuery,
  QueryCache,
  type QueryFunction,
  QueryClient,
  type QueryKey,
  QueryObserver,
  type QueryState,
} from '@tanstack/react-query'
import { MINUTE } from '../../lib/times.ts'
import { failureOf } from '../errors/api-error.ts'
import { onSignOut } from '../sign-out.ts'
import { onServerBack } from '../transport/server-news.ts'
import { onReturn } from './on-return.ts'
import { createRefresh, type Refresh } from './refresh.ts'
import type { ReadState } from './store-read.ts'

/**
 * Holds what was read from the server by a key, such as a range of days, an account or an id.
 *
 *     const insightsOf = (range: string) =>
 *       queryOptions({
 *         queryKey: ['insights', range],
 *         queryFn: ({ signal }) => api.meta.insights({ range }, signal),
 *       })
 *     const { data, error } = useQuery(insightsOf(range), queryClient)
 *
 * An adapter takes it as a source (`createQuerySource`), and an action that has changed something
 * reads it anew (`refetchQuery`). A sign-out empties it.
 */
export const queryClient = new QueryClient({
  queryCache: new QueryCache({
    onSuccess: (_data, query) => refreshes.get(query)?.landed(),
    onError: (error, query) => refreshOf(query).missed(error),
  }),
  defaultOptions: {
    queries: {
      staleTime: MINUTE,
      // The page shows a failure at once, and `refreshes` repeats the read.
      retry: false,
      // The server may be on this machine, where no network is needed.
      networkMode: 'always',
    },
  },
})

// A desktop window stays visible behind others, so its focus says more than its visibility.
focusManager.setEventListener((onFocus) => onReturn(() => onFocus()))
// From now on, old data is read again when the operator comes back to the window.
queryClient.mount()

/** The repeated reads of queries that have failed. */
const refreshes = new WeakMap<object, Refresh>()

function refreshOf(query: AnyQuery) {
  const refresh = refreshes.get(query) ?? createRefresh(() => readQuietly(query))
  refreshes.set(query, refresh)
  return refresh
}

/**
 * Repeats a failed read that a page shows. Bypasses the query, whose own read would replace the
 * error and its retry button with an empty page.
 */
async function readQuietly(query: AnyQuery) {
  const { queryKey, meta, options, state } = query
  const { queryFn } = options
  if (state.status !== 'error' || !query.isActive() || typeof queryFn !== 'function') return
  const { signal } = new AbortController()
  let settle: () => void
  try {
    const data = await queryFn({ client: queryClient, queryKey, meta, signal })
    settle = () => {
      query.setData(data)
      refreshOf(query).landed()
    }
  } catch (error) {
    settle = () => {
      query.setState({ error })
      refreshOf(query).missed(error)
    }
  }
  // Meanwhile the operator may have pressed the button, changed the data or signed out.
  if (query.state === state) settle()
}

onServerBack(() => {
  for (const query of queryClient.getQueryCache().getAll()) refreshes.get(query)?.hurry()
})

onSignOut(() => {
  // Removed queries would leave their data on the pages that still show them.
  for (const query of queryClient.getQueryCache().getAll()) query.reset()
})

type AnyQuery = HeldQuery<unknown, unknown>

interface Query<Data, Key extends QueryKey> {
  queryKey: Key
  queryFn?: QueryFunction<Data, Key>
}

/**
 * Keeps a query's data until the sign-out. Its request continues after the last page that shows it
 * has closed, because an action may wait for the answer.
 */
export function keepQuery<Options extends { queryKey: QueryKey }>(options: Options) {
  new QueryObserver(queryClient, { ...options, enabled: false }).subscribe(() => {})
  return options
}

/** Reads again, replacing a running request that may have begun before a change. Never fails. */
export async function refetchQuery<Data, Key extends QueryKey>(query: Query<Data, Key>) {
  const { queryKey } = query
  void queryClient.cancelQueries({ queryKey, exact: true }, { silent: true, revert: false })
  // If the computer's clock was set back, the old data would count as fresh.
  queryClient.getQueryCache().find({ queryKey, exact: true })?.invalidate()
  await queryClient.fetchQuery({ ...query, staleTime: 0 }).catch(() => {})
}

/** The state of a read. Loaded data stays `ready` while it is read again, and when that fails. */
export function readStateOf(
  state: Pick<QueryState, 'data' | 'error' | 'fetchStatus'> | undefined,
  isWanted = state?.fetchStatus === 'fetching',
): ReadState {
  if (state?.data !== undefined) return { status: 'ready', error: null }
  if (state?.error) return { status: 'error', ...failureOf(state.error) }
  return { status: isWanted ? 'loading' : 'idle', error: null }
}

/** Makes a query a source for `derive`. While it has subscribers, old data is read again. */
export function createQuerySource<Data, Key extends QueryKey>(query: Query<Data, Key>) {
  const observer = new QueryObserver(queryClient, query)
  return {
    getState: () => queryClient.getQueryState<Data>(observer.options.queryKey),
    subscribe: (listener: () => void) => observer.subscribe(listener),
    /** Switches to another range, account or id. */
    turnTo: (next: Query<Data, Key>) => observer.setOptions(next),
  }
}
