import { useEffect, useState } from 'react'

/**
 * Videos pause after this long without input. Some machines render video on the processor, which
 * keeps one core busy.
 */
const REST_AFTER_MS = 30_000
const SIGNS = ['pointermove', 'pointerdown', 'keydown', 'wheel', 'focus'] as const

/** False if the window has not been used for a while or another window has the focus. */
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
