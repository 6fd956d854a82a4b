import type { Platform } from '@plivan/contract/records/session.ts'
import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import { ROUTES } from '../../core/routes.ts'
import { chatPageName } from '../../frame/face.ts'
import { COLUMN_TITLES } from '../../kit/copy/board-copy.ts'
import { lastArchived } from '../../work/archive/archived-chats.ts'
import { SEARCH_COPY } from './search-copy.ts'
import {
  ACTIONS,
  PAGES,
  PUBLISH_ACTION_PLACEHOLDER,
  type SearchEntry,
  staticSearchEntries,
} from './static-entries.ts'

const SUGGESTED_ACTIONS = 5
const SUGGESTED_PAGES = 4

interface SearchSection {
  name: string
  items: SearchEntry[]
}

interface Searched {
  /** The tickets on the board, followed by the archived ones. */
  tickets: readonly TicketSummary[]
  archived: readonly TicketSummary[]
  platform: Platform
  /** The page of an ad set into which a creative can be published. Null if there is none. */
  adSetRoute: string | null
  now: number
}

/** Lists everything that can be found: actions, pages, chats and archived chats. */
export function buildSearchIndex({ tickets, archived, platform, adSetRoute, now }: Searched) {
  const chats = oneEach(tickets, archived)
  const group = chatPageName(platform)
  const toEntry = (ticket: TicketSummary) => ticketSearchEntry(ticket, group, now)
  return [
    ...staticSearchEntries(platform).flatMap((entry) => {
      if (entry.route !== PUBLISH_ACTION_PLACEHOLDER) return entry
      return adSetRoute === null ? [] : { ...entry, route: adSetRoute }
    }),
    ...chats
      .filter(({ archivedAt }) => archivedAt === null)
      .sort(lastUpdated)
      .map(toEntry),
    ...chats
      .filter((ticket) => ticket.archivedAt !== null && !isJobTicket(ticket))
      .sort(lastArchived)
      .map(toEntry),
  ]
}

/** A chat that was just archived or restored may be in both lists. Keeps the newer copy. */
function oneEach(board: readonly TicketSummary[], archived: readonly TicketSummary[]) {
  const chats = new Map(archived.map((ticket) => [ticket.id, ticket]))
  for (const ticket of board) {
    const held = chats.get(ticket.id)
    if (!held || ticket.revision >= held.revision) chats.set(ticket.id, ticket)
  }
  return [...chats.values()]
}

/** Compares the times as strings, which is fast enough for thousands of chats. */
const lastUpdated = (a: TicketSummary, b: TicketSummary) =>
  a.updatedAt === b.updatedAt ? 0 : a.updatedAt < b.updatedAt ? 1 : -1

function ticketSearchEntry(ticket: TicketSummary, group: string, now: number): SearchEntry {
  const { id, number, title, labels, column, archivedAt } = ticket
  const about = archivedAt ? SEARCH_COPY.archivedRow(archivedAt, now) : COLUMN_TITLES[column]
  return {
    group,
    ico: archivedAt ? 'archive' : 'tasks',
    title,
    desc: `#${number} · ${about}`,
    route: ROUTES.task(id),
    keys: `task ticket #${number} ${labels.join(' ')}`,
    ...(archivedAt && { archived: true }),
  }
}

/** Returns the matches for a query, or a few suggestions if the query is empty. */
export function searchSections(index: readonly SearchEntry[], query: string): SearchSection[] {
  const wanted = query.trim().toLowerCase()
  if (wanted === '') return suggestions(index)
  const sections = new Map<string, SearchEntry[]>()
  for (const entry of index) {
    if (!`${entry.title} ${entry.desc} ${entry.keys}`.toLowerCase().includes(wanted)) continue
    const items = sections.get(entry.group)
    if (items) items.push(entry)
    else sections.set(entry.group, [entry])
  }
  return [...sections].map(([name, items]) => ({ name, items }))
}

function suggestions(index: readonly SearchEntry[]) {
  const first = (name: string, group: string, count: number) => ({
    name,
    items: index.filter((entry) => entry.group === group).slice(0, count),
  })
  return [
    first(SEARCH_COPY.suggested, ACTIONS, SUGGESTED_ACTIONS),
    first(SEARCH_COPY.goTo, PAGES, SUGGESTED_PAGES),
  ].filter(({ items }) => items.length > 0)
}
