import { focusManager, QueryClient } from '@tanstack/react-query'
import { MINUTE } from '../../lib/times.ts'
import { onSignOut } from '../sign-out.ts'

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
 * Outside of components `queryClient.fetchQuery` reads, and `invalidateQueries` reads again what a
 * change has made old. A sign-out empties it.
 */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      staleTime: MINUTE,
      // The page says what failed and offers to try again.
      retry: false,
      // The server may be on this machine, where no network is needed.
      networkMode: 'always',
    },
  },
})

// A desktop window stays visible behind others, so that its focus tells more than its visibility.
focusManager.setEventListener((onFocus) => {
  const focus = () => onFocus()
  globalThis.addEventListener?.('focus', focus)
  return () => globalThis.removeEventListener?.('focus', focus)
})

onSignOut(() => queryClient.clear())
