import type { PlivanEvent } from '@plivan/contract/events.ts'
import { isQuietEvent } from '@plivan/contract/quiet-events.ts'
import type { SupportConversation } from '@plivan/contract/records/support.ts'
import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import { SUPPORT_COPY } from '../../assistant/support/support-copy.ts'
import { isFromTeam } from '../../assistant/support/support-list.ts'
import { ROUTES } from '../../core/routes.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { shownRun, workOfChats } from '../../work/jobs/chat-work.ts'
import { boardOf } from '../../work/reading/board.ts'
import { isFromChat } from '../../work/reading/job-source.ts'
import { parentOf } from '../../work/reading/parent-of.ts'
import { cardTone, readTicket } from '../../work/reading/ticket-reading.ts'
import type { TaskRecords } from '../../work/record/task-record.ts'
import { reviewRouteOf } from '../../work/results/to-review.ts'
import { failureText } from '../../work/runs/failure-text.ts'
import { type NotificationLook, notificationLook, STATUS_ICONS } from './notification-look.ts'
import { NOTIFICATIONS_COPY as COPY } from './notifications-copy.ts'

export interface NotificationRow extends NotificationLook {
  id: string
  /** Null for a reply from support. */
  ticketId: string | null
  /** The support conversation with the new reply. */
  conversationId?: string
  kind: 'event' | 'failure' | 'unread_summary' | 'support_answer'
  eventType: string | null
  title: string
  sub: string
  at: string
  /** Null if the generating panel shows the details. */
  route: string | null
  opensPanel: boolean
}

type Board = Pick<AccountData, 'tickets' | 'unread' | 'recentEvents'>

/** Returns the news of the operator's chats, newest first. */
export function notificationRows(board: Board, records: TaskRecords, now: number) {
  const { unread, recentEvents } = board
  const tickets = boardOf(board.tickets)
  const { rows, taken } = eventRows({ tickets, unread, recentEvents }, now)
  for (const ticket of Object.values(tickets)) {
    const news = unread[ticket.id] ?? 0
    if (keepsFailureLine(ticket)) rows.push(failureRow(ticket, now))
    else if (news > 0 && !taken.has(ticket.id) && isTold(ticket)) {
      rows.push(summaryRow(ticket, records, news, now))
    }
  }
  return newestFirst(withoutEchoes(rows, tickets))
}

/** Returns one row for each support conversation with an unread reply. */
export const supportNotificationRows = (
  conversations: readonly SupportConversation[],
): NotificationRow[] =>
  conversations
    .filter(({ unread }) => unread)
    .map(({ id, title, messages }) => ({
      id: `support-${id}`,
      ticketId: null,
      conversationId: id,
      kind: 'support_answer',
      eventType: null,
      title: SUPPORT_COPY.bell,
      sub: title,
      at: messages.findLast(isFromTeam)?.createdAt ?? '',
      ico: 'message',
      tone: 'blue',
      route: null,
      opensPanel: false,
    }))

export const newestFirst = (rows: readonly NotificationRow[]) =>
  rows.toSorted((a, b) => (a.at === b.at ? 0 : a.at < b.at ? 1 : -1))

/** Events of a job are also reported for its chat. Keeps only the chat's row. */
function withoutEchoes(rows: NotificationRow[], tickets: Board['tickets']) {
  const told = new Set(rows.map(({ ticketId }) => ticketId))
  return rows.filter(({ ticketId }) => {
    const job = tickets[ticketId ?? '']
    const chat = job && parentOf(job, tickets)
    // Dismissing a chat's failure also covers the failures of its jobs.
    return !chat || (chat.execution.status !== 'failed' && !told.has(chat.id))
  })
}

/** Returns the newest events of each chat, as many as it has unread ones. */
function eventRows({ tickets, unread, recentEvents }: Board, now: number) {
  const rows: NotificationRow[] = []
  const taken = new Map<string, number>()
  for (const event of recentEvents.toReversed()) {
    const ticket = tickets[event.ticketId ?? '']
    if (!ticket || ticket.archivedAt !== null || isQuietEvent(event.type)) continue
    const count = taken.get(ticket.id) ?? 0
    if (count >= (unread[ticket.id] ?? 0)) continue
    taken.set(ticket.id, count + 1)
    const look = notificationLook(event.type)
    if (look) rows.push(...eventRow(event, ticket, look, tickets, now))
  }
  return { rows, taken }
}

