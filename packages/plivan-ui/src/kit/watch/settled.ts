import { startTransition, useEffect, useState } from 'react'

/** While a list scrolls fast, its next row comes sooner than this. */
const SETTLED_MS = 200

const waiting = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined

/**
 * False until no further component that asks has been drawn for a moment. Lists of thousands leave
 * out what nobody sees at first, so that rows that only pass by cost less.
 */
export function useSettled() {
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
