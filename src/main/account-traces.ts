import { existsSync, rmSync, writeFileSync } from 'node:fs'
import type { PlivanSessionState } from '@plivan/contract/bridge.ts'

/** Pictures requested before a sign-out may still arrive for this long. */
const LAST_ARRIVALS_MS = 2000

interface AccountTracesDeps {
  flow: {
    status: () => PlivanSessionState
    onChange: (listener: (state: PlivanSessionState) => void) => unknown
  }
  /** Clears the texts and pictures that the window has cached on the disk. */
  clearCache: () => Promise<void>
  /**
   * A file that exists while there may be cached data, so that the next start clears it after a
   * crash.
   */
  marker: string
  delayMs?: number
}

/** Deletes the server's data from the disk cache when the session ends. */
export function clearAccountTraces({
  flow,
  clearCache,
  marker,
  delayMs = LAST_ARRIVALS_MS,
}: AccountTracesDeps) {
  let timer: NodeJS.Timeout | undefined

  async function clear() {
    await clearCache()
    if (!flow.status().signedIn) rmSync(marker, { force: true })
  }

  function follow({ signedIn }: Pick<PlivanSessionState, 'signedIn'>) {
    if (signedIn) mark(marker)
    if (signedIn || !existsSync(marker)) return
    clearTimeout(timer)
    timer = setTimeout(() => void clear(), delayMs)
  }
  follow(flow.status())
  flow.onChange(follow)

  return {
    /** Called when the window has closed, which also ends a session that is kept only in memory. */
    async end() {
      clearTimeout(timer)
      const { signedIn, persistent } = flow.status()
      if (signedIn && persistent) return
      if (!existsSync(marker)) return
      await clearCache()
      rmSync(marker, { force: true })
    },
  }
}

function mark(marker: string) {
  try {
    writeFileSync(marker, '')
  } catch {
    // On a full disk, the window can hardly cache anything either.
  }
}
