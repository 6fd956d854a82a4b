import type { Ticket } from '@plivan/contract/records/ticket.ts'

type Dated = Pick<Ticket, 'revision' | 'updatedAt'>

/** Whether `a` is a newer copy of the ticket than `b`. */
export const isNewer = (a: Dated, b: Dated) =>
  a.revision === b.revision
    ? Date.parse(a.updatedAt) > Date.parse(b.updatedAt)
    : a.revision > b.revision
