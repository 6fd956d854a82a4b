import type { PlivanEvent } from '@plivan/contract/events.ts'
import { REFRESH_DEBOUNCE_MS } from '../../core/events/event-times.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { dropArchived, loadArchivedChats, useArchivedStore } from './archived-chats.ts'

/** Keeps the archived chats up to date. Returns a function that stops it. */
export function followArchive() {
  let timer: ReturnType<typeof setTimeout> | undefined

  function reloadSoon() {
    timer ??= setTimeout(() => {
      timer = undefined
      void loadArchivedChats()
    }, REFRESH_DEBOUNCE_MS)
  }

  function stopTimer() {
    clearTimeout(timer)
    timer = undefined
  }

  const stopListening = usePlivan.subscribe((now, before) => {
    // Nobody has opened the archive yet.
    if (useArchivedStore.getState().status === 'idle') return
    if (now.resyncs !== before.resyncs) reloadSoon()
    if (now.recentEvents === before.recentEvents) return
    for (const { type, ticketId } of eventsSince(now.recentEvents, before.recentEvents)) {
      if (type === 'ticket.deleted' && ticketId) dropArchived(ticketId)
      if (type === 'ticket.archived' || type === 'ticket.restored') reloadSoon()
    }
  })
  const stopResetting = onSignOut(stopTimer)

  return () => {
    stopListening()
    stopResetting()
    stopTimer()
  }
}

let isWatching = false

/** Follows the archive for as long as the window is open, whatever page is shown. */
export function watchStream() {
  if (isWatching) return
  isWatching = true
  followArchive()
}

/** Gives all events when the last known one is no longer in the list. */
function eventsSince(now: readonly PlivanEvent[], before: readonly PlivanEvent[]) {
  const last = before.at(-1)
  return last ? now.slice(now.lastIndexOf(last) + 1) : now
}
