import type { PlivanSystemNotification } from '@plivan/contract/bridge.ts'
import type { PlivanEvent } from '@plivan/contract/events.ts'
import { useEffect, useEffectEvent, useState } from 'react'
import { useNavigate } from 'react-router'
import { track } from '../../core/analytics/track.ts'
import { eventsSince } from '../../core/events/events-since.ts'
import { leavePage } from '../../core/leave-guard.ts'
import { isBoardFiltered } from '../../core/store/board-actions.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { serverTime } from '../../core/transport/server-clock.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { useLibraryView } from '../../library/entry/library-view.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { createChime } from './chime.ts'
import { noticeTarget, systemNotificationFor } from './system-notice.ts'

const chime = createChime()

interface News {
  /** Increases each time notices arrive, so that equal texts are announced again. */
  count: number
  notices: readonly PlivanSystemNotification[]
}

/**
 * Announces new events with a sound, and with system notifications while the window is not focused.
 * Returns the latest notices that arrived while it was focused, for screen readers.
 */
export function useSystemNotifications() {
  const navigate = useNavigate()
  const [news, setNews] = useState<News>({ count: 0, notices: [] })
  const open = useEffectEvent((route: string) => {
    const target = noticeTarget(route, usePlivan.getState())
    track('system_notification_clicked', {
      destination: target === route ? 'task' : 'library_review',
    })
    leavePage(() => {
      // The Library's viewer would cover the page.
      useLibraryView.getState().close()
      void navigate(target, { state: taskSourceState('notification') })
    })
  })

  useEffect(
    () => followNews((notices) => setNews(({ count }) => ({ count: count + 1, notices }))),
    [],
  )
  useEffect(() => getTransport().notifications.onOpen(open), [])
  useEffect(unlockAtFirstTouch, [])
  return news
}

type Say = (notices: readonly PlivanSystemNotification[]) => void

/**
 * The event stream includes colleagues' chats. Only the board shows which chats are the operator's
 * own.
 */
function followNews(say: Say) {
  /**
   * Events of chats that are not on the board: a colleague's chat, or a new one that the next
   * request adds.
   */
  let others: readonly PlivanEvent[] = []
  return usePlivan.subscribe(({ recentEvents, tickets, boardLoaded, boardFilter }, before) => {
    if (recentEvents === before.recentEvents && tickets === before.tickets) return
    const news = eventsSince(recentEvents, before.recentEvents)
    if (!boardLoaded || isBoardFiltered(boardFilter)) return tell(news, say)
    const isOwn = ({ ticketId }: PlivanEvent) => tickets[ticketId ?? ''] !== undefined
    const all = [...others, ...news]
    others = all.filter((event) => !isOwn(event) && noticeOf(event))
    tell(all.filter(isOwn), say)
  })
}

const noticeOf = (event: PlivanEvent) =>
  systemNotificationFor(event, usePlivan.getState().tickets, serverTime())

function tell(news: readonly PlivanEvent[], say: Say) {
  const notices = news.flatMap((event) => noticeOf(event) ?? [])
  if (notices.length === 0) return
  void chime.play()
  if (document.hasFocus()) return say(notices)
  const { permission, show } = getTransport().notifications
  if (permission() !== 'granted') return
  // Failed notifications are not reported, because the bell shows the same event.
  for (const notice of notices) show(notice).catch(() => {})
}

/**
 * Browsers allow sound, and the permission request for notifications, only after a click or a key
 * press.
 */
function unlockAtFirstTouch() {
  const touched = new AbortController()
  const onTouch = () => {
    touched.abort()
    void chime.unlock()
    void askPermission()
  }
  for (const press of ['pointerdown', 'keydown']) {
    addEventListener(press, onTouch, { capture: true, signal: touched.signal })
  }
  return () => touched.abort()
}

async function askPermission() {
  const { permission, requestPermission } = getTransport().notifications
  if (permission() !== 'default') return
  const result = await requestPermission().catch(() => null)
  if (result) track('notification_permission_answered', { result })
}
