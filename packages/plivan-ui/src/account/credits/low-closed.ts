import { useSyncExternalStore } from 'react'
import { z } from 'zod'
import { createSignal } from '../../core/signal.ts'
import { DAY } from '../../lib/times.ts'

const ClosedSchema = z.object({ level: z.number(), closedAt: z.number() })

/** When, and how low on credits, the operator put the prompts away. */
export type CreditsLowClosed = z.infer<typeof ClosedSchema>

const CREDITS_LOW_CLOSED_MS = 3 * DAY

const creditsLowKey = (account: string) => `marketing-plivan:credits-low:${account}`
const changes = createSignal()

/** The text itself: it stays the same for as long as nothing changes. */
function read(account: string) {
  try {
    return localStorage.getItem(creditsLowKey(account))
  } catch {
    return null
  }
}

export function writeCreditsLowClosed(account: string, closed: CreditsLowClosed | null) {
  try {
    if (closed) localStorage.setItem(creditsLowKey(account), JSON.stringify(closed))
    else localStorage.removeItem(creditsLowKey(account))
  } catch {
    // Without a storage the prompts come back at once.
  }
  changes.emit()
}

/** Also follows what other windows of the account close. */
function subscribe(listener: () => void) {
  const stop = changes.subscribe(listener)
  addEventListener('storage', listener)
  return () => {
    stop()
    removeEventListener('storage', listener)
  }
}

export function useCreditsLowClosed(account: string) {
  const stored = useSyncExternalStore(subscribe, () => read(account))
  return closedOf(stored)
}

export function closedOf(stored: string | null): CreditsLowClosed | null {
  try {
    return ClosedSchema.nullable()
      .catch(null)
      .parse(JSON.parse(stored ?? 'null'))
  } catch {
    return null
  }
}

/** Put away prompts come back after a while, and when it has become worse. */
export const creditsLowHeld = (closed: CreditsLowClosed | null, level: number, now: number) =>
  closed !== null && level <= closed.level && now - closed.closedAt < CREDITS_LOW_CLOSED_MS
