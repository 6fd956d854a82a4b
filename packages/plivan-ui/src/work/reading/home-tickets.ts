import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import type { TaskRecord, TaskRecords } from '../record/task-record.ts'
import { makingSets, newestFirst } from '../results/making-sets.ts'
import { boardOf } from './board.ts'
import { readTicket, type Stage, ticketNeedsYou } from './ticket-reading.ts'

/** The columns of the home page, in order. */
export const HOME_COLUMNS = ['todo', 'doing', 'done'] as const

/** The tickets of the board for the home page. Jobs are only in `need` and `making`. */
export function homeTickets(tickets: AccountData['tickets'], records: TaskRecords) {
  const cards = Object.values(boardOf(tickets))
    .filter(({ archivedAt }) => archivedAt === null)
    .sort((a, b) => newestFirst(a.updatedAt, b.updatedAt))
  const chats = cards.filter((ticket) => !isJobTicket(ticket))
  const inColumn = (column: (typeof HOME_COLUMNS)[number]) =>
    chats.filter((ticket) => homeColumnOf(ticket, records[ticket.id]) === column)
  const columns = { todo: inColumn('todo'), doing: inColumn('doing'), done: inColumn('done') }
  return {
    columns,
    todo: columns.todo.length,
    need: cards.filter((ticket) => ticketNeedsYou(ticket, records)),
    making: makingSets(cards),
    running: chats.filter((ticket) => RUNNING.includes(readTicket(ticket).stage)),
  }
}

const RUNNING: readonly Stage[] = ['running', 'queued']

const COLUMNS: Record<Stage, (typeof HOME_COLUMNS)[number]> = {
  question: 'doing',
  review: 'doing',
  metaLimit: 'doing',
  running: 'doing',
  queued: 'doing',
  planning: 'doing',
  planningWaits: 'doing',
  plan: 'todo',
  partial: 'todo',
  approved: 'todo',
  failed: 'todo',
  planningFailed: 'todo',
  paused: 'todo',
  stopped: 'todo',
  todo: 'todo',
  done: 'done',
}

export const homeColumnOf = (ticket: TicketSummary, record?: TaskRecord) =>
  COLUMNS[readTicket(ticket, record).stage]
