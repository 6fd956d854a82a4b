import { atMetaLimit } from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { freshPlan } from '../../core/store/ticket-needs.ts'
import type { TaskStatus } from '../../work/reading/chat-status.ts'
import { planOfRun } from '../model/plans/plan-kind.ts'

/**
 * What pressing the button does: approve a plan, run an approved one, continue a cancelled run, or
 * restart one that failed or reached Meta's limit.
 */
export type ApprovalStage = 'plan' | 'run' | 'continue' | 'again'

interface Approval {
  plan: Plan
  stage: ApprovalStage
}

/** The pending decision on a plan, or null. */
export function approvalOf(
  { ticket, plans, requests }: TicketSnapshot,
  { state }: Pick<TaskStatus, 'state'>,
): Approval | null {
  const { execution } = ticket
  const open = freshPlan({ plans, requests, execution })
  // After a product has changed, a new plan replaces one that was approved or could not start.
  const isNew = open?.status === 'proposed' && (state === 'approved' || state === 'failed')
  if (state === 'plan' || isNew) return open && { plan: open, stage: 'plan' }
  if (state === 'approved') return open && { plan: open, stage: 'run' }
  const ran = planOfRun(plans, ticket.adChange)
  // While a newer request is being planned, the earlier run cannot be continued.
  if (!ran || state === 'planning' || state === 'question') return null
  if (execution.status === 'cancelled') return { plan: ran, stage: 'continue' }
  const isStopped = execution.status === 'failed' || atMetaLimit(execution)
  return isStopped ? { plan: ran, stage: 'again' } : null
}
