import { useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { useHomeMetrics } from '../../data/entry/home-metrics.ts'

/** Home's figures and alarms, with what can be done with them. */
export function useHomeNumbers() {
  const adapter = useHomeMetrics()
  return { ...useAdapterSnapshot(adapter), adapter }
}

export type HomeMetrics = ReturnType<typeof useHomeNumbers>
export type HomeAnalytics = HomeMetrics['analytics']
