import type { PanelEvents, PanelPeopleCount } from '@plivan/contract/records/panel.ts'
import {
  type InfiniteData,
  infiniteQueryOptions,
  InfiniteQueryObserver,
  queryOptions,
  type QueryState,
} from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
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
import { FLOW_READS, readFlowData, flowReadState } from './flow-reads.ts'

const EVENTS = [FLOW_READS, 'events']
const COUNTS = [FLOW_READS, 'counts']

/** Never expires, because the shop's analytics hardly change while the operator picks an event. */
const KEPT = { staleTime: Infinity, gcTime: Infinity }

const projects = queryOptions({
  queryKey: [FLOW_READS, 'projects'],
  queryFn: () => api.panel.projects(),
  ...KEPT,
})

type EventPages = InfiniteData<PanelEvents, number>

/** The offset of the next page, if there is one. Hidden events count too. */
function nextOffset(pages: readonly PanelEvents[]) {
  const given = pages.reduce((count, { events }) => count + events.length, 0)
  const last = pages.at(-1)
  // An empty page is the last one, even if the total is higher.
  return last && last.events.length > 0 && given < last.total ? given : undefined
}

const eventsOf = (projectId: string, search: string) =>
  infiniteQueryOptions({
    queryKey: [...EVENTS, eventsKey(projectId, search)],
    queryFn: ({ pageParam: offset }) =>
      api.panel.events({
        projectId,
        search: searchWords(search),
        limit: PANEL_EVENTS_PAGE,
        ...(offset > 0 && { offset }),
      }),
    initialPageParam: 0,
    getNextPageParam: (_, pages) => nextOffset(pages),
    ...KEPT,
  })

const countOf = ({ projectId, event }: Trigger) =>
  queryOptions({
    queryKey: [...COUNTS, countKey({ projectId, event })],
    queryFn: () => api.panel.peopleCount({ projectId, event, days: TRIGGER_PEOPLE_DAYS }),
    ...KEPT,
  })

export const loadPanelProjects = (force = false) => readFlowData(projects, force)

interface EventsOptions {
  /** Whether to load the next page. */
  more?: boolean
  force?: boolean
}

/** Reads the events that a search finds, page by page. Never fails. */
export async function loadPanelEvents(
  projectId: string,
  search = '',
  { more = false, force = false }: EventsOptions = {},
) {
  const query = eventsOf(projectId, search)
  if (more && queryClient.getQueryData(query.queryKey)) {
    await new InfiniteQueryObserver(queryClient, query).fetchNextPage()
  } else {
    await queryClient.prefetchInfiniteQuery({ ...query, ...(force && { staleTime: 0 }) })
  }
}

/** Counts the people who recently did an event. */
export const loadPanelPeopleCount = (trigger: Trigger, force = false) =>
  readFlowData(countOf(trigger), force)

/** The data loaded from the shop's own analytics. */
export const panelNow = (): PanelState => ({
  projects: {
    ...flowReadState(projects),
    projects: queryClient.getQueryData(projects.queryKey)?.projects ?? [],
  },
  events: readsUnder(EVENTS, eventsRead),
  counts: readsUnder(COUNTS, countRead),
})

/** All reads whose keys begin with `queryKey`, by the last part of their keys. */
const readsUnder = <Data, Read>(
  queryKey: readonly string[],
  readOf: (state: QueryState<Data>) => Read,
) =>
  Object.fromEntries(
    queryClient.getQueriesData<Data>({ queryKey }).flatMap(([key]) => {
      const state = queryClient.getQueryState<Data>(key)
      return state ? [[String(key.at(-1)), readOf(state)]] : []
    }),
  )

function eventsRead({ data, error, fetchStatus, fetchMeta }: QueryState<EventPages>): EventsRead {
  const { pages = [] } = data ?? {}
  const last = pages.at(-1)
  const isNext = fetchMeta?.fetchMore !== undefined
  const byName = new Map<string, EventsRead['events'][number]>()
  for (const event of pages.flatMap(({ events }) => listedEvents(events))) {
    if (!byName.has(event.name)) byName.set(event.name, event)
  }
  return {
    status: statusOf(data !== undefined && (isNext || !error), error),
    error: error && errorMessage(error),
    events: [...byName.values()],
    total: last?.total ?? 0,
    days: last?.days ?? TRIGGER_PEOPLE_DAYS,
    hasMore: nextOffset(pages) !== undefined,
    loadingMore: isNext && fetchStatus === 'fetching',
  }
}

function countRead({ data, error }: QueryState<PanelPeopleCount>): CountRead {
  const held = error ? undefined : data
  return {
    status: statusOf(held !== undefined, error),
    error: error && errorMessage(error),
    count: held?.count ?? null,
    days: held?.days ?? TRIGGER_PEOPLE_DAYS,
    computedAt: held?.computedAt ?? null,
  }
}

const statusOf = (isHeld: boolean, error: Error | null) =>
  isHeld ? 'ready' : error ? 'error' : 'loading'
