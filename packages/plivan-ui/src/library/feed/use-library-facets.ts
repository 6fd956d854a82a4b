import type { LibraryFacets } from '@plivan/contract/records/library-query.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { type LibraryFeedFilter, libraryFacetsQuery, libraryFeedKey } from './feed-filter.ts'

interface FacetsState {
  /** The last counts of each filter, by its key. */
  counts: ReadonlyMap<string, LibraryFacets>
  /** An older server does not count. */
  unsupported: boolean
}

const NO_FACETS: FacetsState = { counts: new Map(), unsupported: false }
const useFacetsStore = create<FacetsState>(() => NO_FACETS)

const resetLibraryFacets = () => useFacetsStore.setState(NO_FACETS)
onSignOut(resetLibraryFacets)

/** How much each choice of the filters would show, or null. A new `revision` counts again. */
export function useLibraryFacets(filter: LibraryFeedFilter, revision = 0) {
  const key = libraryFeedKey(filter)
  const counts = useFacetsStore((state) => state.counts.get(key) ?? null)

  useEffect(() => {
    if (useFacetsStore.getState().unsupported) return
    const reading = new AbortController()
    void readFacets(key, filter, reading.signal)
    return () => reading.abort()
    // The key says all that the filter does.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [key, revision])

  return counts
}

async function readFacets(key: string, filter: LibraryFeedFilter, signal: AbortSignal) {
  try {
    const facets = await api.library.facets(libraryFacetsQuery(filter, new Date()), signal)
    if (signal.aborted) return
    useFacetsStore.setState(({ counts }) => ({ counts: new Map([...counts, [key, facets]]) }))
  } catch (error) {
    // The menus work without counts.
    const isMissing = isPlivanApiError(error) && error.status === 404
    if (isMissing && !signal.aborted) useFacetsStore.setState({ unsupported: true })
  }
}
