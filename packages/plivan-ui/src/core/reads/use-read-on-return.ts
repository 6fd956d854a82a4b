import { useEffect } from 'react'
import { onReturn } from './on-return.ts'

/** The reads that parts of the pages want, each with how many want it. */
const wanted = new Map<() => unknown, number>()

/**
 * Reads again when somebody comes back to the window, where queries do so by themselves. `read` must
 * stay the same function: however many parts of a page want it, it then runs once.
 */
export const useReadOnReturn = (read: () => unknown) =>
  useEffect(() => {
    wanted.set(read, (wanted.get(read) ?? 0) + 1)
    return () => {
      const left = (wanted.get(read) ?? 1) - 1
      if (left > 0) wanted.set(read, left)
      else wanted.delete(read)
    }
  }, [read])

onReturn(() => {
  for (const read of new Set(wanted.keys())) read()
})
