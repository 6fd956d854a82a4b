import { useState } from 'react'

/** What a dialog is about. It stays in sight while the dialog closes, when nothing is there any more. */
export function useLastShown<Thing>(thing: Thing) {
  const [last, setLast] = useState(thing)
  if (thing && thing !== last) setLast(thing)
  return thing || last
}
