import { queryOptions } from '@tanstack/react-query'
import { api } from '../api/api.ts'

/** The connected ad account, with its currency and spending limit. */
export const adAccount = queryOptions({
  queryKey: ['meta-account'],
  queryFn: () => api.meta.account(),
})
