import { useSyncExternalStore } from 'react'
import { track } from '../../core/analytics/track.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { subscribeWith } from '../../kit/watch/now.ts'
import { useOnboardingGate } from '../gate/gate-store.ts'
import { type OnboardingRecord, readOnboarding } from '../gate/onboarding-record.ts'
import { lookingAround } from '../plans/plan-rules.ts'

/** The reasons shown when an action needs a plan. */
export const LOCK_WHY = {
  ad: 'Pick a plan to make this ad.',
  make: 'Pick a plan to make this.',
  creative: 'Pick a plan to make a new creative.',
  publish: 'Pick a plan to publish your ads.',
  edit: 'Pick a plan to edit your videos.',
  credits: 'Pick a plan to get your credits.',
}

export type LockReason = keyof typeof LOCK_WHY

/**
 * Every action that makes, publishes, edits or buys calls this first. When it returns true, it has
 * opened the plans instead, and the caller stops.
 */
export function lockHolds(reason: LockReason, entryPoint?: string) {
  if (!lockedNow()) return false
  track('plan_lock_hit', { lock_reason: reason, entry_point: entryPoint })
  openPlansFor(reason)
  return true
}

export const openPlansFor = (reason: LockReason) =>
  useUiStore.getState().openPlans('lock', { why: LOCK_WHY[reason], lockReason: reason })

/** True while the account can see everything but has no live plan. */
export function lockedNow() {
  const { sessionStatus, session } = usePlivan.getState()
  const { finishedHere } = useOnboardingGate.getState()
  return (
    sessionStatus === 'signed-in' &&
    lookingAround(session, recordOrHere(readOnboarding(), finishedHere))
  )
}

/**
 * Lets an account look around as soon as it has finished the start steps in this window, without
 * waiting for the stored record.
 */
export const recordOrHere = (
  record: Pick<OnboardingRecord, 'lookAround'> | null,
  finishedHere: boolean,
) => (finishedHere ? { lookAround: true } : record)

export const useLookAround = () => useSyncExternalStore(subscribe, lockedNow)

const CLOCK_MS = 5000

/** Also polls on a timer, since no event reports that a grace period has ended. */
function subscribe(listener: () => void) {
  const stops = [
    usePlivan.subscribe(listener),
    useOnboardingGate.subscribe(listener),
    getStateStore().subscribe(listener),
    subscribeWith(CLOCK_MS)(listener),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
