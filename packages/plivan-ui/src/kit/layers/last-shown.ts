import { useState } from 'react'

/**
 * Returns `thing`, or its last value once it is empty, so that a dialog keeps its content while it
 * closes.
 */
export function useLastShown<Thing>(thing: Thing) {
  const [last, setLast] = useState(thing)
  if (thing && thing !== last) setLast(thing)
  return thing || last
}
