import { useEffect } from 'react'
import { onWindowFocus } from '../../lib/window-focus.ts'

/** The reads that parts of the pages want, each with how many want it. */
const wanted = new Map<() => void, number>()
let stopListening = () => {}

/**
 * Reads again when somebody comes back to the window, where queries do so by themselves. `read` must
 * stay the same function: however many parts of a page want it, it then runs once.
 */
export const useReadOnReturn = (read: () => void) =>
  useEffect(() => {
    if (wanted.size === 0) stopListening = onWindowFocus(readAll)
    wanted.set(read, (wanted.get(read) ?? 0) + 1)
    return () => {
      const left = (wanted.get(read) ?? 1) - 1
      if (left > 0) wanted.set(read, left)
      else wanted.delete(read)
      if (wanted.size === 0) stopListening()
    }
  }, [read])

function readAll() {
  for (const read of new Set(wanted.keys())) read()
}
