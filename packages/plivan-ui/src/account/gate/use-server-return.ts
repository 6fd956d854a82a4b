import { useEffect } from 'react'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { createBackoff } from '../../core/events/backoff.ts'

/** Calls `goOn` as soon as the server answers again. */
export function useServerReturn(goOn: () => Promise<unknown>) {
  useEffect(() => {
    let stopped = false
    const look = createBackoff(async () => {
      const isBack = await api.session().then(() => true, isAnswer)
      if (stopped) return
      if (isBack) void goOn()
      else look.schedule()
    })
    look.schedule()
    return () => {
      stopped = true
      look.reset()
    }
  }, [goOn])
}

/** A refusal because the session has ended also proves that the server is back. */
const isAnswer = (error: unknown) =>
  isPlivanApiError(error) && (error.status === 401 || error.status === 403)
