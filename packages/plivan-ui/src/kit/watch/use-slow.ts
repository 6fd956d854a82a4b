import { useEffect, useState } from 'react'

/** After this time, a page explains what it is waiting for and offers a way out. */
const SLOW_MS = 8000

/** True once the wait has lasted long enough for the page to explain it. */
export function useSlow(waiting: boolean) {
  const [slow, setSlow] = useState(false)
  useEffect(() => {
    if (!waiting) return
    const timer = setTimeout(() => setSlow(true), SLOW_MS)
    return () => {
      clearTimeout(timer)
      setSlow(false)
    }
  }, [waiting])
  return slow
}
