import type { PlivanBridge } from '@plivan/contract/bridge.ts'

declare global {
  interface Window {
    /** Published by the desktop application before the page's own scripts run. */
    readonly plivan?: PlivanBridge
  }
}

/** The names of features to switch on for this run. Known before the first render. */
export const { openFeatures = [] } = globalThis.window?.plivan?.app ?? {}