function eventRow(
  { id, type, message, at }: PlivanEvent,
  ticket: TicketSummary,
  look: NotificationLook,
  tickets: Board['tickets'],
  now: number,
): NotificationRow[] {
  const row = {
    ...rowOf(ticket),
    ...look,
    id: `event-${id}`,
    kind: 'event',
    eventType: type,
    title: message,
    at,
  } as const
  // Reviews and questions can also be answered elsewhere, without opening the chat.
  const asks = ASKS.get(type)
  if (asks && !waits(ticket, tickets, asks)) return []
  if (type === 'execution.waiting_review') {
    return [{ ...row, route: reviewRouteIn(ticket, tickets) ?? row.route }]
  }
  if (type !== 'execution.failed') return [row]
  // A failure that has not been dismissed gets its own row.
  if (keepsFailureLine(ticket) || !isTold(ticket)) return []
  return [{ ...row, ...failedRun(ticket, now), title: failureText(ticket.execution) }]
}

type Asks = (ticket: TicketSummary) => boolean

const hasQuestion: Asks = ({ needsInput }) => needsInput

/**
 * The events that ask the operator for something, each with a function that checks whether the
 * ticket is still waiting.
 */
const ASKS = new Map<string, Asks>([
  ['execution.waiting_review', ({ execution }) => execution.status === 'waiting_review'],
  ['execution.waiting_input', hasQuestion],
  ['agent.asked', hasQuestion],
  // A plan that starts without an approval needs no answer.
  ['plan.proposed', (ticket) => readTicket(ticket).stage === 'plan'],
])

/** Whether the ticket or one of its jobs is still waiting for the operator. */
const waits = ({ id }: TicketSummary, tickets: Board['tickets'], asks: Asks) =>
  Object.values(tickets).some(
    (ticket) => asks(ticket) && (ticket.id === id || parentOf(ticket, tickets)?.id === id),
  )

const failureRow = (ticket: TicketSummary, now: number): NotificationRow => ({
  ...rowOf(ticket),
  ...failedRun(ticket, now),
  id: `failed-${ticket.id}`,
  kind: 'failure',
  title: failureText(ticket.execution),
  at: ticket.execution.finishedAt ?? ticket.updatedAt,
  ico: 'alert',
  tone: 'red',
})

function summaryRow(
  ticket: TicketSummary,
  records: TaskRecords,
  news: number,
  now: number,
): NotificationRow {
  const tone = cardTone(ticket, records)
  return {
    ...rowOf(ticket),
    ...(readTicket(ticket).stage === 'failed' && failedRun(ticket, now)),
    id: `ticket-${ticket.id}`,
    kind: 'unread_summary',
    title: COPY.unread(news),
    at: ticket.updatedAt,
    ico: STATUS_ICONS[tone],
    tone,
  }
}

const rowOf = (ticket: TicketSummary) => ({
  ticketId: ticket.id,
  eventType: null,
  sub: ticketLine(ticket),
  route: ROUTES.task(ticket.id),
  opensPanel: false,
})

/**
 * Whether a failure stays listed until the operator dismisses it or continues. False if it cannot
 * be dismissed: on older servers, and for a single job.
 */
const keepsFailureLine = (ticket: TicketSummary) =>
  !isJobTicket(ticket) &&
  ticket.archivedAt === null &&
  ticket.execution.dismissedAt === null &&
  readTicket(ticket).stage === 'failed'

/**
 * Failed work that was started outside a chat is retried in the panel, if the panel still lists it.
 */
const failedRun = (ticket: TicketSummary, now: number) => ({
  route:
    !isFromChat(ticket) && !isJobTicket(ticket) && shownRun({ card: ticket }, now) !== null
      ? null
      : ROUTES.task(ticket.id),
  opensPanel: true,
})

/** False for archived chats and for dismissed failures. */
const isTold = ({ archivedAt, execution }: TicketSummary) =>
  archivedAt === null && !(execution.status === 'failed' && execution.dismissedAt != null)

/** Like `reviewRouteOf`, but also finds a review for which the chat's jobs are waiting. */
export const reviewRouteIn = (ticket: TicketSummary, tickets: Board['tickets']) =>
  reviewRouteOf(workOfChats(tickets).find(({ card }) => card.id === ticket.id)?.card ?? ticket)

/** Returns the number and title of a chat: "#12 · Summer mug". */
export const ticketLine = ({ number, title }: Pick<TicketSummary, 'number' | 'title'>) =>
  `#${number} · ${title || COPY.untitled}`
