import { queryOptions } from '@tanstack/react-query'
import { api } from '../api/api.ts'
import { keepQuery } from './query-client.ts'

/** The account's brand profile. Parts of it are edited on the website. */
export const brandProfile = keepQuery(
  queryOptions({ queryKey: ['brand'], queryFn: ({ signal }) => api.brand(signal) }),
)
