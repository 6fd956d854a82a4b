import type { Project } from '@plivan/contract/records/project.ts'
import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { startOfDay } from '../../lib/dates.ts'
import { CHAT_COPY } from './chats-copy.ts'

const COPY = CHAT_COPY.side

/** One line of the chat list. */
export type ListLine =
  | { kind: 'heading'; key: string }
  | { kind: 'projects'; key: string }
  | { kind: 'project'; key: string; project: Project; need: boolean }
  | { kind: 'chat'; key: string; ticket: TicketSummary }
  | { kind: 'archived'; key: string; ticket: TicketSummary }

/** The chats of the board, the latest first. */
export const listedChats = (tickets: AccountData['tickets']) =>
  Object.values(tickets)
    .filter((ticket) => ticket.archivedAt === null && !isJobTicket(ticket))
    .map((ticket) => ({ ticket, time: Date.parse(ticket.updatedAt || ticket.createdAt) || 0 }))
    .sort((a, b) => b.time - a.time)

export type ListedChat = ReturnType<typeof listedChats>[number]

interface ListedProject {
  project: Project
  need: boolean
}

/** `shown` is false while the operator has folded the projects away. */
export function projectLines(projects: readonly ListedProject[], shown: boolean): ListLine[] {
  if (projects.length === 0) return []
  const rows = projects.map(({ project, need }): ListLine => ({
    kind: 'project',
    key: project.id,
    project,
    need,
  }))
  return [{ kind: 'projects', key: COPY.projects }, ...(shown ? rows : [])]
}

export function dayLines(chats: readonly ListedChat[], now: number): ListLine[] {
  const midnight = startOfDay(new Date(now)).getTime()
  const earlier = chats.findIndex(({ time }) => time < midnight)
  const todays = earlier < 0 ? chats.length : earlier
  return [
    ...section(COPY.today, chats.slice(0, todays).map(lineOf)),
    ...section(COPY.earlier, chats.slice(todays).map(lineOf)),
  ]
}

/** Finds the chats whose titles contain every typed word. Archived ones follow under a heading. */
export function foundLines(
  chats: readonly ListedChat[],
  archived: readonly TicketSummary[],
  typed: string,
) {
  const words = typed.trim().toLowerCase().split(/\s+/)
  const isFound = ({ title }: TicketSummary) => {
    const held = title.toLowerCase()
    return words.every((word) => held.includes(word))
  }
  const found = chats.filter(({ ticket }) => isFound(ticket)).map(lineOf)
  // A chat that was just restored may still be in both lists.
  const shelved = archived.filter(
    (ticket) => isFound(ticket) && !found.some(({ key }) => key === ticket.id),
  )
  return [
    ...found,
    ...section(
      COPY.archived.row,
      shelved.map((ticket) => ({ kind: 'archived', key: ticket.id, ticket })),
    ),
  ]
}

const lineOf = ({ ticket }: ListedChat): ListLine => ({ kind: 'chat', key: ticket.id, ticket })

const section = (heading: string, lines: ListLine[]): ListLine[] =>
  lines.length > 0 ? [{ kind: 'heading', key: heading }, ...lines] : []
