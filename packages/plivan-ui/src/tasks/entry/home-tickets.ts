import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { EXECUTION_BUSY } from '../model/constants.ts'
import type { TaskRecords } from '../model/status/task-record.ts'
import { makingSets, newestFirst } from './making-sets.ts'
import { hasOpenPlan } from './open-plan.ts'
import { ticketNeedsYou } from './ticket-needs-you.ts'

/** The order of home's columns. */
export const HOME_COLUMNS = ['todo', 'doing', 'done'] as const

/** The tickets of the board for the home page. Jobs are only in `need`. */
export function homeTickets(tickets: AccountData['tickets'], records: TaskRecords) {
  const cards = Object.values(tickets)
    .filter(({ archivedAt }) => archivedAt === null)
    .sort((a, b) => newestFirst(a.updatedAt, b.updatedAt))
  const chats = cards.filter((ticket) => !isJobTicket(ticket))
  const inColumn = (column: (typeof HOME_COLUMNS)[number]) =>
    chats.filter((ticket) => homeColumnOf(ticket) === column)
  const columns = { todo: inColumn('todo'), doing: inColumn('doing'), done: inColumn('done') }
  return {
    columns,
    todo: columns.todo.length,
    need: cards.filter((ticket) => ticketNeedsYou(ticket, records)),
    making: makingSets(cards),
    running: chats.filter(({ execution }) => EXECUTION_BUSY.includes(execution.status)),
  }
}

function homeColumnOf(ticket: TicketSummary) {
  const { execution, column } = ticket
  if (EXECUTION_IN_FLIGHT.includes(execution.status)) return 'doing'
  const isOver = execution.status === 'done' || column === 'done'
  return isOver && !hasOpenPlan(ticket) ? 'done' : 'todo'
}
