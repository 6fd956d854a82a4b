import { startTimer } from '../../../core/analytics/timer.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { pause } from '../../../lib/pause.ts'
import { MINUTE } from '../../../lib/times.ts'
import { hasLivePlan } from '../plan-rules.ts'

const SESSION_POLL_MS = 2000
const SESSION_WAIT_MS = MINUTE

/** Resolves to the session once it has a live plan, or to null when that takes too long. */
export async function awaitLivePlan() {
  const elapsed = startTimer()
  for (;;) {
    await usePlivan.getState().refreshSession()
    const { session } = usePlivan.getState()
    if (hasLivePlan(session)) return session
    if (!session || elapsed() >= SESSION_WAIT_MS) return null
    await pause(SESSION_POLL_MS)
  }
}
