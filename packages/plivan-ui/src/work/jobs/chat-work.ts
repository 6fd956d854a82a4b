import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { groupBy } from '../../lib/group-by.ts'
import { memoizeEach } from '../../lib/memoize-each.ts'
import { READY_WINDOW_MS } from '../constants.ts'
import { boardOf } from '../reading/board.ts'
import type { TaskRecord, TaskRecords } from '../record/task-record.ts'
import { resultsToReview } from '../results/to-review.ts'
import type { RunRead } from './job-status.ts'
import { runRead } from './run-read.ts'

/** A chat together with its jobs, which have no rows of their own. */
export interface ChatWork {
  /** Its `variants` include those of the current round's jobs. */
  card: TicketSummary
  /** The operator's own record of the chat. */
  record: TaskRecord | undefined
  /** The finished results that wait for a verdict. */
  toReview: Variant[]
  /** The tickets whose question the row may show: the chat's own, and those of its jobs that ask. */
  askers: string[]
}

export function workOfChats(
  tickets: AccountData['tickets'],
  records: TaskRecords = {},
): ChatWork[] {
  const cards = Object.values(boardOf(tickets)).filter(({ archivedAt }) => archivedAt === null)
  const jobs = groupBy(cards.filter(isJobTicket), ({ parentRemoteId }) => parentRemoteId)
  return cards
    .filter((ticket) => !isJobTicket(ticket))
    .map((chat) => workOf(chat, records[chat.id], ...(jobs.get(chat.remoteId) ?? [])))
}

/**
 * Returns the same object until the chat or one of its jobs changes, so that idle chats cost
 * nothing.
 */
const workOf = memoizeEach(
  (chat: TicketSummary, record: TaskRecord | undefined, ...jobs: TicketSummary[]): ChatWork => {
    const work = [chat, ...jobs]
    const listed = new Set(chat.jobs.map(({ remoteId }) => remoteId))
    const present = jobs.filter(({ remoteId }) => remoteId !== null && listed.has(remoteId))
    return {
      card:
        present.length > 0
          ? { ...chat, variants: [chat, ...present].flatMap(({ variants }) => variants) }
          : chat,
      record,
      toReview: work.flatMap(resultsToReview),
      askers: [chat.id, ...jobs.filter(({ needsInput }) => needsInput).map(({ id }) => id)],
    }
  },
)

/** The state of a chat for the generating panel, or null when the panel does not list it. */
export function shownRun(
  { card, record }: { card: TicketSummary; record?: TaskRecord | undefined },
  now: number,
): RunRead | null {
  const read = runRead(card, record)
  const { dismissedAt, finishedAt } = card.execution
  if (read?.status === 'failed' && dismissedAt !== undefined) {
    // A failed run stays listed until the operator dismisses it.
    return dismissedAt === null ? read : null
  }
  const isOver = read?.status === 'failed' || (read?.status === 'ready' && read.waitsAt === null)
  return isOver && now - Date.parse(finishedAt ?? card.updatedAt) > READY_WINDOW_MS ? null : read
}
