import {
  type TicketExecution,
  waitsBehindOwnRuns,
  waitsForMeta,
  waitsForPlanner,
} from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { metaWaitLabel, runSchedule } from '../model/status/meta-wait.ts'
import { WAITING_COPY as COPY } from '../model/status/waiting-copy.ts'

/** What a run is doing, in one line, or an empty text. */
export function runningLine({ execution }: Pick<Ticket, 'execution'>, now: number) {
  if (waitsForMeta(execution)) return metaWaitLabel(runSchedule(execution), now)
  if (execution.status === 'pending_capacity')
    return pendingPill(execution).title ?? COPY.pendingTitle
  const step = execution.steps.find(({ key }) => key === execution.step)
  return execution.progress || step?.label || ''
}

export const runningBadge = ({ execution }: Pick<Ticket, 'execution'>) =>
  execution.status === 'pending_capacity'
    ? ({ label: pendingPill(execution).label, tone: 'amber' } as const)
    : ({ label: COPY.executing, tone: 'blue' } as const)

interface PendingPill {
  kind: 'pending'
  tone: 'amber'
  label: string
  /** Explains the label. */
  title?: string
}

/** The pill of a run that waits for its turn. */
export function pendingPill(execution: TicketExecution | null): PendingPill {
  const pill = { kind: 'pending', tone: 'amber' } as const
  if (execution && waitsForMeta(execution)) return { ...pill, label: COPY.pendingMeta }
  if (execution && waitsForPlanner(execution)) {
    return { ...pill, label: COPY.pendingPlanner, title: COPY.pendingPlannerTitle }
  }
  if (execution && waitsBehindOwnRuns(execution)) {
    return { ...pill, label: COPY.pendingBehindOwn, title: COPY.pendingBehindOwnTitle }
  }
  return { ...pill, label: COPY.pending(execution?.queuePosition ?? null) }
}
