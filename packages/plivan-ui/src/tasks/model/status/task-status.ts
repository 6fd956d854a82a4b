import {
  atMetaLimit,
  type TicketExecution,
  waitsBehindOwnRuns,
  waitsForMeta,
  waitsForPlanner,
} from '@plivan/contract/records/execution.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { summaryOfSnapshot } from '../../../core/store/summary-of-snapshot.ts'
import { openPlan } from '../../../core/store/ticket-needs.ts'
import type { JobRow } from '../jobs/job-rows.ts'
import { statusOfCard, still, type TaskStatus } from './chat-status.ts'
import { TASK_STATUS_COPY as COPY } from './status-copy.ts'
import { EMPTY_TASK, roundApproved, type TaskRecord } from './task-record.ts'

/** The status of an opened chat. It also names what a queued run waits for. */
export function taskStatus(
  snapshot: TicketSnapshot,
  record: TaskRecord = EMPTY_TASK,
  jobs: readonly JobRow[] = [],
): TaskStatus {
  const { execution } = snapshot.ticket
  const card = summaryOfSnapshot(snapshot)
  const status = statusOfCard(card, {
    approved: roundApproved(card, record) || isApproved(openPlanOf(snapshot), record),
    savedToData: record.savedToData,
    waiting: waitingText(execution),
  })
  const isLimited = jobs.some(({ ticket }) => ticket && atMetaLimit(ticket.execution))
  return status.state === 'running' && isLimited
    ? still('metaLimit', 'need', COPY.jobMetaLimit)
    : status
}

const openPlanOf = ({ ticket: { execution }, requests, plans }: TicketSnapshot) =>
  openPlan({ requests, plans, execution })

const isApproved = (plan: ReturnType<typeof openPlanOf>, { approvedPlanId }: TaskRecord) =>
  plan !== null && (plan.status === 'approved' || plan.id === approvedPlanId)

function waitingText(execution: TicketExecution) {
  if (waitsForMeta(execution)) return COPY.waitingForMeta
  if (waitsForPlanner(execution)) return COPY.waitingForPlanner
  return waitsBehindOwnRuns(execution) ? COPY.waitingBehindOwn : COPY.waitingForSlot
}
