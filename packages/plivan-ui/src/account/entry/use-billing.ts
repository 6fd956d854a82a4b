import type { Billing } from '@plivan/contract/records/billing.ts'
import { queryOptions, useQuery } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'

const billing = queryOptions({
  queryKey: ['billing'],
  queryFn: () => api.billing(),
  // The operator changes plans and cards in the browser, so cached data may be out of date.
  staleTime: 0,
})

const readAgain = () => void queryClient.invalidateQueries(billing)
useUiStore.subscribe(({ billingChanged }, before) => {
  if (billingChanged > before.billingChanged) readAgain()
})
usePlivan.subscribe(({ resyncs }, before) => {
  if (resyncs > before.resyncs) readAgain()
})

/** The account's plan, card and seats, and the plans that it can choose. */
export const useBilling = (wanted = true) => useQuery({ ...billing, enabled: wanted }, queryClient)

/** Refetches the billing data for a decision that needs the current state. Null if that fails. */
export const readBilling = () => queryClient.fetchQuery(billing).catch(() => null)

/** Null while the billing is unknown, and for members who may not see it. */
export const visibleBilling = ({ data }: { data: Billing | undefined }) =>
  data?.visible ? data : null
