import { queryOptions } from '@tanstack/react-query'
import { api } from '../api/api.ts'

/** The members of the company. */
export const team = queryOptions({
  queryKey: ['team'],
  queryFn: ({ signal }) => api.team(signal),
})
