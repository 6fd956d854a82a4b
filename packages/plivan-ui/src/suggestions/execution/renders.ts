import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { team } from '../../core/reads/team.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { serverTime } from '../../core/transport/server-clock.ts'
import { DAY } from '../../lib/times.ts'
import { taskPhase } from '../../work/reading/task-phase.ts'
import { ticketNeedsYou } from '../../work/reading/ticket-reading.ts'
import { RENDER_FRESH_DAYS } from '../marks/draft-candidate.ts'

/** The largest page that the Library returns. */
const RENDERS_PAGE = 100

interface RendersState extends ReadState {
  /** All results that are still fresh, and some older ones. */
  items: readonly LibraryItem[]
  /**
   * If `items` is incomplete, the slugs of all products with results, or null if the server does
   * not count them. Otherwise empty.
   */
  older: readonly string[] | null
}

/** The shop's results, including declined and failed ones and key frames that wait for approval. */
export const rendersStore = create<RendersState>(() => ({ ...UNREAD, items: [], older: [] }))

export const { load: loadRenders, refresh: refreshRenders } = createStoreRead(
  rendersStore,
  async () => {
    const freshSince = new Date(serverTime() - RENDER_FRESH_DAYS * DAY).toISOString()
    const items: LibraryItem[] = []
    let after: string | undefined
    do {
      const query = { rejected: true, adsOnly: false, first: RENDERS_PAGE, after }
      // oxlint-disable-next-line no-await-in-loop -- each page tells where the next one begins
      const page = await api.library.list(query)
      items.push(...page.items)
      after = (page.hasNextPage && page.endCursor) || undefined
    } while (after && (items.at(-1)?.createdAt ?? '') > freshSince)
    return { items, older: after ? await countedProducts() : [] }
  },
)

async function countedProducts() {
  try {
    const { products } = await api.library.facets({ rejected: true })
    return products.flatMap(({ id, count }) => (count > 0 ? id : []))
  } catch (error) {
    if (!isNotFound(error)) throw error
    return null
  }
}

/** Results that were made or are still being made, without uploads. */
export const madeRenders = () =>
  rendersStore
    .getState()
    .items.filter(({ verdict, kind }) => verdict !== 'failed' && kind !== 'upload')

/**
 * Leaves out products for which something is being made or waits for approval, because the Library
 * does not list these yet.
 */
export function withoutOrdered(
  products: readonly Product[],
  tickets: readonly TicketSummary[] = Object.values(usePlivan.getState().tickets),
) {
  const orders = tickets
    .filter(isUnlisted)
    .map(({ title, latestRequest }) => `${title} ${latestRequest?.text ?? ''}`.toLowerCase())
  return products.filter(({ name }) => !orders.some((words) => words.includes(name.toLowerCase())))
}

/**
 * Slugs of the products for which any member has something being made or waiting for approval. The
 * board shows only the user's own chats.
 */
export async function orderedByTeam(products: readonly Product[]) {
  const { members } = await queryClient.fetchQuery(team)
  const boards = await Promise.all(members.map(({ id }) => api.tickets.list({ member: id })))
  const tickets = boards.flatMap((board) => board.tickets)
  const others = new Set(withoutOrdered(products, tickets))
  return products.flatMap((product) => (others.has(product) ? [] : product.slug))
}

function isUnlisted(ticket: TicketSummary) {
  if (ticket.archivedAt !== null) return false
  const phase = taskPhase(ticket)
  if (phase === 'plan-ready' || phase === 'needs-answer') {
    const asked = Date.parse(ticket.latestRequest?.createdAt ?? '')
    return serverTime() - asked < RENDER_FRESH_DAYS * DAY
  }
  return !ticketNeedsYou(ticket) && ['planning', 'queued', 'drawing'].includes(phase)
}
