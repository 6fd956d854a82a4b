import { queryOptions, useQuery } from '@tanstack/react-query'
import { api } from '../core/api/api.ts'
import { queryClient } from '../core/reads/query-client.ts'
import { SHELL_COPY } from './shell-copy.ts'

const organization = queryOptions({
  queryKey: ['organization'],
  queryFn: ({ signal }) => api.organization(signal),
})

/** The organisation's name, or the product's name if there is none. */
export function useOrganization() {
  const { data, isPending } = useQuery(organization, queryClient)
  return { name: data?.name?.trim() || SHELL_COPY.product, loaded: !isPending }
}
