import type { PlivanEventType } from '@plivan/contract/events.ts'
import type { CreditLedgerFilter } from '@plivan/contract/records/credits.ts'
import { useMemo } from 'react'
import { registerAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { eventsSince } from '../../core/events/events-since.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { subscribeCreditsChanges } from '../../core/transport/server-news.ts'
import { registerUiFacts } from '../../frame/ui/facts.ts'
import { createCreditsAdapter } from '../credits/credits-adapter.ts'
import type { CostKind } from './credit-costs.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    credits: ReturnType<typeof createCreditsAdapter>
  }
}
registerAdapter('credits', createCreditsAdapter)

/** Importing this registers the adapter. */
export const creditsAdapter = { get: () => getAdapters().credits }

/** Null while the balance is unknown. */
export const knownBalance = () => creditsAdapter.get().getSnapshot().balance

const readAnew = () => void creditsAdapter.get().refreshAnew()
subscribeCreditsChanges(readAnew)
/** Runs reserve credits when they start and return the unused ones. */
const RUN_EVENTS: readonly string[] = [
  'execution.started',
  'execution.waiting_review',
  'execution.completed',
  'execution.failed',
  'execution.cancelled',
] satisfies PlivanEventType[]
usePlivan.subscribe(({ boardLoaded, resyncs, recentEvents, session }, before) => {
  // The event stream does not replay changes from before it connected or while it was interrupted.
  const hasBegun = (boardLoaded && !before.boardLoaded) || resyncs > before.resyncs
  // Some servers send no event when a run or a new plan changes the credits.
  const hasRun = eventsSince(recentEvents, before.recentEvents).some(({ type }) =>
    RUN_EVENTS.includes(type),
  )
  const hasNewPlan = session && before.session && session.plan !== before.session.plan
  if (hasBegun || hasRun || hasNewPlan) readAnew()
})
registerUiFacts({ creditsBalance: knownBalance })

/** The organisation's credits, with the adapter's operations. */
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
