import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import { type QueryKey, useQuery, type UseQueryOptions } from '@tanstack/react-query'
import { useCallback, useMemo } from 'react'
import { errorMessage, isPlivanApiError } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'

export type Remote<Data> =
  | { state: 'loading' }
  | { state: 'ready'; data: Data }
  | { state: 'error'; message: string; code?: ErrorCode }

/** Maps a query to the three states that a page shows. `fallback` replaces a missing error message. */
export function useRemote<Data, Key extends QueryKey>(
  query: UseQueryOptions<Data, Error, Data, Key>,
  fallback: string,
) {
  const { data, error, refetch } = useQuery(query, queryClient)
  const remote = useMemo((): Remote<Data> => {
    if (data !== undefined) return { state: 'ready', data }
    if (!error) return { state: 'loading' }
    const message = errorMessage(error, fallback)
    return { state: 'error', message, ...(isPlivanApiError(error) && { code: error.code }) }
  }, [data, error, fallback])
  const reload = useCallback(() => void refetch(), [refetch])
  return { remote, reload }
}
