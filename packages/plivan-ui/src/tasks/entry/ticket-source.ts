import type { Ticket } from '@plivan/contract/records/ticket.ts'

/** Marks what the creative wizard files. */
export const PLIVAN_LABEL = 'plivan'

export const isFromChat = ({ labels }: Pick<Ticket, 'labels'>) => !labels.includes(PLIVAN_LABEL)
