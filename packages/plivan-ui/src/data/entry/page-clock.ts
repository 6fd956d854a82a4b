import { useEffect, useSyncExternalStore } from 'react'
import { create } from 'zustand'
import { subscribeWith } from '../../kit/watch/now.ts'
import { MINUTE } from '../../lib/times.ts'

/** The current time for Data, Home and the calendar, also with sample data. */
export const useMockClock = create<{ now: Date }>(() => ({ now: new Date() }))

const tickMockClock = () => useMockClock.setState({ now: new Date() })

/** Updates the clock when a page opens and with every new hour. */
export function useTickingClock() {
  const hour = useSyncExternalStore(subscribeWith(MINUTE / 2), hourNow)
  useEffect(tickMockClock, [hour])
}

const hourNow = () => new Date().setMinutes(0, 0, 0)

export const mockNow = () => useMockClock.getState().now
