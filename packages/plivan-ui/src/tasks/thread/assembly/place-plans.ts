import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { TaskRecord } from '../../../work/record/task-record.ts'
import { planOfRun } from '../../model/plans/plan-kind.ts'
import { timeOf } from '../../model/time-of.ts'
import { changeSaid } from '../../plan/change-said.ts'
import type { PlanView } from '../../plan/plan-card.tsx'
import type { Placed } from './thread-entry.ts'

/** Places each plan before its approval and before the run that followed it. */
export function placePlans({ ticket, plans }: TicketSnapshot, record: TaskRecord): Placed[] {
  const ran = planOfRun(plans, ticket.adChange)
  return plans.flatMap((plan) => {
    const madeAt = timeOf(plan.createdAt)
    const startedAt = timeOf(ticket.execution.startedAt)
    const isStarted = startedAt >= madeAt
    const approved = isApproved(plan, record) || (plan === ran && isStarted)
    const hasRun = approved && isStarted
    const times = [madeAt, timeOf(plan.approvedAt), hasRun ? startedAt : 0]
    const at = Math.min(...times.filter((time) => time > 0))
    const isLast = plan === plans.at(-1)
    const view = viewOf(plan, approved, { isLast, isPast: hasRun || !isLast })
    const said = view === 'replaced' ? null : changeSaid(plan.change)
    const key = `plan-${plan.id}`
    return [
      ...(said
        ? [{ at, entry: { kind: 'changeSaid', key: `changes-${plan.id}`, said, plan } as const }]
        : []),
      { at, entry: { kind: 'plan', key, plan, approved, view } as const },
    ]
  })
}

const isApproved = ({ id, status }: Plan, { approvedPlanId }: TaskRecord) =>
  status === 'approved' || (status === 'proposed' && id === approvedPlanId)

interface PlanPlace {
  isLast: boolean
  isPast: boolean
}

function viewOf({ status }: Plan, approved: boolean, { isLast, isPast }: PlanPlace): PlanView {
  // The last plan stays readable while a new one is being made, and after the planning was stopped.
  if (status === 'superseded' || status === 'rejected') return isLast ? 'waiting' : 'replaced'
  if (!approved) return 'card'
  return isPast ? 'line' : 'waiting'
}
