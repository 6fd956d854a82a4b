import { REFRESH_DEBOUNCE_MS } from '../../core/events/event-times.ts'
import { eventsSince } from '../../core/events/events-since.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

interface Archive {
  isRead: () => boolean
  reload: () => Promise<void>
  drop: (ticketId: string) => void
}

/** Keeps the archived chats up to date while the window is open, on every page. */
export function followArchive({ isRead, reload, drop }: Archive) {
  let timer: ReturnType<typeof setTimeout> | undefined

  function reloadSoon() {
    timer ??= setTimeout(() => {
      timer = undefined
      void reload()
    }, REFRESH_DEBOUNCE_MS)
  }

  usePlivan.subscribe((now, before) => {
    if (!isRead()) return
    if (now.resyncs !== before.resyncs) reloadSoon()
    if (now.recentEvents === before.recentEvents) return
    for (const { type, ticketId } of eventsSince(now.recentEvents, before.recentEvents)) {
      if (type === 'ticket.deleted' && ticketId) drop(ticketId)
      if (type === 'ticket.archived' || type === 'ticket.restored') reloadSoon()
    }
  })
  onSignOut(() => {
    clearTimeout(timer)
    timer = undefined
  })
}
