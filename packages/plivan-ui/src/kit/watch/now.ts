import { useSyncExternalStore } from 'react'
import { serverTime } from '../../core/transport/server-clock.ts'
import { formatAge } from '../../lib/format-time.ts'
import { MINUTE } from '../../lib/times.ts'

const clocks = new Map<number, ReturnType<typeof createClock>>()

/** All callers with the same period share one timer, which runs only while it is needed. */
function clockOf(periodMs: number) {
  const clock = clocks.get(periodMs) ?? createClock(periodMs)
  clocks.set(periodMs, clock)
  return clock
}

function createClock(periodMs: number) {
  const listeners = new Set<() => void>()
  let timer: ReturnType<typeof setInterval> | undefined
  let now = 0

  function tick() {
    now = Date.now()
    for (const listener of listeners) listener()
  }

  const subscribe = (listener: () => void) => {
    if (listeners.size === 0) {
      now = Date.now()
      timer = setInterval(tick, periodMs)
    }
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
      if (listeners.size === 0) clearInterval(timer)
    }
  }

  const read = () => {
    // The clock stops while nothing is subscribed, so an outdated time is refreshed here. It is not
    // refreshed on every read, because React reads the value twice and must get the same one.
    if (listeners.size === 0 && Date.now() - now >= periodMs) now = Date.now()
    return now
  }

  return { subscribe, read }
}

/** Returns the same function for the same period, so that a render does not subscribe again. */
export const subscribeWith = (intervalMs: number) => clockOf(intervalMs).subscribe

const DEFAULT_PERIOD_MS = MINUTE / 2

/** The current time in epoch milliseconds, updated at each tick. */
export const useNow = (intervalMs = DEFAULT_PERIOD_MS) =>
  useSyncExternalStore(subscribeWith(intervalMs), clockOf(intervalMs).read)

/** Like `useNow`, but by the server's clock, for the age of records that the server has dated. */
export const useServerNow = (intervalMs?: number) => serverTime(useNow(intervalMs))

/** The age of a record on the server, such as "5m". Renders again only when the text changes. */
export const useAge = (time: string) =>
  useSyncExternalStore(subscribeWith(DEFAULT_PERIOD_MS), () =>
    formatAge(time, serverTime(clockOf(DEFAULT_PERIOD_MS).read())),
  )
