import type { Billing } from '@plivan/contract/records/billing.ts'
import { useCallback, useEffect, useState } from 'react'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { isAbortError } from '../../core/errors/abort.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { useReadWhenBack } from '../../core/reads/use-read-when-back.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'

export type BillingRead =
  | { status: 'loading' }
  | { status: 'ready'; billing: Billing }
  | { status: 'failed'; message: string; code: string | undefined }

const LOADING: BillingRead = { status: 'loading' }

/**
 * The server's billing answer, read anew after every change of plan and when news were missed. An
 * answer stays until the next one is there, so that the page does not jump.
 */
export function useBilling(wanted = true) {
  const changes = useUiStore((ui) => ui.billingChanged)
  const resyncs = usePlivan((state) => state.resyncs)
  const [attempt, setAttempt] = useState(0)
  const [read, setRead] = useState(LOADING)
  const reload = useCallback(() => {
    setRead((before) => (before.status === 'failed' ? LOADING : before))
    setAttempt((count) => count + 1)
  }, [])

  useEffect(() => {
    if (!wanted) return
    const leaving = new AbortController()
    api.billing(leaving.signal).then(
      (billing) => leaving.signal.aborted || setRead({ status: 'ready', billing }),
      (error: unknown) => {
        if (isAbortError(error)) return
        setRead({ status: 'failed', message: errorMessage(error), code: errorCodeOf(error) })
      },
    )
    return () => leaving.abort()
  }, [wanted, changes, resyncs, attempt])

  useReadWhenBack(read.status === 'failed', reload)
  return { read, reload }
}

export const visibleBilling = (read: BillingRead) =>
  read.status === 'ready' && read.billing.visible ? read.billing : null
