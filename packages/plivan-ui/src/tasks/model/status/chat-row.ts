import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { chatStatus } from './chat-status.ts'
import type { TaskRecords } from './task-record.ts'

/** What a row of the chat list shows. */
export function chatRowData(ticket: TicketSummary, records?: TaskRecords, savedToData?: boolean) {
  const status = chatStatus(ticket, records, savedToData)
  return {
    id: ticket.id,
    title: ticket.title,
    status,
    needsYou: status.need,
    running: status.glyph === 'run',
    updatedAt: ticket.updatedAt || ticket.createdAt,
    project: ticket.projectId ?? null,
  }
}

export type ChatRowData = ReturnType<typeof chatRowData>
