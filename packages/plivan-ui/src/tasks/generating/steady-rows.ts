import { type PointerEvent, useLayoutEffect, useMemo, useRef, useState } from 'react'
import type { Job } from '../../work/jobs/job.ts'

interface Pointed {
  row: HTMLElement
  /** The row's distance from the visible top of the list, in px. */
  top: number
}

/**
 * Keeps the row under the pointer in place, so that a press never hits a different row than
 * intended. New rows are added at the end until the pointer leaves the list.
 */
export function useSteadyRows(jobs: readonly Job[]) {
  const list = useRef<HTMLDivElement>(null)
  const [order, setOrder] = useState<readonly string[] | null>(null)
  const pointed = useRef<Pointed | null>(null)
  const rows = useMemo(() => (order ? inOrder(jobs, order) : jobs), [jobs, order])

  const measure = (row: HTMLElement | null | undefined) => {
    const scrolled = list.current?.scrollTop ?? 0
    pointed.current = row ? { row, top: row.offsetTop - scrolled } : null
  }

  // Rows above may have been resized or removed.
  useLayoutEffect(() => {
    const { row, top } = pointed.current ?? {}
    if (list.current && row?.isConnected && top !== undefined) {
      list.current.scrollTop = row.offsetTop - top
    }
  }, [jobs])

  return {
    list,
    rows,
    handlers: {
      onPointerEnter: () => setOrder(jobs.map(({ id }) => id)),
      onPointerLeave() {
        setOrder(null)
        pointed.current = null
      },
      onPointerMove: ({ target }: PointerEvent) =>
        measure(target instanceof Element ? target.closest('li') : null),
      onScroll: () => measure(pointed.current?.row),
    },
  }
}

/** The jobs in an earlier order, followed by the new ones, the latest last. */
function inOrder(jobs: readonly Job[], order: readonly string[]) {
  const places = new Map(order.map((id, place) => [id, place]))
  const placeOf = ({ id }: Job) => places.get(id) ?? Infinity
  const known = jobs.filter(({ id }) => places.has(id)).sort((a, b) => placeOf(a) - placeOf(b))
  const added = jobs.filter(({ id }) => !places.has(id))
  return [...known, ...added.toReversed()]
}
