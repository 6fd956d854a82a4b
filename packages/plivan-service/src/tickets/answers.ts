import { atMetaLimit, doneWithIssues } from '@plivan/contract/records/execution.ts'
import { planningAtMetaLimit } from '@plivan/contract/records/request.ts'
import {
  type Board,
  type BoardColumn,
  type Ticket,
  type TicketSnapshot,
  type TicketSummary,
} from '@plivan/contract/records/ticket.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service } from '../module.ts'
import type { Stored } from '../store/tables.ts'
import { uploadOf } from '../uploads/stored-upload.ts'
import { usageOf } from './life/usage.ts'
import { requestAsWritten, freshPlan, latestRequest, type TicketFile } from './ticket-file.ts'
import { unreadOf } from './unread.ts'

type StoredTicket = Stored<'tickets'>
type Viewer = Pick<Call, 'account' | 'organization'>

interface BoardFilter {
  /** The member whose chats are shown, by default the viewer. */
  member?: string | undefined
  archived?: boolean
}

export function boardOf({ store }: Service, viewer: Viewer, filter: BoardFilter = {}): Board {
  const { member = viewer.account.id, archived = false } = filter
  const all = store
    .all('tickets')
    .filter(({ organizationId }) => organizationId === viewer.organization.id)
  const byRemoteId = new Map(all.map((file) => [file.remoteId, file]))
  const unread = unreadOf(store, viewer)
  const tickets = all.flatMap((file) => {
    const parent = byRemoteId.get(file.parentRemoteId ?? '')
    // Jobs are listed together with their chat.
    const { archivedAt, createdByUserId } = parent ?? file
    const isShown = (archivedAt !== null) === archived && createdByUserId === member
    if (!isShown) return []
    return { ...summaryOf(file, parent?.id ?? null, unread.get(file.id) ?? 0), archivedAt }
  })
  return { tickets, cursor: store.newestEventId() }
}

export const cardOf = ({ store }: Service, viewer: Viewer, id: string): TicketSummary => {
  const file = expectTicket(store.get('tickets', id), viewer)
  return summaryOf(file, parentIdOf(store, file), unreadOf(store, viewer).get(id) ?? 0)
}

function summaryOf(file: StoredTicket, parentId: string | null, unread: number): TicketSummary {
  return {
    ...ticketOf(file, parentId),
    remoteId: file.remoteId,
    latestRequest: requestAsWritten(file, latestRequest(file)),
    planReady: freshPlan(file) !== undefined,
    needsInput: needsInput(file),
    unreadCount: unread,
    reviewCount: waitingFor(file),
  }
}

export function snapshotOf({ store }: Service, viewer: Viewer, id: string): TicketSnapshot {
  const file = expectTicket(store.get('tickets', id), viewer)
  const { requests, plans, messages, results } = file
  const ticket = ticketOf(file, parentIdOf(store, file))
  // The jobs of a chat report their own usage.
  const usage = file.jobs.length > 0 ? [] : usageOf(file)
  return {
    ticket: { ...ticket, execution: { ...ticket.execution, usage } },
    requests: requests.map((request) => requestAsWritten(file, request)),
    plans,
    messages,
    uploads: store
      .all('uploads')
      .filter(({ ticketId }) => ticketId === id)
      .map(uploadOf),
    results,
    unread: { count: unreadOf(store, viewer).get(id) ?? 0 },
  }
}

const parentIdOf = (store: Service['store'], { parentRemoteId }: TicketFile) =>
  parentRemoteId === null
    ? null
    : (store.all('tickets').find(({ remoteId }) => remoteId === parentRemoteId)?.id ?? null)

const ticketOf = (file: StoredTicket, parentId: string | null): Ticket => ({
  ...file,
  ...LEFT_OUT,
  parentId,
  column: columnOf(file),
  createdAt: file.requests[0]?.createdAt ?? file.createdAt,
})

/** Fields that only the service needs. Undefined values are omitted from the JSON of an answer. */
const LEFT_OUT: Record<Exclude<keyof TicketFile, keyof Ticket>, undefined> = {
  organizationId: undefined,
  remoteId: undefined,
  lastChange: undefined,
  source: undefined,
  askedBy: undefined,
  paid: undefined,
  passedOn: undefined,
  startedOver: undefined,
  isWhole: undefined,
  isGift: undefined,
  like: undefined,
  requests: undefined,
  plans: undefined,
  messages: undefined,
  results: undefined,
}

function columnOf({ execution }: TicketFile): BoardColumn {
  if (execution.status === 'idle') return 'todo'
  if (execution.status === 'done') return 'done'
  return execution.status === 'waiting_review' || execution.status === 'failed'
    ? 'review'
    : 'in_progress'
}

/** Counts everything in a chat that waits for the operator. */
function waitingFor(file: TicketFile) {
  const { execution } = file
  const { analysisState } = latestRequest(file)
  return [
    freshPlan(file)?.status === 'proposed' && !file.laterAt,
    analysisState === 'failed' || analysisState === 'uncertain',
    execution.status === 'failed' && !execution.dismissedAt,
    execution.status === 'waiting_review',
    needsInput(file),
    atMetaLimit(execution) || planningAtMetaLimit(latestRequest(file)),
    doneWithIssues(execution),
  ].filter(Boolean).length
}

const needsInput = (file: TicketFile) =>
  file.execution.status === 'waiting_input' || latestRequest(file).analysisState === 'waiting_input'

export function expectTicket(file: StoredTicket | undefined, { organization }: Viewer) {
  if (file?.organizationId === organization.id) return file
  return refuse('NOT_FOUND', 'This chat is not there any more.')
}
