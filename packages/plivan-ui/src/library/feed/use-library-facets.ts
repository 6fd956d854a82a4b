import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { type LibraryFeedFilter, libraryFacetsQuery, libraryFeedKey } from './feed-filter.ts'

/** False once the server has proved too old to count, so that it is not asked again. */
let counts = true
onSignOut(() => {
  counts = true
})

async function readFacets(filter: LibraryFeedFilter, signal: AbortSignal) {
  if (!counts) return null
  try {
    return await api.library.facets(libraryFacetsQuery(filter, new Date()), signal)
  } catch (error) {
    if (!isNotFound(error)) throw error
    counts = false
    return null
  }
}

/** How many items each filter choice would show, or null. A new `revision` reads the counts again. */
export function useLibraryFacets(filter: LibraryFeedFilter, revision = 0) {
  const { data = null, refetch } = useQuery(
    {
      queryKey: ['library-facets', libraryFeedKey(filter)],
      queryFn: ({ signal }) => readFacets(filter, signal),
      staleTime: 0,
    },
    queryClient,
  )
  useEffect(() => {
    if (revision > 0) void refetch()
  }, [revision, refetch])
  return data
}
