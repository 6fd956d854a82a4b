import { enterAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter } from '../../core/adapters/use-adapter.ts'
import { createRealHomeMetricsAdapter } from '../home-metrics-adapter.ts'

// Home's other areas hand in here what they know: running work, suggestions and flows.
const createHomeMetrics = () => createRealHomeMetricsAdapter({})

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
