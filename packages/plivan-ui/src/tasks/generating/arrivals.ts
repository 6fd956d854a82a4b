import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { VIDEO_LAST_GATE } from '../../work/constants.ts'
import { isLiveStatus, type JobStatus, opensOnArrival } from '../../work/jobs/job-status.ts'
import type { Job } from '../../work/jobs/job.ts'
import { parentOf } from '../../work/reading/parent-of.ts'

/** What the panel's feed remembers between two checks of the board. */
export interface Seen {
  /** By ticket id. Null for a ticket without a row. */
  statuses: ReadonlyMap<string, JobStatus | null>
  /** The creation time of the newest ticket at the first check, by the server's clock. */
  newestAt: number
}

export interface Board {
  jobs: readonly Job[]
  tickets: AccountData['tickets']
  /** The chat whose page is shown. */
  shownChat: string | null
}

/** The result of comparing the board with the last check. */
interface Arrivals {
  seen: Seen
  opens: boolean
  /** The first row that the panel opens for, if any. */
  row: string | null
  /** The tickets whose videos have just become ready for a review. */
  fresh: string[]
  /** A chat that was started since the first check. */
  justMade: string | null
}

/** Compares the board with the last check, to decide whether to open the generating panel. */
export function findArrivals(board: Board, before: Seen | null): Arrivals {
  const { jobs, tickets, shownChat } = board
  const statuses = statusesOf(board, before)
  if (!before) {
    // At the start, the panel opens only for running work. Otherwise, work that has waited since an
    // earlier day would cover the page every time.
    const live = jobs.find(({ id, status }) => isLiveStatus(status) && id !== shownChat)
    return {
      seen: { statuses, newestAt: newestOf(tickets) },
      opens: live !== undefined,
      row: live?.id ?? null,
      fresh: [],
      justMade: null,
    }
  }

  const arrivals: Arrivals = {
    seen: { ...before, statuses },
    opens: false,
    row: null,
    fresh: [],
    justMade: null,
  }
  const openFor = (id: string) => {
    arrivals.opens = true
    arrivals.row ??= id
  }
  for (const { id, status, createdAt, waitsAt } of jobs) {
    const was = before.statuses.get(id)
    if (was === status) continue
    if (was === undefined) {
      if (Date.parse(createdAt) <= before.newestAt) continue
      arrivals.justMade = id
      openFor(id)
      continue
    }
    if ((was === null || opensOnArrival(status)) && id !== shownChat) openFor(id)
    if (waitsAt === 'videos') arrivals.fresh.push(id)
  }
  for (const ticket of Object.values(tickets)) {
    const was = before.statuses.get(ticket.id)
    if (!isJobAtVideos(ticket) || was === undefined || was === 'ready') continue
    const chatId = parentOf(ticket, tickets)?.id ?? ticket.parentId
    if (shownChat === null || ![ticket.id, chatId].includes(shownChat)) arrivals.opens = true
    arrivals.fresh.push(ticket.id)
  }
  return arrivals
}

/** Includes tickets that have left the board, because they are not new if they return. */
function statusesOf({ jobs, tickets }: Board, before: Seen | null) {
  const statuses = new Map(before?.statuses)
  for (const ticket of Object.values(tickets)) {
    statuses.set(ticket.id, isJobAtVideos(ticket) ? 'ready' : null)
  }
  for (const { id, status } of jobs) statuses.set(id, status)
  return statuses
}

/** A chat has a single row for all of its jobs, but the videos of each job are reviewed separately. */
const isJobAtVideos = (ticket: TicketSummary) =>
  isJobTicket(ticket) &&
  ticket.archivedAt === null &&
  ticket.execution.status === 'waiting_review' &&
  ticket.execution.gate === VIDEO_LAST_GATE

const newestOf = (tickets: Board['tickets']) =>
  Object.values(tickets).reduce(
    (newest, { createdAt }) => Math.max(newest, Date.parse(createdAt) || 0),
    0,
  )
