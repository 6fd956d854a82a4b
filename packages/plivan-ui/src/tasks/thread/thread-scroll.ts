import { useEffect, useRef, useState } from 'react'
import { useUiStore } from '../../frame/ui-store.ts'

/** Less than this above its place, the chat still counts as scrolled down. */
const NEAR_PX = 48
/** The room above an entry that starts at the upper edge. */
const ROOM_PX = 24

/**
 * Keeps the newest entry of a chat in view until the operator scrolls up. An entry that is higher
 * than the sheet starts at its upper edge. `resumeAt` is where the operator left the chat. It is 0 at the
 * newest entry, since a newer one may have come.
 */
export function useThreadScroll(ticketId: string, resumeAt: number | null) {
  // Scrolling the chat changes what the page remembers of it.
  const [startsAt] = useState(resumeAt || null)
  const body = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)

  useEffect(() => {
    const scroller = body.current
    const thread = content.current
    if (!scroller || !thread) return undefined
    let follows = startsAt === null
    if (startsAt !== null) scroller.scrollTop = startsAt

    const target = () => newestPlace(scroller, thread)
    /**
     * Where the newest entry stood when the chat last changed its size. Before the first time, a field that
     * takes the focus may scroll the chat, which is not the operator's doing.
     */
    let place = follows ? 0 : target()
    let height = scroller.scrollHeight
    const follow = () => {
      place = target()
      height = scroller.scrollHeight
      // What the operator has just said is always shown.
      follows ||= thread.querySelector('[data-sending]') !== null
      if (follows) scroller.scrollTop = place
    }
    const onScroll = () => {
      const { scrollTop, scrollHeight } = scroller
      // An entry that has become smaller, or a new one, may move the chat before it is followed. The operator
      // has not scrolled then, unless it has moved further than that.
      const moved = follows ? Math.max(0, height - scrollHeight) : 0
      height = scrollHeight
      const newest = Math.min(place, target())
      follows = scrollTop >= newest - moved - NEAR_PX
      const isThere = follows && scrollTop <= newest + NEAR_PX
      useUiStore.getState().keepChatScroll(ticketId, isThere ? 0 : Math.max(1, scrollTop))
    }
    // Pictures that load late move what stands below them.
    const sizes = new ResizeObserver(follow)
    sizes.observe(thread)
    sizes.observe(scroller)
    scroller.addEventListener('scroll', onScroll, { passive: true })
    return () => {
      sizes.disconnect()
      scroller.removeEventListener('scroll', onScroll)
    }
  }, [ticketId, startsAt])

  return { body, content }
}

function newestPlace(scroller: HTMLElement, thread: HTMLElement) {
  const bottom = scroller.scrollHeight - scroller.clientHeight
  const newest = [...thread.children].findLast((entry) => entry.clientHeight > 0)
  if (!newest) return bottom
  const above = newest.getBoundingClientRect().top - scroller.getBoundingClientRect().top
  return Math.min(bottom, scroller.scrollTop + above - ROOM_PX)
}
