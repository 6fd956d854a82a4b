import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { UNREAD } from '../../core/reads/store-read.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import {
  type CountRead,
  countKey,
  type EventsRead,
  eventsKey,
  listedEvents,
  PANEL_EVENTS_PAGE,
  type PanelState,
  searchWords,
  TRIGGER_PEOPLE_DAYS,
  type Trigger,
} from '../records/panel.ts'

const EMPTY: PanelState = { projects: { ...UNREAD, projects: [] }, events: {}, counts: {} }

/** What was read of the shop's own analytics. */
export const usePanelStore = create<PanelState>(() => EMPTY)

/** The newest read of each key. Only its answer counts. */
const running = new Map<string, Promise<void>>()
/** How many events the server has given for a list, with those that are not shown. */
const given = new Map<string, number>()

onSignOut(() => {
  running.clear()
  given.clear()
  usePanelStore.setState(EMPTY)
})

interface PanelRead<Answer> {
  key: string
  force: boolean
  ask: () => Promise<Answer>
  land: (answer: Answer) => void
  fail: (error: string) => void
}

/** Joins the running read of the key, or starts one. Never fails. */
async function read<Answer>({ key, force, ask, land, fail }: PanelRead<Answer>) {
  const held = running.get(key)
  if (held && !force) return held
  const reading = untilSignOut(ask()).then(
    (answer) => {
      if (running.get(key) === reading) land(answer)
    },
    (error: unknown) => {
      if (running.get(key) === reading) fail(errorMessage(error))
    },
  )
  running.set(key, reading)
  await reading
  if (running.get(key) === reading) running.delete(key)
}

export async function loadPanelProjects(force = false) {
  const set = (change: Partial<PanelState['projects']>) =>
    usePanelStore.setState(({ projects }) => ({ projects: { ...projects, ...change } }))
  if (usePanelStore.getState().projects.status === 'ready' && !force) return
  set({ status: 'loading', error: null })
  await read({
    key: 'projects',
    force,
    ask: api.panel.projects,
    land: ({ projects }) => set({ status: 'ready', projects }),
    fail: (error) => set({ status: 'error', error }),
  })
}

const NO_EVENTS: EventsRead = {
  ...UNREAD,
  events: [],
  total: 0,
  hasMore: false,
  days: TRIGGER_PEOPLE_DAYS,
  loadingMore: false,
}

interface EventsOptions {
  /** Reads the next page. */
  more?: boolean
  force?: boolean
}

/** Reads the events that a search finds, page by page. */
export async function loadPanelEvents(
  projectId: string,
  search = '',
  { more = false, force = false }: EventsOptions = {},
) {
  const key = eventsKey(projectId, search)
  const held = () => usePanelStore.getState().events[key] ?? NO_EVENTS
  const set = (change: Partial<EventsRead>) =>
    usePanelStore.setState(({ events }) => ({
      events: { ...events, [key]: { ...held(), ...change } },
    }))

  const isReady = held().status === 'ready'
  const isNext = more && isReady
  if (isNext ? !held().hasMore : isReady && !force) return
  const offset = isNext ? (given.get(key) ?? held().events.length) : 0
  set(isNext ? { loadingMore: true, error: null } : { status: 'loading', error: null })
  await read({
    key,
    force,
    ask: () =>
      api.panel.events({
        projectId,
        search: searchWords(search),
        limit: PANEL_EVENTS_PAGE,
        ...(offset > 0 && { offset }),
      }),
    land({ events, total, days }) {
      const before = isNext ? held().events : []
      const names = new Set(before.map(({ name }) => name))
      const fresh = listedEvents(events).filter(({ name }) => !names.has(name))
      const count = offset + events.length
      given.set(key, count)
      set({
        status: 'ready',
        events: [...before, ...fresh],
        total,
        days,
        // An empty page is the last one, whatever was counted.
        hasMore: events.length > 0 && count < total,
        loadingMore: false,
      })
    },
    fail: (error) => set({ error, loadingMore: false, ...(!isNext && { status: 'error' }) }),
  })
}

/** Counts the people who did an event lately. */
export async function loadPanelPeopleCount({ projectId, event }: Trigger, force = false) {
  const days = TRIGGER_PEOPLE_DAYS
  const key = countKey({ projectId, event }, days)
  const counted = usePanelStore.getState().counts[key]
  const set = (change: Partial<CountRead>) =>
    usePanelStore.setState(({ counts }) => ({
      counts: { ...counts, [key]: { ...UNREAD, count: null, days, ...counts[key], ...change } },
    }))
  if (counted?.status === 'ready' && !force) return
  set({ status: 'loading', error: null })
  await read({
    key,
    force,
    ask: () => api.panel.peopleCount({ projectId, event, days }),
    land: (answer) => set({ status: 'ready', ...answer }),
    fail: (error) => set({ status: 'error', error, count: null, computedAt: null }),
  })
}
