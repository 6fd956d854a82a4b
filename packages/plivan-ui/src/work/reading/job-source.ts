import type { Ticket } from '@plivan/contract/records/ticket.ts'

/** The label of chats that the creative wizard starts. */
export const PLIVAN_LABEL = 'plivan'

export const jobSource = ({ labels }: Pick<Ticket, 'labels'>) =>
  labels.includes(PLIVAN_LABEL) ? 'plivan' : 'chat'

export const isFromChat = (ticket: Pick<Ticket, 'labels'>) => jobSource(ticket) === 'chat'
