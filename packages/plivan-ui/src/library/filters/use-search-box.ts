import { useEffect, useEffectEvent, useState } from 'react'
import { LIBRARY_SEARCH_DEBOUNCE_MS } from '../library-constants.ts'

/**
 * What is typed into the search, which begins after a pause, or at once when the operator turns to
 * something else.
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

  // Another search came from elsewhere. What the operator is typing stays.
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
