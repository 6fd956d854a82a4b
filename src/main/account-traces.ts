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
  /** A file that is there as long as such copies may be. It outlives a program that is killed. */
  marker: string
  delayMs?: number
}

/** No copy of what the server has sent stays readable on the disk once its session is over. */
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
    /** The window is closed, and with it ends a session that lives in memory only. */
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
    // On a full disk the window keeps hardly anything either.
  }
}
