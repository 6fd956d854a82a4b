import { useEffect, useEffectEvent, useState } from 'react'
import { LIBRARY_SEARCH_DEBOUNCE_MS } from '../library-constants.ts'

/**
 * The text of a search field. The search starts after a pause in typing, or as soon as the field
 * loses the focus.
 */
export function useSearchBox(value: string, onCommit: (text: string) => void) {
  const [typed, setTyped] = useState(value)
  const [known, setKnown] = useState(value)
  const [isWaiting, setWaiting] = useState(false)

  function leave() {
    if (!isWaiting) return
    setWaiting(false)
    onCommit(typed.trim())
  }
  const begin = useEffectEvent(leave)

  useEffect(() => {
    if (!isWaiting) return
    const timer = setTimeout(() => begin(), LIBRARY_SEARCH_DEBOUNCE_MS)
    return () => clearTimeout(timer)
  }, [isWaiting, typed])

  // The search was changed elsewhere. The field adopts it unless the operator is typing.
  if (value !== known) {
    setKnown(value)
    if (!isWaiting && typed.trim() !== value) setTyped(value)
  }

  function type(text: string) {
    setTyped(text)
    setWaiting(true)
  }
  return { typed, type, leave }
}
