import { mockNow } from '../../data/entry/page-clock.ts'
import {
  countKey,
  eventsKey,
  listedEvents,
  searchWords,
  TRIGGER_PEOPLE_DAYS as days,
  type Trigger,
} from '../../flows/records/panel.ts'
import { buildMockPanelEvents } from './mock-panel.ts'
import { useRetargetingStore } from './retargeting-store.ts'

const READY = { status: 'ready', error: null } as const

/** Lists the events of the shop's analytics that match a search. */
export function loadPanelEvents(projectId: string, search = '') {
  const words = searchWords(search)
  const events = listedEvents(buildMockPanelEvents(mockNow())).filter(({ name }) =>
    name.toLowerCase().includes(words),
  )
  const found = { ...READY, events, total: events.length, hasMore: false, days, loadingMore: false }
  useRetargetingStore.setState(({ panel }) => ({
    panel: { ...panel, events: { ...panel.events, [eventsKey(projectId, search)]: found } },
  }))
}

/** Counts the people who triggered an event. */
export function loadPanelPeopleCount(trigger: Trigger) {
  const now = mockNow()
  const found = buildMockPanelEvents(now).find(({ name }) => name === trigger.event)
  const counted = { ...READY, count: found?.people ?? 0, days, computedAt: now.toISOString() }
  useRetargetingStore.setState(({ panel }) => ({
    panel: { ...panel, counts: { ...panel.counts, [countKey(trigger)]: counted } },
  }))
}
