import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import { useCallback, useEffect, useMemo, useState } from 'react'
import { errorMessage, isPlivanApiError } from '../../core/errors/api-error.ts'
import { useReadWhenBack } from '../../core/reads/use-read-when-back.ts'

export type Remote<Data> =
  | { state: 'loading' }
  | { state: 'ready'; data: Data }
  | { state: 'error'; message: string; code?: ErrorCode }

const LOADING = { state: 'loading' } as const

/**
 * Reads something for as long as a part of a page is shown. `read` must stay the same function until
 * something else is to be read. `fallback` is the text of a failure without words of its own.
 */
export function useRemote<Data extends object>(
  read: (signal: AbortSignal) => Promise<Data>,
  fallback: string,
) {
  const [attempt, setAttempt] = useState(0)
  const [settled, setSettled] = useState<{ run: object; remote: Remote<Data> }>()
  // Every run has an object of its own, by which its outcome is told from an earlier one's.
  const run = useMemo(() => ({ read, fallback, attempt }), [read, fallback, attempt])
  useEffect(() => {
    const ending = new AbortController()
    const settle = (remote: Remote<Data>) => {
      if (!ending.signal.aborted) setSettled({ run, remote })
    }
    run.read(ending.signal).then(
      (data) => settle({ state: 'ready', data }),
      (error: unknown) =>
        settle({
          state: 'error',
          message: errorMessage(error, run.fallback),
          ...(isPlivanApiError(error) && { code: error.code }),
        }),
    )
    return () => ending.abort()
  }, [run])
  const remote: Remote<Data> = settled?.run === run ? settled.remote : LOADING
  const reload = useCallback(() => setAttempt((count) => count + 1), [])
  useReadWhenBack(remote.state === 'error', reload)
  return { remote, reload }
}
