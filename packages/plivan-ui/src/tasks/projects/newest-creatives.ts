import { LIBRARY_PAGE_MAX } from '@plivan/contract/records/library-query.ts'
import { queryOptions, useQuery } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { useLibraryLiveRefresh } from '../../library/entry/live-refresh.ts'

const newest = queryOptions({
  queryKey: ['newest-creatives'],
  queryFn: ({ signal }) => api.library.list({ rejected: true, first: LIBRARY_PAGE_MAX }, signal),
  // Library changes are only tracked while a project is shown, so the cached list may be outdated.
  refetchOnMount: 'always',
})

/** The newest creatives, whose pictures illustrate projects and their chats. */
export function useNewestCreatives() {
  const { data, refetch } = useQuery(newest, queryClient)
  useLibraryLiveRefresh(() => void refetch())
  return data?.items ?? []
}
