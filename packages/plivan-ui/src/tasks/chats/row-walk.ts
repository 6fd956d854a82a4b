import {
  type FocusEvent,
  type KeyboardEvent,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { flushSync } from 'react-dom'
import { nextPlace } from '../../kit/watch/next-place.ts'

/**
 * Makes a list of rows a single tab stop: Tab enters at the row opened last and then leaves the
 * list, and the arrow keys move between rows. `keys` lists the rows in order, including those that
 * are not rendered; `data-row` gives each row its key. The row of `stop` must always be rendered,
 * and only its controls may be reachable by Tab.
 */
export function useRowWalk(keys: readonly string[], openKey: string | null) {
  const list = useRef<HTMLDivElement>(null)
  /** The row that has the focus. */
  const [held, setHeld] = useState<string | null>(null)
  const heldPlace = useRef(0)
  const [lastOpen, setLastOpen] = useState(openKey)
  if (openKey !== null && openKey !== lastOpen) setLastOpen(openKey)
  const stop = [held, lastOpen].find((key) => key !== null && keys.includes(key)) ?? keys[0]

  const focusRow = (key: string | undefined) =>
    key !== undefined &&
    list.current
      ?.querySelector<HTMLElement>(`[data-row="${CSS.escape(key)}"] [data-row-link]`)
      ?.focus()

  useLayoutEffect(() => {
    const place = held === null ? -1 : keys.indexOf(held)
    if (place >= 0) heldPlace.current = place
    // The focused row has left the list, so the focus moves to the row in its place.
    else if (held !== null && document.activeElement === document.body) {
      focusRow(keys[Math.min(heldPlace.current, keys.length - 1)])
    }
  })

  const onClosed = useEffectEvent(() => {
    if (lastOpen !== null && document.activeElement === document.body) focusRow(stop)
  })
  useEffect(() => {
    if (openKey === null) onClosed()
  }, [openKey])

  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    const { key, target, currentTarget } = event
    // Keys pressed in a dialog that a row has opened also bubble up to here, although the dialog is
    // outside the list.
    if (!(target instanceof HTMLElement) || !currentTarget.contains(target)) return
    if (event.altKey || event.ctrlKey || event.metaKey || event.shiftKey) return
    if (key === ' ' && target.matches('[data-row-link]')) {
      event.preventDefault()
      if (!event.repeat) target.click()
    }
    if (held === null || key === 'ArrowLeft' || key === 'ArrowRight') return
    const next = nextPlace(key, keys.indexOf(held), keys.length)
    if (next === undefined) return
    event.preventDefault()
    // The next row may not be rendered yet.
    flushSync(() => setHeld(keys[next] ?? null))
    focusRow(keys[next])
  }

  return {
    stop,
    focusRow,
    /** Props for an element around the rows, which only handles keys and focus. */
    region: {
      role: 'presentation',
      ref: list,
      onKeyDown,
      onFocus({ target }: FocusEvent) {
        const row = target.closest<HTMLElement>('[data-row]')
        if (row) setHeld(row.dataset.row ?? null)
      },
      onBlur({ relatedTarget }: FocusEvent) {
        if (!list.current?.contains(relatedTarget)) setHeld(null)
      },
    },
  }
}
