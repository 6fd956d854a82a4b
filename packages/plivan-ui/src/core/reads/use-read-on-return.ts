import { useEffect } from 'react'
import { onReturn } from './on-return.ts'

/** The reads in use, each with the number of components that use it. */
const wanted = new Map<() => unknown, number>()

/**
 * Reads again when the operator comes back to the window, as queries do automatically. Pass a
 * stable function, so that it runs only once for all components that use it.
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
