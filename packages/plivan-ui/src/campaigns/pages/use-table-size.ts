import { useRef } from 'react'
import { useBoxSize } from '../../kit/watch/box-size.ts'

/** Below this width, a table has narrower columns, so that the names still fit. */
const SMALL_PX = 1040
/**
 * Below this width, for example next to the assistant, a table also drops some labels to make room
 * for the names.
 */
const TIGHT_PX = 900

export type TableSize = 'wide' | 'small' | 'tight'

export function useTableSize() {
  const frame = useRef<HTMLDivElement>(null)
  const { width } = useBoxSize(frame)
  const size: TableSize = width < TIGHT_PX ? 'tight' : width < SMALL_PX ? 'small' : 'wide'
  return { frame, size }
}
