import { enterAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter } from '../../core/adapters/use-adapter.ts'
import { runningWork } from '../../home/entry/running-work.ts'
import {
  loadSuggestions,
  suggestionSources,
  suggestionsToActOn,
} from '../../suggestions/entry/open-suggestions.ts'
import { createRealHomeMetricsAdapter } from '../home-metrics-adapter.ts'

const createHomeMetrics = () =>
  createRealHomeMetricsAdapter({
    running: runningWork,
    suggestions: suggestionsToActOn,
    load: loadSuggestions,
    sources: suggestionSources,
  })

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    homeMetrics: ReturnType<typeof createHomeMetrics>
  }
}
enterAdapter('homeMetrics', createHomeMetrics)

/** Home's figures and alarms. Importing this makes sure that the adapter is entered. */
export const useHomeMetrics = () => useAdapter('homeMetrics')

/** The same for actions. */
export const homeMetrics = () => getAdapters().homeMetrics
