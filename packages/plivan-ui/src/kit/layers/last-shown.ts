import { useState } from 'react'

/**
 * Returns the thing, or the last one once it is gone, so that a dialog keeps its content while it
 * closes.
 */
export function useLastShown<Thing>(thing: Thing) {
  const [last, setLast] = useState(thing)
  if (thing && thing !== last) setLast(thing)
  return thing || last
}
