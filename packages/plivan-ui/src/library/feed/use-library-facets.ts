import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { api } from '../../core/api/api.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { type LibraryFeedFilter, libraryFacetsQuery, libraryFeedKey } from './feed-filter.ts'

/** How much each choice of the filters would show, or null. A new `revision` counts again. */
export function useLibraryFacets(filter: LibraryFeedFilter, revision = 0) {
  const { data = null, refetch } = useQuery(
    {
      queryKey: ['library-facets', libraryFeedKey(filter)],
      queryFn: ({ signal }) => api.library.facets(libraryFacetsQuery(filter, new Date()), signal),
      staleTime: 0,
    },
    queryClient,
  )
  useEffect(() => {
    if (revision > 0) void refetch()
  }, [revision, refetch])
  // The menus work without counts.
  return data
}
