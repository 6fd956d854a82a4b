import { create } from 'zustand'

/** The time that Data, Home and the calendar take as the present, with sample data too. */
export const useMockClock = create<{ now: Date }>(() => ({ now: new Date() }))

/** Pages move the clock on when they open. */
export const tickMockClock = () => useMockClock.setState({ now: new Date() })

export const mockNow = () => useMockClock.getState().now
