import { derive } from '../../core/adapters/derive.ts'
import type { FeatureAdapter } from '../../core/adapters/feature-adapter.ts'
import { useMockClock } from '../../data/entry/page-clock.ts'
import type { CalendarSeed } from './calendar-item.ts'
import type { CalendarResult, CalendarStore, PostCard, SendCard } from './calendar-store.ts'
import { type YearMonth, monthOf } from './dates.ts'

interface CalendarSnapshot extends CalendarSeed {
  view: 'month' | 'list'
  cursor: YearMonth
  now: Date
  /** The status of the last read. Only set if the campaigns come from Meta. */
  status?: 'loading' | 'ready' | 'error'
  error?: string | null
  /** "META_TOKEN_REJECTED" when Meta no longer accepts the shop's access. */
  errorCode?: string | null | undefined
}

export interface CalendarAdapter extends FeatureAdapter<CalendarSnapshot> {
  addSend: (card: SendCard) => Promise<CalendarResult>
  addPost: (card: PostCard) => Promise<CalendarResult>
  move: (itemId: string) => Promise<CalendarResult>
  remove: (itemId: string) => Promise<CalendarResult>
  sendNow: (itemId: string) => Promise<CalendarResult>
  sendTest: (email?: string) => Promise<CalendarResult>
  setView: (view: CalendarSnapshot['view']) => void
  go: (step: -1 | 0 | 1) => void
}

/** Makes a calendar store available to the pages. */
export function createCalendarAdapter(store: CalendarStore): CalendarAdapter {
  const { getSnapshot, subscribe } = derive([store, useMockClock], (): CalendarSnapshot => {
    const { items, campaigns, tentpoles, bestTimes, view, cursor } = store.getState()
    const { now } = useMockClock.getState()
    return { items, campaigns, tentpoles, bestTimes, view, cursor: cursor ?? monthOf(now), now }
  })

  return {
    getSnapshot,
    subscribe,
    load: () => Promise.resolve(getSnapshot()),
    addSend: async (card: SendCard) => store.addSend(card),
    addPost: async (card: PostCard) => store.addPost(card),
    move: async (itemId: string) => store.move(itemId),
    remove: async (itemId: string) => store.remove(itemId),
    sendNow: async (itemId: string) => store.sendNow(itemId),
    sendTest: async (email?: string) => store.sendTest(email),
    setView: (view) => store.setView(view),
    go: (step) => store.go(step),
  }
}
