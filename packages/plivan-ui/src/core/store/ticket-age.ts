import type { Ticket } from '@plivan/contract/records/ticket.ts'

type Dated = Pick<Ticket, 'revision' | 'updatedAt'>

/** Of two copies of one ticket, whether the first is the later one. */
export const isNewer = (a: Dated, b: Dated) =>
  a.revision === b.revision
    ? Date.parse(a.updatedAt) > Date.parse(b.updatedAt)
    : a.revision > b.revision
