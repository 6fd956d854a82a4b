import type { Project } from '@plivan/contract/records/project.ts'
import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import { useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { boardOf } from '../../work/reading/board.ts'
import { projectLastActivity } from '../../work/reading/side-projects.ts'
import { ticketNeedsYou } from '../../work/reading/ticket-reading.ts'
import type { TaskRecords } from '../../work/record/task-record.ts'

/** Everything that is filed under a project: its chats, and the jobs that they have started. */
export const ticketsOfProject = (tickets: readonly TicketSummary[], projectId: string) =>
  tickets.filter((ticket) => ticket.projectId === projectId)

/** The project's own chats: those that wait for the operator first, then the latest. */
export const chatsInOrder = (tickets: readonly TicketSummary[], records: TaskRecords) =>
  tickets
    .filter((ticket) => ticket.archivedAt === null && !isJobTicket(ticket))
    .map((ticket) => ({
      ticket,
      needsYou: ticketNeedsYou(ticket, records),
      time: Date.parse(ticket.updatedAt) || 0,
    }))
    .sort((a, b) => Number(b.needsYou) - Number(a.needsYou) || b.time - a.time)
    .map(({ ticket }) => ticket)

export const remoteIdsOf = (tickets: readonly TicketSummary[]) =>
  new Set(tickets.flatMap(({ remoteId }) => remoteId ?? []))

/** The projects whose names contain this text. */
export function filterProjects(projects: readonly Project[], search: string) {
  const wanted = search.trim().toLocaleLowerCase()
  return projects.filter(({ name }) => name.toLocaleLowerCase().includes(wanted))
}

export function latestFirst(projects: readonly Project[], tickets: readonly TicketSummary[]) {
  const activeAt = new Map(
    projects.map((project) => [
      project.id,
      projectLastActivity(project, ticketsOfProject(tickets, project.id)),
    ]),
  )
  return projects.toSorted((a, b) => (activeAt.get(b.id) ?? 0) - (activeAt.get(a.id) ?? 0))
}

/** The operator's own chats and jobs, even while the chat list shows those of a colleague. */
export function useOwnTickets() {
  const tickets = usePlivan((state) => state.tickets)
  const isOwn = usePlivan(({ boardFilter }) => !boardFilter.member)
  const [held, setHeld] = useState({ tickets, own: tickets })
  // The filter changes immediately, but the tickets change only when the server responds.
  if (held.tickets !== tickets) setHeld({ tickets, own: isOwn ? tickets : held.own })
  return Object.values(boardOf(held.own))
}
