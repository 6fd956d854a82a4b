import { type RefObject, useEffect, useRef } from 'react'

const LAYERS = ['dialog', 'alertdialog', 'menu', 'listbox', 'search']
  .map((role) => `[role=${role}][data-state=open]`)
  .join()
/** Inline sheets are part of the page. */
const OVER_PAGE = `:is(${LAYERS}):not([data-placement=inline])`

/** Whether a dialog, a menu or a list is open above the element, or the element itself is hidden. */
export const isLayerOver = (element: Element) =>
  !element.checkVisibility({ visibilityProperty: true }) ||
  [...document.querySelectorAll(LAYERS)].some((layer) => !layer.contains(element))

/** The operator counts as typing for this long after a key press. */
const TYPING_MS = 1000

interface Point {
  x: number
  y: number
}

/**
 * For content that opens automatically at a place on the page. The returned function runs an action
 * as soon as the operator is not busy there, possibly immediately: no dialog, menu or list is open,
 * nothing is being typed, and neither the pointer nor the focus is at the place. It returns a
 * function that cancels the action.
 */
export function useWhenFree(place: RefObject<Element | null>) {
  const pointer = useRef<Point | null>(null)
  const typedAt = useRef(-TYPING_MS)
  useEffect(() => {
    const type = () => void (typedAt.current = performance.now())
    const follow = ({ clientX: x, clientY: y }: PointerEvent) => void (pointer.current = { x, y })
    const leave = () => void (pointer.current = null)
    // Uses the capture phase, so that a waiting action already sees the new state.
    window.addEventListener('keydown', type, true)
    window.addEventListener('pointermove', follow, true)
    document.documentElement.addEventListener('pointerleave', leave)
    return () => {
      window.removeEventListener('keydown', type, true)
      window.removeEventListener('pointermove', follow, true)
      document.documentElement.removeEventListener('pointerleave', leave)
    }
  }, [])

  return function whenFree(action: () => void) {
    const isFree = () =>
      document.querySelector(OVER_PAGE) === null &&
      !isBusy(place.current?.getBoundingClientRect(), pointer.current)
    const waiting = new AbortController()
    const observer = new MutationObserver(look)
    let timer: ReturnType<typeof setTimeout> | undefined
    function stop() {
      clearTimeout(timer)
      waiting.abort()
      observer.disconnect()
    }
    function look() {
      const typing = typedAt.current + TYPING_MS - performance.now()
      clearTimeout(timer)
      if (typing > 0) {
        timer = setTimeout(look, typing)
        return
      }
      if (!isFree()) return
      stop()
      action()
    }

    observer.observe(document.body, { childList: true, subtree: true })
    for (const type of ['pointermove', 'focusin', 'focusout']) {
      window.addEventListener(type, look, { signal: waiting.signal })
    }
    look()
    return stop
  }
}

function isBusy(place: DOMRect | undefined, pointer: Point | null) {
  if (!place) return false
  const { left, right, top, bottom } = place
  if (pointer && pointer.x > left && pointer.x < right && pointer.y > top && pointer.y < bottom) {
    return true
  }
  // `:focus-visible` excludes a clicked button, which keeps the focus but is no longer in use.
  const used = document.querySelector<HTMLElement>(':focus-visible')
  if (!used || used.tabIndex < 0) return false
  const at = used.getBoundingClientRect()
  return at.right > left && at.left < right && at.bottom > top && at.top < bottom
}
