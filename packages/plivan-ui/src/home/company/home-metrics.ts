import { registerAdapter } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { createRealHomeMetricsAdapter } from '../../data/entry/home-metrics-adapter.ts'
import { useTickingClock } from '../../data/entry/page-clock.ts'
import { waitingFlows } from '../../flows/entry/home-flows.ts'
import { retargeting, retargetingSource } from '../../flows/entry/retargeting.ts'
import {
  loadSuggestions,
  suggestionSources,
  suggestionsToActOn,
} from '../../suggestions/entry/open-suggestions.ts'
import { runningWork } from './running-work.ts'

/** The flows are neither loaded nor shown until the feature is available. */
const createHomeMetrics = (flowsOpen = FEATURE_LATER.retargeting) =>
  createRealHomeMetricsAdapter({
    running: runningWork,
    suggestions: suggestionsToActOn,
    waitingFlows: () => (flowsOpen ? waitingFlows(retargeting().getSnapshot()) : []),
    load: () => Promise.all([loadSuggestions(), flowsOpen && retargeting().load()]),
    sources: flowsOpen ? [...suggestionSources, retargetingSource] : suggestionSources,
  })

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    homeMetrics: Omit<ReturnType<typeof createHomeMetrics>, 'reset'>
  }
}
registerAdapter('homeMetrics', () => createHomeMetrics())

/** Home's figures and alerts, with the adapter that changes them. */
export function useHomeNumbers() {
  const adapter = useAdapter('homeMetrics')
  useTickingClock()
  return { ...useAdapterSnapshot(adapter), adapter }
}

export type HomeMetrics = ReturnType<typeof useHomeNumbers>
export type HomeAnalytics = HomeMetrics['analytics']
