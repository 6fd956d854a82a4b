import { type PointerEvent as PressEvent, useEffect, useEffectEvent, useState } from 'react'
import { takeEscape } from '../layers/take-escape.ts'

/** In px. Smaller movements count as a press. */
export const DRAG_FROM = 4

interface PointerDrag<Grip, Draft> {
  /** Returns what the press grabs, or undefined to leave the press to the page. */
  grab: (event: PressEvent<HTMLElement>) => Grip | undefined
  /** Returns the draft for a distance from the press, in px, or undefined to cancel the drag. */
  drag: (grip: Grip, dx: number, dy: number) => Draft | undefined
  /** Called once, when the pointer is released. */
  commit: (draft: Draft) => void
}

interface Hold<Grip> {
  grip: Grip
  element: HTMLElement
  pointerId: number
  x: number
  y: number
}

/**
 * A drag shows a draft and changes nothing until the pointer is released. Escape cancels it.
 * Keyboard users need another way to do the same.
 */
export function usePointerDrag<Grip, Draft>({ grab, drag, commit }: PointerDrag<Grip, Draft>) {
  const [hold, setHold] = useState<Hold<Grip> | null>(null)
  const [draft, setDraft] = useState<Draft>()
  const draftOf = useEffectEvent(drag)
  const onCommit = useEffectEvent(commit)

  useEffect(() => {
    if (!hold) return
    let dragging = false

    /** Returns the draft for the pointer's position, or undefined while this may still be a press. */
    function follow({ clientX, clientY }: PointerEvent) {
      if (!hold) return
      const [dx, dy] = [clientX - hold.x, clientY - hold.y]
      if (!dragging && Math.max(Math.abs(dx), Math.abs(dy)) < DRAG_FROM) return
      // The pointer is captured only now, so that a press on an inner element still counts as a
      // click there.
      if (!dragging) hold.element.setPointerCapture(hold.pointerId)
      dragging = true
      return draftOf(hold.grip, dx, dy)
    }
    const stopListening = listenTo(hold.pointerId, {
      pointermove(event) {
        const next = follow(event)
        if (dragging && next === undefined) setHold(null)
        setDraft(next)
      },
      pointerup(event) {
        const result = follow(event)
        if (dragging) swallowClick()
        setHold(null)
        if (result !== undefined) onCommit(result)
      },
      pointercancel: () => setHold(null),
    })
    const stopEscape = takeEscape(() => setHold(null))
    return () => {
      stopListening()
      stopEscape()
      setDraft(undefined)
    }
  }, [hold])

  return {
    draft,
    onPointerDown: (event: PressEvent<HTMLElement>) => {
      if (hold || !event.isPrimary || event.button !== 0) return
      const grip = grab(event)
      if (grip === undefined) return
      const { currentTarget: element, pointerId, clientX: x, clientY: y } = event
      setHold({ grip, element, pointerId, x, y })
    },
    /** Returns whether there was a drag to cancel. */
    cancel: () => {
      setHold(null)
      return hold !== null
    },
  }
}

type PointerHandlers = Record<
  'pointermove' | 'pointerup' | 'pointercancel',
  (event: PointerEvent) => void
>

function listenTo(pointerId: number, handlers: PointerHandlers) {
  const stop = new AbortController()
  for (const name of ['pointermove', 'pointerup', 'pointercancel'] as const) {
    const listener = (event: PointerEvent) => {
      if (event.pointerId === pointerId) handlers[name](event)
    }
    window.addEventListener(name, listener, { signal: stop.signal })
  }
  return () => stop.abort()
}

/** The browser also fires a click at the end of a drag, on whichever element is there. */
function swallowClick() {
  const stop = new AbortController()
  const swallow = (event: Event) => {
    event.preventDefault()
    event.stopPropagation()
  }
  window.addEventListener('click', swallow, { capture: true, signal: stop.signal })
  // The click, if any, follows immediately.
  setTimeout(() => stop.abort())
}
