import type { PanelEvent, PanelPeopleCount, PanelProject } from '@plivan/contract/records/panel.ts'
import type { ReadState } from '../../core/reads/store-read.ts'
import type { PageFlow } from './page-flow.ts'

/** People who did an event are counted over this number of days. */
export const TRIGGER_PEOPLE_DAYS = 30
export const PANEL_EVENTS_PAGE = 25

/** The data loaded from the shop's own analytics. */
export interface PanelState {
  projects: ReadState & { projects: readonly PanelProject[] }
  /** Keyed by project and search. */
  events: Readonly<Record<string, EventsRead>>
  /** Keyed by project, event and days. */
  counts: Readonly<Record<string, CountRead>>
}

export interface EventsRead extends ReadState {
  events: readonly PanelEvent[]
  total: number
  hasMore: boolean
  days: number
  loadingMore: boolean
}

export interface CountRead extends ReadState, PanelPeopleCount {}

export interface Trigger {
  projectId: string
  event: string
}

const keyOf = (...parts: (string | number)[]) => JSON.stringify(parts)

export const searchWords = (search: string) => search.trim().replace(/\s+/g, ' ').toLowerCase()
export const eventsKey = (projectId: string, search: string) =>
  keyOf(projectId, searchWords(search))
export const countKey = ({ projectId, event }: Trigger, days = TRIGGER_PEOPLE_DAYS) =>
  keyOf(projectId, event, days)

/** The events to offer, the most frequent first. */
export const listedEvents = (events: readonly (PanelEvent | null)[]) =>
  events
    .flatMap((event) => (event && !event.hidden ? event : []))
    .toSorted((a, b) => (b.volume ?? 0) - (a.volume ?? 0))

/** How many people did the event that starts a flow; undefined until they are counted. */
export function triggerPeople(panel: PanelState | undefined, { triggerDef }: PageFlow) {
  const people = triggerDef && panel?.counts[countKey(triggerDef)]
  return people?.status === 'ready' ? people : undefined
}

/** "Checkout started" for "checkout_started", unless the event has a description. */
export function eventTitle({ name, description }: Pick<PanelEvent, 'name' | 'description'>) {
  const words = description?.trim() || name.replaceAll(/[_-]+/g, ' ').trim() || name
  return words.charAt(0).toUpperCase() + words.slice(1)
}
