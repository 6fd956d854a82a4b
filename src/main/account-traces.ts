import { existsSync, rmSync, writeFileSync } from 'node:fs'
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
  /**
   * A file that exists for as long as such copies may exist, so that the next start finds them
   * after a crash.
   */
  marker: string
  delayMs?: number
}

/** Deletes the copies of the server's data on the disk once the session is over. */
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
    /** Called when the window has closed, which also ends a session that lives only in memory. */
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
    // On a full disk, the window can hardly keep any copies either.
  }
}
