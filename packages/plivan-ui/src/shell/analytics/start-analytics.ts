import type { AnalyticsConfig } from '../../core/analytics-config.ts'
import { startMetaPixel } from '../../core/analytics/meta-pixel.ts'
import { runWhenIdle } from './run-when-idle.ts'

const EVENTS_WAIT_MS = 3000
const RECORDING_WAIT_MS = 5000

/** Starts one service. Returns a function that stops it. */
type Begin = (config: AnalyticsConfig) => () => void

/**
 * Once the page is idle, starts the services for which the build has keys. Their errors never
 * affect the application.
 */
export function startAnalytics(config: AnalyticsConfig) {
  startMetaPixel()
  const stops = [
    config.panel.enabled &&
      startLater(
        async () => (await import('./product-events.ts')).sendProductEvents,
        EVENTS_WAIT_MS,
      ),
    config.replay.enabled &&
      startLater(async () => (await import('./recording.ts')).startReplay, RECORDING_WAIT_MS),
  ]

  function startLater(load: () => Promise<Begin>, wait: number) {
    let stopped = false
    let end: (() => void) | undefined
    const cancel = runWhenIdle(() => {
      load()
        .then((begin) => {
          if (!stopped) end = begin(config)
        })
        .catch((error: unknown) => console.info('[plivan] no analytics', error))
    }, wait)
    return () => {
      stopped = true
      cancel()
      end?.()
    }
  }

  return () => {
    for (const stop of stops) if (stop) stop()
  }
}
