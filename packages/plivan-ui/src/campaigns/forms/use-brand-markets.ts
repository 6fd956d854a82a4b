import { useQuery } from '@tanstack/react-query'
import { brandProfile } from '../../core/reads/brand-profile.ts'
import { queryClient } from '../../core/reads/query-client.ts'

const NONE: readonly string[] = []

/** Returns the countries in which the brand sells, or none if they cannot be read. */
export function useBrandMarkets() {
  const { data } = useQuery(brandProfile, queryClient)
  return data?.markets ?? NONE
}
