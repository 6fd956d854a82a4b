import type { MetaOverview } from '@plivan/contract/records/insights.ts'
import { useCallback } from 'react'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { useConnections } from '../../settings/entry/connections.ts'
import { DATA_COPY } from '../data-copy.ts'
import {
  adAccountChoice,
  adAccountsKnown,
  loadAdAccounts,
  useAdAccounts,
} from '../reads/ad-accounts.ts'
import { useTurnedOn } from '../reads/use-turned-on.ts'
import { useRemote } from './use-remote.ts'

/** Stands for a server that does not offer the overview. */
const UNSUPPORTED: MetaOverview = { state: 'unsupported' }

/** The shop's sales at Meta, in the ad account that was chosen on the Data page. */
export function useMetaOverview() {
  const choice = useAdAccounts((state) => state.choice)
  const read = useCallback(
    async (signal: AbortSignal) => {
      if (!adAccountsKnown()) await loadAdAccounts()
      signal.throwIfAborted()
      return api.meta.overview(adAccountChoice(), signal).catch((error: unknown) => {
        if (isPlivanApiError(error) && error.status === 404) return UNSUPPORTED
        throw error
      })
    },
    // Another account has other sales.
    // oxlint-disable-next-line react/exhaustive-deps
    [choice],
  )
  const { remote, reload } = useRemote(read, DATA_COPY.home.overviewFailed)
  const connections = useConnections()
  useTurnedOn(connections ? connections.meta.status === 'connected' : undefined, reload)
  return { remote, reload }
}
