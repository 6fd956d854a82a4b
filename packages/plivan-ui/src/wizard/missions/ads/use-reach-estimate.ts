import type { ReachEstimate } from '@plivan/contract/records/meta-account.ts'
import type { ReachEstimateRequest } from '@plivan/contract/records/meta-write.ts'
import { useEffect, useEffectEvent, useState } from 'react'
import { api } from '../../../core/api/api.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'

/** Waits this long after a change, so that several changes in a row ask Meta only once. */
const REACH_ESTIMATE_DELAY_MS = 400

type Settled = { status: 'ready'; estimate: ReachEstimate } | { status: 'error'; error: string }

export type EstimateState =
  | { status: 'idle' }
  /** `before` is the previous estimate, which is shown until the new one arrives. */
  | { status: 'loading'; before?: ReachEstimate }
  | Settled

/** Meta's estimate of how many people the current choices would reach. */
export function useReachEstimate(
  input: ReachEstimateRequest | undefined,
  delayMs = REACH_ESTIMATE_DELAY_MS,
): EstimateState {
  const key = input && JSON.stringify(input)
  const [answer, setAnswer] = useState<{ key: string; settled: Settled }>()

  const ask = useEffectEvent(async (asked: string, signal: AbortSignal) => {
    if (!input) return
    const settled = await api.meta.reachEstimate(input, signal).then(
      (estimate): Settled => ({ status: 'ready', estimate }),
      (error: unknown): Settled => ({ status: 'error', error: errorMessage(error) }),
    )
    if (!signal.aborted) setAnswer({ key: asked, settled })
  })
  useEffect(() => {
    if (!key) return
    const wait = new AbortController()
    const timer = setTimeout(() => void ask(key, wait.signal), delayMs)
    return () => {
      clearTimeout(timer)
      wait.abort()
    }
  }, [key, delayMs])

  if (!key) return { status: 'idle' }
  const { settled } = answer ?? {}
  if (settled && answer?.key === key) return settled
  return {
    status: 'loading',
    before: settled?.status === 'ready' ? settled.estimate : undefined,
  }
}
