import { useQuery } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { queryClient } from '../../core/reads/query-client.ts'

const NONE: readonly string[] = []

/** The countries in which the brand sells. None when they cannot be read. */
export function useBrandMarkets() {
  const { data } = useQuery(
    { queryKey: ['brand'], queryFn: ({ signal }) => api.brand(signal) },
    queryClient,
  )
  return data?.markets ?? NONE
}
