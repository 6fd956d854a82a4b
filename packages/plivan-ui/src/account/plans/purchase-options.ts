import { queryOptions } from '@tanstack/react-query'
import { creditsAdapter } from '../entry/credits.ts'

/** What credits cost on top of a plan. Null where none are sold. */
export const purchaseOptions = queryOptions({
  queryKey: ['credit-purchase-options'],
  queryFn: () => creditsAdapter.get().purchaseOptions(),
  staleTime: 0,
})
