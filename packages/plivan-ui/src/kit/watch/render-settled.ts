import { startTransition, useEffect, useState } from 'react'

/** While a list scrolls fast, new rows appear at shorter intervals than this. */
const SETTLED_MS = 200

const waiting = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined

/**
 * Returns false until no new component has called this hook for a moment. Long lists render hidden
 * parts only then, so that rows that merely scroll past cost less.
 */
export function useRenderSettled() {
  const [settled, setSettled] = useState(false)
  useEffect(() => {
    const settle = () => setSettled(true)
    waiting.add(settle)
    clearTimeout(timer)
    timer = setTimeout(settleAll, SETTLED_MS)
    return () => {
      waiting.delete(settle)
      if (waiting.size === 0) clearTimeout(timer)
    }
  }, [])
  return settled
}

function settleAll() {
  startTransition(() => {
    for (const settle of waiting) settle()
  })
  waiting.clear()
}
