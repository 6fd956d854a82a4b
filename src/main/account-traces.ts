import type { PlivanSessionState } from '@plivan/contract/bridge.ts'

/** Pictures that are on their way at a sign-out still arrive for a moment. */
const LAST_ARRIVALS_MS = 2000

interface AccountTracesDeps {
  flow: {
    status: () => PlivanSessionState
    onChange: (listener: (state: PlivanSessionState) => void) => unknown
  }
  /** Drops the copies of texts and pictures that the window keeps on the disk. */
  clearCache: () => Promise<void>
  delayMs?: number
}

/** Nothing of an account stays readable on the disk once its session is over. */
export function clearAccountTraces({
  flow,
  clearCache,
  delayMs = LAST_ARRIVALS_MS,
}: AccountTracesDeps) {
  /** Whether an account has left something there since the last time. */
  let traces = flow.status().signedIn
  let timer: NodeJS.Timeout | undefined

  async function clear() {
    traces = flow.status().signedIn
    await clearCache()
  }

  flow.onChange(({ signedIn }) => {
    if (signedIn) traces = true
    if (signedIn || !traces) return
    clearTimeout(timer)
    timer = setTimeout(() => void clear(), delayMs)
  })

  return {
    /** The window is closed, and with it ends a session that lives in memory only. */
    async end() {
      clearTimeout(timer)
      const { signedIn, persistent } = flow.status()
      if (traces && !(signedIn && persistent)) await clearCache()
    },
  }
}
