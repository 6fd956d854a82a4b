import { useEffect, useRef, useState } from 'react'
import { useUiStore } from '../../frame/ui-store.ts'

/** Within this distance of the newest entry, the chat counts as scrolled to the end. */
const NEAR_PX = 48
/** The gap above an entry that is aligned with the sheet's upper edge. */
const ROOM_PX = 24

/**
 * Keeps the newest entry of a chat in view until the operator scrolls up. An entry that is higher
 * than the sheet is aligned with its upper edge. `resumeAt` is the scroll position at which the
 * operator left the chat; 0 or null opens it at the newest entry.
 */
export function useThreadScroll(ticketId: string, resumeAt: number | null) {
  // Scrolling updates the remembered position, so only the first value counts.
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
     * The newest entry's scroll position when the chat was last resized. While the chat follows
     * that entry, this starts at 0: a field that receives the focus may scroll the chat before the
     * first measurement, which must not count as the operator scrolling up.
     */
    let place = follows ? 0 : target()
    let height = scroller.scrollHeight
    const follow = () => {
      place = target()
      height = scroller.scrollHeight
      // Always scrolls to a message that the operator is sending.
      follows ||= thread.querySelector('[data-sending]') !== null
      if (follows) scroller.scrollTop = place
    }
    const onScroll = () => {
      const { scrollTop, scrollHeight } = scroller
      // The chat may scroll when an entry shrinks or is added, before `follow` runs. Only a longer
      // scroll counts as the operator's.
      const moved = follows ? Math.max(0, height - scrollHeight) : 0
      height = scrollHeight
      const newest = Math.min(place, target())
      follows = scrollTop >= newest - moved - NEAR_PX
      const isThere = follows && scrollTop <= newest + NEAR_PX
      useUiStore.getState().keepChatScroll(ticketId, isThere ? 0 : Math.max(1, scrollTop))
    }
    // Pictures that load late push down everything below them.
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
