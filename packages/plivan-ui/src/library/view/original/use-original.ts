import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { skipToken, useQuery } from '@tanstack/react-query'
import { api } from '../../../core/api/api.ts'
import { isUnknown } from '../../../core/errors/api-error.ts'
import { queryClient } from '../../../core/reads/query-client.ts'

/** The video from which a text version was made. "gone": it was deleted. */
export type Original =
  | { state: 'loading' | 'gone' | 'failed' }
  | { state: 'ready'; row: LibraryItem }

/** Takes the original from the rows at hand, or else reads it. */
export function useOriginal(from: string | null, items: readonly LibraryItem[]): Original {
  const held = items.find(({ id }) => id === from)
  const { data, error } = useQuery(
    {
      queryKey: ['library-original', from],
      queryFn: from === null || held ? skipToken : ({ signal }) => api.library.asset(from, signal),
    },
    queryClient,
  )
  const row = held ?? data
  if (row) return { state: 'ready', row }
  if (from === null || isUnknown(error)) return { state: 'gone' }
  return { state: error ? 'failed' : 'loading' }
}
