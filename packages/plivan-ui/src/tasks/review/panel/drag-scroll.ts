import { type RefObject, useEffect } from 'react'

/** In px. A mouse moves less than this during a click. */
const DRAG_SCROLL_THRESHOLD_PX = 5
/** In these elements, dragging selects text or seeks in a video. */
const NO_DRAG = 'input, textarea, select, [contenteditable=true], video[controls]'

/** Lets the mouse drag a strip that scrolls sideways, as touch and pen already can. */
export function useDragScroll(row: RefObject<HTMLElement | null>) {
  useEffect(() => (row.current ? dragScroll(row.current) : undefined), [row])
}

function dragScroll(track: HTMLElement) {
  let grip: { pointerId: number; x: number; left: number } | null = null
  let dragging = false
  /** Whether to ignore the next click: the release that ends a drag must not open a tile. */
  let swallows = false
  let letGo: ReturnType<typeof setTimeout> | undefined

  function end() {
    grip = null
    if (!dragging) return
    dragging = false
    delete track.dataset.dragging
    swallows = true
    clearTimeout(letGo)
    letGo = setTimeout(() => (swallows = false))
  }

  const stop = new AbortController()
  const { signal } = stop
  const listen = <Name extends keyof HTMLElementEventMap>(
    name: Name,
    listener: (event: HTMLElementEventMap[Name]) => void,
    capture = false,
  ) => track.addEventListener(name, listener, { signal, capture })

  listen('pointerdown', ({ target, pointerType, button, pointerId, clientX }) => {
    end()
    swallows = false
    const isHeld = target instanceof Element && target.closest(NO_DRAG) !== null
    if (pointerType !== 'mouse' || button !== 0 || isHeld) return
    grip = { pointerId, x: clientX, left: track.scrollLeft }
  })
  listen('pointermove', ({ pointerId, buttons, clientX }) => {
    if (grip?.pointerId !== pointerId) return
    // The button was released outside the window.
    if ((buttons & 1) === 0) return end()
    const way = clientX - grip.x
    if (!dragging) {
      const canScroll = track.scrollWidth > track.clientWidth
      if (Math.abs(way) < DRAG_SCROLL_THRESHOLD_PX || !canScroll) return
      dragging = true
      track.dataset.dragging = ''
      track.setPointerCapture(pointerId)
    }
    track.scrollLeft = grip.left - way
  })
  listen('pointerup', end)
  listen('pointercancel', end)
  listen('dragstart', (event) => event.preventDefault())
  listen(
    'click',
    (event) => {
      if (!swallows) return
      swallows = false
      event.preventDefault()
      event.stopPropagation()
    },
    true,
  )
  return () => {
    stop.abort()
    clearTimeout(letGo)
    delete track.dataset.dragging
  }
}
