import { atMetaLimit } from '@plivan/contract/records/execution.ts'
import type { Message } from '@plivan/contract/records/message.ts'
import { planningAtMetaLimit } from '@plivan/contract/records/request.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { Shop } from '../shop.ts'
import {
  isInFlight,
  latestRequest,
  freshPlan,
  type TicketFile,
  withMessage,
} from '../ticket-file.ts'
import { withLength } from './changing.ts'
import { failRun, type Failure, pauseRun } from './failing.ts'
import {
  approve,
  askOrPropose,
  followUp,
  planAgain,
  readRequestNow,
  type Reply,
  stopPlanning,
  takeAnswer,
} from './planning.ts'
import { changeDelivered, closeRound, review, type Review, switchMusic } from './reviewing.ts'
import { queueRun, retry, startRun, workOn } from './running.ts'
import { withTally } from './tally.ts'
import { notNow, type Turn, turn } from './turn.ts'

export interface ChangeDelivered {
  variantId: string
  message: string
  /** The video's present length. */
  seconds: number
}

/** What can happen to a chat or to one of its jobs. */
export type Input =
  /** Runs the next scheduled piece of work. */
  | { do: 'go on' }
  /** `told` contains what the planner gets in addition to the words. */
  | { do: 'write'; said: Partial<Message>; told?: JsonObject }
  | { do: 'answer'; reply: Reply }
  | { do: 'stop planning' }
  | { do: 'plan again' }
  | { do: 'approve'; userId: string | null }
  | { do: 'run' }
  | { do: 'pause' }
  | { do: 'review'; review: Review }
  /** Ends the round with the approved results, so that a new one can begin. */
  | { do: 'close round' }
  | ({ do: 'change delivered' } & ChangeDelivered)
  /** Switches a video to its file with or without music. */
  | { do: 'switch music'; variantId: string; on: boolean; film: string; url: string }
  /** Makes failed or skipped results again. */
  | { do: 'retry'; variantIds: string[] }
  | { do: 'fail'; failure: Failure; why: string }

/**
 * Decides everything that happens to a ticket: takes the ticket, an input and the time, and returns
 * the changed ticket with its events. `restMs` returns the delay before its next scheduled work.
 */
export function applyInput(file: TicketFile, input: Input, at: string, shop: Shop): Turn {
  const { file: next, news } = happen(file, input, at, shop)
  return { file: withTally(next), news }
}

function happen(file: TicketFile, input: Input, at: string, shop: Shop): Turn {
  switch (input.do) {
    case 'go on':
      return goOn(file, at, shop)
    case 'write':
      return isInFlight(file)
        ? notNow('This chat is at work. Pause it first, or wait for the results.')
        : followUp(file, at, input, shop)
    case 'answer':
      return takeAnswer(file, at, input.reply)
    case 'stop planning':
      return stopPlanning(file, at)
    case 'plan again':
      return isInFlight(file) ? notNow('The plan is at work already.') : planAgain(file, at)
    case 'approve':
      return approvePlan(file, at, input.userId)
    case 'run':
      return queueRun(file)
    case 'pause':
      return pauseRun(file, at)
    case 'review':
      return goOnAtOnce(review(file, at, input.review), at, shop)
    case 'close round':
      return closeRound(file, at, shop)
    case 'change delivered': {
      const { variantId, message, seconds } = input
      const changed = changeDelivered(withLength(file, seconds, shop), at, variantId, message, shop)
      return goOnAtOnce(changed, at, shop)
    }
    case 'switch music':
      return switchMusic(file, input, shop)
    case 'retry':
      return retry(file, at, input.variantIds, shop)
    case 'fail':
      return failRun(file, at, input.failure, input.why)
  }
}

function goOn(file: TicketFile, at: string, shop: Shop): Turn {
  const { analysisState } = latestRequest(file)
  if (analysisState === 'pending') return readRequestNow(file, at)
  if (analysisState === 'analysing') return askOrPropose(file, at, shop)
  const { status } = file.execution
  if (status === 'queued' || status === 'pending_capacity') return startRun(file, at)
  return workOn(file, at, shop)
}

/** Continues immediately after a verdict, so that a finished result never looks unfinished. */
function goOnAtOnce(judged: Turn, at: string, shop: Shop): Turn {
  const { execution, variants } = judged.file
  const isRendering = variants.some(({ status }) => status === 'rendering')
  if (execution.status !== 'running' || isRendering) return judged
  // The chat sorts everything by time, so this must be later than the verdict.
  const after = new Date(Date.parse(at) + 1).toISOString()
  const { file, news } = workOn(judged.file, after, shop)
  return turn(file, ...judged.news, ...news)
}

function approvePlan(file: TicketFile, at: string, userId: string | null): Turn {
  const plan = freshPlan(file)
  if (!plan) return notNow('There is no plan to approve. Look again.')
  if (plan.status === 'approved') return turn(file)
  const approved = approve(file, at, userId)
  const pressed = withMessage(approved, at, {
    role: 'user',
    text: 'Approve and run',
    click: 'approve',
  })
  return turn(pressed, { type: 'message.sent', message: 'You approved the plan' })
}

/** The delay before a ticket asks a busy planner or Meta again. */
export const CAPACITY_REST_MS = 90_000

const RESTS_MS = {
  reading: 900,
  thinking: 2400,
  queue: 900,
  line: 1300,
  render: 2600,
  place: 20_000,
  capacity: CAPACITY_REST_MS,
}

/** The delay before a ticket's next scheduled work. Undefined if there is none. */
export function restMs(file: TicketFile): number | undefined {
  const request = latestRequest(file)
  const { execution } = file
  // At Meta's usage limit the operator decides when to try again.
  if (planningAtMetaLimit(request) || atMetaLimit(execution)) return undefined
  const { analysisState, analysisWait } = request
  if (analysisState === 'pending') return analysisWait ? RESTS_MS.capacity : RESTS_MS.reading
  if (analysisState === 'analysing') return RESTS_MS.thinking
  const { status } = execution
  // A chat with jobs changes only when they do.
  if (file.jobs.length > 0) return undefined
  if (status === 'queued') return RESTS_MS.queue
  if (status === 'pending_capacity') {
    return execution.queuePosition ? RESTS_MS.place : RESTS_MS.capacity
  }
  const isRendering = file.variants.some((variant) => variant.status === 'rendering')
  if (status === 'running') return isRendering ? RESTS_MS.render : RESTS_MS.line
  // Declined results are made again while the others still wait for a verdict.
  const isDeclined = file.variants.some((variant) => variant.status === 'declined')
  return status === 'waiting_review' && (isRendering || isDeclined) ? RESTS_MS.render : undefined
}
