import type { CreditLedgerFilter } from '@plivan/contract/records/credits.ts'
import { useMemo } from 'react'
import { enterAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { subscribeCreditsChanges } from '../../core/transport/server-news.ts'
import { enterUiFacts } from '../../frame/ui/facts.ts'
import { createCreditsAdapter } from '../credits/credits-adapter.ts'
import type { CostKind } from './credit-costs.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    credits: ReturnType<typeof createCreditsAdapter>
  }
}
enterAdapter('credits', createCreditsAdapter)

/** Importing this makes sure that the adapter is entered. */
export const creditsAdapter = { get: () => getAdapters().credits }

/** Null while the balance is unknown. */
export const knownBalance = () => creditsAdapter.get().getSnapshot().balance

const readAnew = () => void creditsAdapter.get().refreshAnew()
subscribeCreditsChanges(readAnew)
// The event stream does not repeat changes from before it began or while it was interrupted.
usePlivan.subscribe(({ boardLoaded, resyncs }, before) => {
  if ((boardLoaded && !before.boardLoaded) || resyncs > before.resyncs) readAnew()
})
enterUiFacts({ creditsBalance: knownBalance })

/** The organisation's credits, and what can be asked of them. */
export function useCredits() {
  const adapter = useAdapter('credits')
  const snapshot = useAdapterSnapshot(adapter)
  return useMemo(
    () => ({
      ...snapshot,
      ...adapter,
      adapter,
      rows: (filter: CreditLedgerFilter) => snapshot.ledgers[filter],
      lineFor: (kind: CostKind, n?: number, what?: string) =>
        adapter.line(adapter.cost(kind, n), what),
    }),
    [adapter, snapshot],
  )
}

export type CreditsView = ReturnType<typeof useCredits>
