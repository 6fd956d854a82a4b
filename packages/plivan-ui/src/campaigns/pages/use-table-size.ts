import { useRef } from 'react'
import { useBoxSize } from '../../kit/watch/box-size.ts'

/** Below this width a table has smaller columns, which leaves the names whole. */
const SMALL_PX = 1040
/** Below this one, as beside the assistant, it says only what the names need room for. */
const TIGHT_PX = 900

export type TableSize = 'wide' | 'small' | 'tight'

export function useTableSize() {
  const frame = useRef<HTMLDivElement>(null)
  const { width } = useBoxSize(frame)
  const size: TableSize = width < TIGHT_PX ? 'tight' : width < SMALL_PX ? 'small' : 'wide'
  return { frame, size }
}
