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
 * Makes a list of rows one stop for the keyboard: Tab leads to the row opened last and out again, the arrow
 * keys from row to row. `keys` names the rows in order, also those that are not drawn; `data-row`
 * gives each its key. The row of `stop` is drawn wherever it is, and its controls alone are reached
 * by Tab.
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
    // The row has left the list, and the focus was lost with it.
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
    // A dialog that a row has opened stands elsewhere, but its keys arrive here as well.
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
    // The next row may not be drawn yet.
    flushSync(() => setHeld(keys[next] ?? null))
    focusRow(keys[next])
  }

  return {
    stop,
    focusRow,
    /** For an element around the rows, which only hears of keys and of the focus. */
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
