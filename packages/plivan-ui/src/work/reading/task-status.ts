import {
  atMetaLimit,
  type TicketExecution,
  waitsBehindOwnRuns,
  waitsForMeta,
  waitsForPlanner,
} from '@plivan/contract/records/execution.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { summaryOfSnapshot } from '../../core/store/summary-of-snapshot.ts'
import { EMPTY_TASK, type TaskRecord } from '../record/task-record.ts'
import { statusOfCard, still, type TaskStatus } from './chat-status.ts'
import type { JobRow } from './job-rows.ts'
import { TASK_STATUS_COPY as COPY } from './status-copy.ts'

/** The status of an opened chat. It also names what a queued run waits for. */
export function taskStatus(
  snapshot: TicketSnapshot,
  record: TaskRecord = EMPTY_TASK,
  jobs: readonly JobRow[] = [],
): TaskStatus {
  const { savedToData } = record
  const waiting = waitingText(snapshot.ticket.execution)
  const status = statusOfCard(summaryOfSnapshot(snapshot), { record, savedToData, waiting })
  const isLimited = jobs.some(({ ticket }) => ticket && atMetaLimit(ticket.execution))
  return status.state === 'running' && isLimited
    ? still('metaLimit', 'need', COPY.jobMetaLimit)
    : status
}

function waitingText(execution: TicketExecution) {
  if (waitsForMeta(execution)) return COPY.waitingForMeta
  if (waitsForPlanner(execution)) return COPY.waitingForPlanner
  return waitsBehindOwnRuns(execution) ? COPY.waitingBehindOwn : COPY.waitingForSlot
}
