import { useEffect, useState } from 'react'

/**
 * Videos pause this long after the last sign of use. On some machines the processor draws them,
 * which keeps one of its cores busy.
 */
const REST_AFTER_MS = 30_000
const SIGNS = ['pointermove', 'pointerdown', 'keydown', 'wheel', 'focus'] as const

/** False once the window has not been used for a while, or another one has the focus. */
export function useWindowInUse() {
  const [watched, setWatched] = useState(true)
  useEffect(() => {
    const ending = new AbortController()
    const { signal } = ending
    let timer: ReturnType<typeof setTimeout> | undefined
    const rest = () => setWatched(false)
    function wake() {
      setWatched(true)
      clearTimeout(timer)
      timer = setTimeout(rest, REST_AFTER_MS)
    }
    wake()
    for (const sign of SIGNS) addEventListener(sign, wake, { signal, passive: true })
    addEventListener('blur', rest, { signal })
    return () => {
      ending.abort()
      clearTimeout(timer)
    }
  }, [])
  return watched
}
