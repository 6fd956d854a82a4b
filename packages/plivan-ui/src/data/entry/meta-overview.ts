import type { MetaOverview } from '@plivan/contract/records/insights.ts'
import { queryOptions } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { DATA_COPY } from '../data-copy.ts'
import { loadAdAccounts, useAdAccounts } from '../reads/ad-accounts.ts'
import { useRemote } from './use-remote.ts'

/** The answer for a server that does not offer the overview. */
const UNSUPPORTED: MetaOverview = { state: 'unsupported' }

const overviewOf = (choice: string | null) =>
  queryOptions({
    queryKey: ['meta-overview', choice],
    async queryFn({ signal }) {
      // Loading the accounts may change the choice, and each choice has its own query.
      await loadAdAccounts()
      signal.throwIfAborted()
      return api.meta.overview(choice, signal).catch((error: unknown) => {
        if (isNotFound(error)) return UNSUPPORTED
        throw error
      })
    },
  })

/** The shop's sales through Meta, for the ad account that was chosen on the Data page. */
export function useMetaOverview() {
  const choice = useAdAccounts((state) => state.choice)
  return useRemote(overviewOf(choice), DATA_COPY.home.overviewFailed)
}
