import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { skipToken, useQuery } from '@tanstack/react-query'
import { api } from '../../../core/api/api.ts'
import { isNotFound } from '../../../core/errors/api-error.ts'
import { queryClient } from '../../../core/reads/query-client.ts'
import { libraryItemAtVersion } from '../../entry/item-at-version.ts'

/** The video or picture that a text version was made from. `gone` means that it was deleted. */
export type OriginalState =
  | { state: 'loading' | 'gone' | 'failed' }
  | { state: 'ready'; row: LibraryItem }

/**
 * Takes the original from the given rows, or else loads it. `version` is the version that the text
 * was added to.
 */
export function useOriginal(
  from: string | null,
  items: readonly LibraryItem[],
  version?: number | null,
): OriginalState {
  const held = items.find(({ id }) => id === from)
  const { data, error } = useQuery(
    {
      queryKey: ['library-original', from],
      queryFn: from === null || held ? skipToken : ({ signal }) => api.library.asset(from, signal),
    },
    queryClient,
  )
  const row = held ?? data
  if (row) {
    const worded = row.versions.find((made) => made.version === version && !made.current)
    return { state: 'ready', row: worded ? libraryItemAtVersion(row, worded) : row }
  }
  if (from === null || isNotFound(error)) return { state: 'gone' }
  return { state: error ? 'failed' : 'loading' }
}
