import type { PlivanSystemNotification } from '@plivan/contract/bridge.ts'
import type { PlivanEvent } from '@plivan/contract/events.ts'
import { ROUTES } from '../../core/routes.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { MINUTE } from '../../lib/times.ts'
import { parentOf } from '../../tasks/entry/parent-of.ts'
import { reviewRouteOf } from '../../tasks/entry/to-review.ts'
import { notificationLook } from './notification-look.ts'
import { ticketLine } from './notification-rows.ts'
import { NOTIFICATIONS_COPY as COPY } from './notifications-copy.ts'

/** What a computer missed while it slept is no longer news. Leaves room for a clock that is off. */
const SYSTEM_NOTIFICATION_FRESH_MS = 10 * MINUTE

type Tickets = AccountData['tickets']

/** What an event says outside the page, or null. */
export function systemNotificationFor(
  { type, ticketId, message, at }: PlivanEvent,
  tickets: Tickets,
  now: number,
): PlivanSystemNotification | null {
  const isFresh = now - Date.parse(at) <= SYSTEM_NOTIFICATION_FRESH_MS
  if (!ticketId || !notificationLook(type) || !isFresh) return null
  const ticket = tickets[ticketId]
  // A job and its chat tell the same news, the one in the other's place.
  const chat = (ticket && parentOf(ticket, tickets)) ?? ticket
  if (chat && chat.archivedAt !== null) return null
  const id = chat?.id ?? ticketId
  return {
    title: chat ? ticketLine(chat) : COPY.newsOfChat,
    body: message,
    route: ROUTES.task(id),
    // A later notice of the same chat takes its place.
    tag: id,
  }
}

/** Finished videos that still wait for a verdict are reviewed in the Library. */
export function noticeTarget(route: string, tickets: Tickets) {
  const ticket = Object.values(tickets).find(({ id }) => ROUTES.task(id) === route)
  return (ticket && reviewRouteOf(ticket)) ?? route
}
