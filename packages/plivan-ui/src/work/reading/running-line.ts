import {
  type TicketExecution,
  waitsBehindOwnRuns,
  waitsForMeta,
  waitsForPlanner,
} from '@plivan/contract/records/execution.ts'
import type { AnalysisWait } from '@plivan/contract/records/request.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { MINUTE } from '../../lib/times.ts'
import { WAITING_COPY as COPY } from './waiting-copy.ts'

/** What a run is doing, in one line, or an empty string. */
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

/** When the service asks Meta again, and the number of that attempt. */
export type MetaSchedule = Omit<AnalysisWait, 'reason'>

export const runSchedule = (run: TicketExecution): MetaSchedule => ({
  notBefore: run.queueNotBefore ?? null,
  try: run.queueTry ?? null,
  tryMax: run.queueTryMax ?? null,
})

/** "Waiting for Meta · checking again in 2 min (try 2 of 4)" */
export function metaWaitLabel(schedule: MetaSchedule, now: number) {
  const { notBefore, try: attempt, tryMax } = schedule
  const label = [COPY.pendingMeta, checkingAgain(notBefore, now)].filter(Boolean).join(' · ')
  return attempt !== null && tryMax !== null ? `${label} ${COPY.metaTry(attempt, tryMax)}` : label
}

function checkingAgain(notBefore: string | null, now: number) {
  const left = Date.parse(notBefore ?? '') - now
  if (Number.isNaN(left)) return null
  if (left <= 0) return COPY.checkingAgainNow
  return left < MINUTE ? COPY.checkingAgainSoon : COPY.checkingAgainIn(Math.ceil(left / MINUTE))
}
