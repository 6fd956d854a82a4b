import { creditsAdapter } from '../../account/entry/credits.ts'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import type { Job } from '../../work/jobs/job.ts'
import { taskEvents } from '../../work/reading/chat-events.ts'
import { unreadIn } from '../../work/reading/unread-in.ts'
import { startRun } from '../../work/start/start-run.ts'
import { planOfRun } from '../model/plans/plan-kind.ts'
import { creditsToRun } from '../plan/execute-plan.ts'
import { hasPlanAsShown } from '../plan/plan-as-shown.ts'

type Known = Pick<AccountData, 'tickets' | 'snapshots'>

/**
 * What another try costs, in credits, or null before the chat has been read. A run that still holds
 * credits costs only what was refunded.
 */
export function tryAgainCost(id: string, { tickets, snapshots }: Known) {
  const execution = tickets[id]?.execution
  // If no run has failed, the planning did, which costs nothing.
  if (execution?.status !== 'failed') return 0
  const chat = snapshots[id]
  if (!chat) return null
  const plan = planOfRun(chat.plans, chat.ticket.adChange)
  return plan ? creditsToRun(plan, execution) : 0
}

/** Runs failed work again. Returns false if it did not start, and throws if the server refuses. */
export async function tryAgainJob({ id, kind, source, count, title }: Job) {
  if (lockHolds('make', 'generating_retry')) return false
  const { tickets, markRead } = usePlivan.getState()
  const cost = tryAgainCost(id, usePlivan.getState())
  // The operator has not seen a price yet.
  if (cost === null) return false
  const report = taskEvents(id)
  const told = (outcome: string, error?: unknown) =>
    report('generating_job_retried', {
      job_kind: kind,
      job_source: source,
      count,
      cost_credits: cost,
      outcome,
      error_code: errorCodeOf(error),
    })

  if (!creditsAdapter.get().can(cost)) {
    useUiStore.getState().openBuyCredits('generating_retry', cost)
    told('insufficient_credits')
    return false
  }
  try {
    // If no run has failed, the planning did.
    if (tickets[id]?.execution.status === 'failed') {
      if (!(await hasPlanAsShown(id))) return false
      if ((await startRun(id)) === 'short_of_credits') {
        told('insufficient_credits')
        return false
      }
    } else usePlivan.getState().setSnapshot(await api.tickets.retryAnalysis(id))
  } catch (error) {
    told('refused', error)
    throw error
  }
  told('started')
  void creditsAdapter.get().spend(cost, title)
  for (const unreadId of unreadIn(id, usePlivan.getState())) void markRead(unreadId)
  return true
}
