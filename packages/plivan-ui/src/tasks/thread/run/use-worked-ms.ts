import { useEffect, useState } from 'react'
import type { WorkingTime } from './working-time.ts'

const SECOND_MS = 1000

/** The time that a run has worked, redrawn exactly when its seconds turn over. */
export function useWorkedMs({ workedMs, since }: WorkingTime) {
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    if (since === null) return undefined
    let timer: ReturnType<typeof setTimeout> | undefined
    const wait = () => {
      const shown = workedMs + Math.max(Date.now() - since, 0)
      timer = setTimeout(tick, SECOND_MS - (shown % SECOND_MS))
    }
    const tick = () => {
      setNow(Date.now())
      wait()
    }
    /** Timers are late while the window cannot be seen. */
    const onSight = () => {
      if (document.hidden) return
      clearTimeout(timer)
      tick()
    }
    wait()
    document.addEventListener('visibilitychange', onSight)
    return () => {
      clearTimeout(timer)
      document.removeEventListener('visibilitychange', onSight)
    }
  }, [since, workedMs])
  return workedMs + (since === null ? 0 : Math.max(now - since, 0))
}
