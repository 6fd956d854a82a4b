import { useRef } from 'react'
import { useBoxSize } from '../../kit/watch/box-size.ts'

/** Below this width a table has smaller columns, which leaves the names whole. */
const SMALL_PX = 1040
/** Below this one, as beside the assistant, it says only what the names need room for. */
const TIGHT_PX = 900

export function useSmallTable() {
  const frame = useRef<HTMLDivElement>(null)
  const { width } = useBoxSize(frame)
  return { frame, small: width < SMALL_PX, tight: width < TIGHT_PX }
}
