import type { PlivanSystemNotification } from '@plivan/contract/bridge.ts'
import type { PlivanEvent } from '@plivan/contract/events.ts'
import { ROUTES } from '../../core/routes.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { MINUTE } from '../../lib/times.ts'
import { parentOf } from '../../work/reading/parent-of.ts'
import { startsByItself } from '../../work/reading/ticket-reading.ts'
import { notificationLook } from './notification-look.ts'
import { reviewRouteIn, ticketLine } from './notification-rows.ts'
import { NOTIFICATIONS_COPY as COPY } from './notifications-copy.ts'

/**
 * Older events are not announced, for example after the computer was asleep. The limit leaves a
 * margin for inaccurate clocks.
 */
const SYSTEM_NOTIFICATION_FRESH_MS = 10 * MINUTE

type Tickets = AccountData['tickets']

/** Returns the system notification for an event, or null if the event needs none. */
export function systemNotificationFor(
  { type, ticketId, message, at }: PlivanEvent,
  tickets: Tickets,
  now: number,
): PlivanSystemNotification | null {
  const isFresh = now - Date.parse(at) <= SYSTEM_NOTIFICATION_FRESH_MS
  if (!ticketId || !notificationLook(type) || !isFresh) return null
  const ticket = tickets[ticketId]
  if (type === 'plan.proposed' && ticket && startsByItself(ticket)) return null
  // A job's notification names its chat, so that the chat's own notification replaces it.
  const chat = (ticket && parentOf(ticket, tickets)) ?? ticket
  if (chat && chat.archivedAt !== null) return null
  const id = chat?.id ?? ticketId
  return {
    title: chat ? ticketLine(chat) : COPY.newsOfChat,
    body: message,
    route: ROUTES.task(id),
    // A later notification with the same tag replaces this one.
    tag: id,
  }
}

/**
 * Returns the address that a notification opens: the review in the Library if the chat's latest
 * news is that videos are waiting for it, and they still are.
 */
export function noticeTarget(
  route: string,
  { tickets, recentEvents }: Pick<AccountData, 'tickets' | 'recentEvents'>,
) {
  // Each event is checked as of its own time, because a notification may be clicked much later.
  const latest = recentEvents.findLast(
    (event) => systemNotificationFor(event, tickets, Date.parse(event.at))?.route === route,
  )
  // There is none if the notification is older than the known events.
  if (latest && latest.type !== 'execution.waiting_review') return route
  const ticket = Object.values(tickets).find(({ id }) => ROUTES.task(id) === route)
  return (ticket && reviewRouteIn(ticket, tickets)) ?? route
}
