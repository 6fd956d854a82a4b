import { type PlivanEvent, PlivanEventSchema } from '@plivan/contract/events.ts'
import type { Brand } from '@plivan/contract/records/brand.ts'
import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import type { Session } from '@plivan/contract/records/session.ts'
import type { TicketSnapshot, TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'

const AT = '2026-03-02T09:00:00Z'

export const sessionOf = (id: string, more: Partial<Session> = {}): Session => ({
  user: { id, email: `${id}@fern.example`, name: id, avatar: null },
  session: { kind: 'desktop', persistent: true, createdAt: AT },
  metaDryRun: false,
  sendMode: 'log',
  sendReadiness: null,
  senderUrl: null,
  ...more,
})

/** A brand whose website has not been read yet. */
export const brandOf = (id: string, more: Partial<Brand> = {}): Brand => ({
  id,
  name: id,
  link: `https://${id}.example`,
  logoUrl: null,
  heroUrl: null,
  shotUrl: null,
  analysisStatus: 'pending',
  analysisError: null,
  analysedLink: null,
  createdAt: AT,
  updatedAt: AT,
  ...more,
})

/** A picture that was just uploaded. */
export const uploadOf = (id: string, name = id): Upload => ({
  id,
  ticketId: null,
  name,
  kind: 'image',
  mime: null,
  size: 1,
  url: null,
  readState: 'unread',
  readError: null,
  createdAt: AT,
})

export const cardOf = (id: string, more: Partial<TicketSummary> = {}): TicketSummary => ({
  id,
  number: 1,
  title: `Chat ${id}`,
  priority: 'medium',
  labels: [],
  revision: 1,
  column: 'todo',
  position: 0,
  autoExecute: false,
  kind: null,
  params: {},
  execution: IDLE_EXECUTION,
  variants: [],
  parentId: null,
  parentRemoteId: null,
  jobIndex: null,
  jobs: [],
  archivedAt: null,
  createdAt: AT,
  updatedAt: AT,
  remoteId: null,
  latestRequest: null,
  planReady: false,
  needsInput: false,
  unreadCount: 0,
  reviewCount: 0,
  ...more,
})

export const snapshotOf = (id: string, revision = 1, unread = 0): TicketSnapshot => ({
  ticket: cardOf(id, { revision }),
  requests: [],
  plans: [],
  messages: [],
  uploads: [],
  results: [],
  unread: { count: unread },
})

export const eventOf = (
  id: number,
  type: string,
  ticketId = '',
  payload: PlivanEvent['payload'] = {},
) => PlivanEventSchema.parse({ id, type, ticketId, payload, at: AT })
