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
 * Caches data from the server by key, such as a range of days, an account or an id. Components read
 * it with `useQuery(options, queryClient)`, adapters through `createQuerySource`. Call
 * `refetchQuery` after a change. A sign-out clears the data.
 */
export const queryClient = new QueryClient({
  queryCache: new QueryCache({
    onSuccess: (_data, query) => refreshes.get(query)?.landed(),
    onError: (error, query) => refreshOf(query).missed(error),
  }),
  defaultOptions: {
    queries: {
      staleTime: MINUTE,
      // The page shows a failure immediately, and `refreshes` retries the read.
      retry: false,
      // The server may be on this machine, where no network is needed.
      networkMode: 'always',
    },
  },
})

// A desktop window stays visible behind others, so refetching depends on its focus, not on its
// visibility.
focusManager.setEventListener((onFocus) => onReturn(() => onFocus()))
// From now on, stale data is read again when the operator comes back to the window.
queryClient.mount()

/** The retries of failed queries. */
const refreshes = new WeakMap<object, Refresh>()

function refreshOf(query: AnyQuery) {
  const refresh = refreshes.get(query) ?? createRefresh(() => readQuietly(query))
  refreshes.set(query, refresh)
  return refresh
}

/**
 * Retries a failed read that a page shows. Bypasses the query, whose own refetch would replace the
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
  // The state differs if the operator has retried, changed the data or signed out since.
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

/**
 * Refetches a query. Replaces a running request, which may have begun before a change. Never
 * throws.
 */
export async function refetchQuery<Data, Key extends QueryKey>(query: Query<Data, Key>) {
  const { queryKey } = query
  void queryClient.cancelQueries({ queryKey, exact: true }, { silent: true, revert: false })
  // If the computer's clock was set back, the old data would count as fresh.
  queryClient.getQueryCache().find({ queryKey, exact: true })?.invalidate()
  await queryClient.fetchQuery({ ...query, staleTime: 0 }).catch(() => {})
}

/** Converts a query's state. Loaded data stays `ready` during a refetch, even if it fails. */
export function readStateOf(
  state: Pick<QueryState, 'data' | 'error' | 'fetchStatus'> | undefined,
  isWanted = state?.fetchStatus === 'fetching',
): ReadState {
  if (state?.data !== undefined) return { status: 'ready', error: null }
  if (state?.error) return { status: 'error', ...failureOf(state.error) }
  return { status: isWanted ? 'loading' : 'idle', error: null }
}

/** Makes a query a source for `derive`. While it has subscribers, stale data is read again. */
export function createQuerySource<Data, Key extends QueryKey>(query: Query<Data, Key>) {
  const observer = new QueryObserver(queryClient, query)
  return {
    getState: () => queryClient.getQueryState<Data>(observer.options.queryKey),
    subscribe: (listener: () => void) => observer.subscribe(listener),
    /** Switches to another range, account or id. */
    turnTo: (next: Query<Data, Key>) => observer.setOptions(next),
  }
}
