import { useSyncExternalStore } from 'react'
import { z } from 'zod'
import { createSignal } from '../../core/signal.ts'
import { DAY } from '../../lib/times.ts'

const ClosedSchema = z.object({ level: z.number(), closedAt: z.number() })

/** When the operator dismissed the prompts, and how low the credits were then */
export type CreditsLowClosed = z.infer<typeof ClosedSchema>

const CREDITS_LOW_CLOSED_MS = 3 * DAY

const creditsLowKey = (account: string) => `marketing-plivan:credits-low:${account}`
const changes = createSignal()

/**
 * Returns the stored text instead of an object, so that the snapshot stays identical until
 * something changes.
 */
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
    // If nothing can be stored, the prompts stay open.
  }
  changes.emit()
}

/** Also calls the listener when the prompts are dismissed in another window. */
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

/**
 * Whether the prompts stay dismissed. They return after a while, or when the credits are even
 * lower.
 */
export const creditsLowHeld = (closed: CreditsLowClosed | null, level: number, now: number) =>
  closed !== null && level <= closed.level && now - closed.closedAt < CREDITS_LOW_CLOSED_MS
