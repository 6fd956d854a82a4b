import type { PlivanEvent } from '@plivan/contract/events.ts'
import type { ExecutionStatus, TicketExecution } from '@plivan/contract/records/execution.ts'
import { timeOf } from '../../model/time-of.ts'

/** How long a run has worked, excluding the time in which it waited. */
export type WorkingTime =
  /** The working time continues from `since`, in epoch milliseconds. */
  | { state: 'working'; workedMs: number; since: number }
  | { state: 'paused' | 'done'; workedMs: number; since: null }

const STATES: Partial<Record<ExecutionStatus, WorkingTime['state']>> = {
  queued: 'working',
  running: 'working',
  waiting_review: 'paused',
  waiting_input: 'paused',
  pending_capacity: 'paused',
  done: 'done',
  failed: 'done',
  cancelled: 'done',
}

type Turning = 'opens' | 'parks' | 'ends'

/** The events that start, pause or end a period of work. */
const TURNINGS: Partial<Record<string, Turning>> = {
  'execution.started': 'opens',
  // A run that continues after a review only reports its next step.
  'execution.progress': 'opens',
  'execution.queued': 'parks',
  'execution.pending': 'parks',
  'execution.waiting_input': 'parks',
  'execution.waiting_review': 'parks',
  'execution.completed': 'ends',
  'execution.failed': 'ends',
  'execution.cancelled': 'ends',
}

/** In milliseconds. Shorter working times are not shown. */
const LEAST_MS = 1000

/** How long the current attempt of a run has worked, or null if there is nothing to show. */
export function workingTime(
  execution: Pick<TicketExecution, 'status' | 'startedAt' | 'finishedAt' | 'attempts'>,
  events: readonly PlivanEvent[],
): WorkingTime | null {
  const state = STATES[execution.status]
  if (!state) return null
  // A queued run may still have the start time of its earlier work, which does not count.
  const start = execution.status === 'queued' ? 0 : timeOf(execution.startedAt)
  const finish = timeOf(execution.finishedAt)
  const stretches = stretchesOf(events, Math.max(execution.attempts, 1), finish)
  const { worked, openedAt, closedAt, lastAt } = stretches

  if (state === 'working') {
    const startsOpen = openedAt !== null && start > 0 && start >= closedAt
    const since =
      openedAt === null
        ? Math.max(start, closedAt)
        : startsOpen
          ? Math.min(openedAt, start)
          : openedAt
    return since > 0 ? { state, workedMs: worked, since } : null
  }
  const workedMs = worked + restOf()
  return workedMs >= LEAST_MS ? { state, workedMs, since: null } : null

  /**
   * The length of the period that no event has ended, or of the whole run if no event describes
   * one.
   */
  function restOf() {
    const isDone = state === 'done'
    if (openedAt !== null) {
      const end = isDone && finish >= openedAt ? finish : lastAt
      return Math.max(end - openedAt, 0)
    }
    return worked === 0 && isDone && start > 0 && finish >= start ? finish - start : 0
  }
}

function stretchesOf(events: readonly PlivanEvent[], attempt: number, finish: number) {
  const own = events
    .filter(({ type, payload }) => TURNINGS[type] && (payload.attempt ?? attempt) === attempt)
    .toSorted((a, b) => a.id - b.id)
  let [worked, closedAt, lastAt] = [0, 0, 0]
  let openedAt: number | null = null
  for (const event of own) {
    const at = timeOf(event.at)
    if (at === 0) continue
    lastAt = Math.max(lastAt, at)
    const turning = TURNINGS[event.type]
    if (turning === 'opens') {
      openedAt ??= Math.max(at, closedAt)
    } else if (openedAt !== null) {
      // The end of a run may be reported long after it happened.
      const end = turning === 'ends' && finish >= openedAt ? Math.min(at, finish) : at
      worked += Math.max(end - openedAt, 0)
      closedAt = Math.max(end, openedAt)
      openedAt = null
    }
  }
  return { worked, openedAt, closedAt, lastAt }
}
