import { z } from 'zod'
import { CountSchema, ISO, JsonObjectSchema } from './shared.ts'

/** The states of a run. */
export const EXECUTION_STATUSES = [
  'idle',
  'queued',
  'pending_capacity',
  'running',
  'waiting_input',
  'waiting_review',
  'done',
  'failed',
  'cancelled',
] as const
export type ExecutionStatus = (typeof EXECUTION_STATUSES)[number]

/** The statuses of a run that is under way and must not be started again. */
export const EXECUTION_IN_FLIGHT: readonly ExecutionStatus[] = [
  'queued',
  'pending_capacity',
  'running',
  'waiting_input',
  'waiting_review',
]

/** Why a run waits for capacity. */
export const QUEUE_REASONS = [
  'planner_unavailable',
  'meta_unavailable',
  'meta_limit',
  'behind_own_runs',
] as const

export const EXECUTION_FAILURE_CODES = [
  'could_not_start',
  'stopped',
  'not_enough_credits',
  'page_blocked',
  'page_unreachable',
  'restarted',
  'not_finished',
] as const

/** Failures that are the service's fault. Such a run starts over at no extra cost. */
export const SERVICE_FAULT_CAUSES = ['service_error', 'service_overloaded'] as const

export const EXECUTION_FAILURE_CAUSES = [
  'content_not_allowed',
  'took_too_long',
  ...SERVICE_FAULT_CAUSES,
] as const

export const VIDEO_STATES = ['made', 'making', 'not_made'] as const

const PositiveSchema = z.int().min(1)

export const ExecutionVideoSchema = z.object({
  /** The video's number in the run, from 1. */
  index: z.int(),
  state: z.enum(VIDEO_STATES),
  name: z.string(),
  media: z.enum(['image', 'video']),
  product: z.string().nullish(),
  url: z.string().nullish(),
  posterUrl: z.string().nullish(),
  at: ISO.nullish(),
  /** The last job that tried to make the video. */
  ticketRemoteId: z.string(),
  /** Why the video was not made. */
  reasonCode: z.enum([...EXECUTION_FAILURE_CODES, 'skipped', 'paused', 'not_started']).nullish(),
  creditsReturned: z.int().nullish(),
  creditsNeeded: z.int().nullish(),
  creditsLeft: z.int().nullish(),
  /** What making this video again costs. */
  creditsAgain: z.int().nullish(),
})

/** The failed jobs of a round that finished anyway. */
export const ExecutionPartialSchema = z.object({
  jobs: z.int(),
  failed: z.array(z.object({ remoteId: z.string() })),
})

/** What one step of a run spent on one model. */
export const ExecutionStepUsageSchema = z.object({
  step: z.string(),
  model: z.string().nullable(),
  calls: z.int(),
  failed: z.int(),
  costUsd: z.number(),
})

export const TicketExecutionSchema = z.object({
  /** An unknown status of a newer server counts as running, so that no run is started twice. */
  status: z.enum(EXECUTION_STATUSES).default('running'),
  /** The step whose variants wait for review. */
  gate: z.string().nullable(),
  /** The latest line that the run reported. */
  progress: z.string().nullable(),
  step: z.string().nullable(),
  steps: z.array(z.object({ key: z.string(), label: z.string() })).default([]),
  result: JsonObjectSchema.nullable(),
  error: z.string().nullable(),
  attempts: CountSchema.default(0),
  startedAt: ISO.nullable(),
  finishedAt: ISO.nullable(),
  failureCode: z.enum(EXECUTION_FAILURE_CODES).nullish(),
  /** When a member dismissed the failed run, which hides it for everybody. */
  dismissedAt: ISO.nullish(),
  /** 0 when the settlement returned nothing, null when there was no settlement. */
  creditsReturned: CountSchema.nullish(),
  failureCause: z.enum(EXECUTION_FAILURE_CAUSES).nullish(),
  /** Credits that were charged for a halted run and are kept for its next start. */
  creditsHeld: PositiveSchema.nullish(),
  creditsNeeded: PositiveSchema.nullish(),
  creditsLeft: CountSchema.nullish(),
  /** The place in the organisation's queue, 1 being next to start. */
  queuePosition: PositiveSchema.nullable(),
  /** If this is missing, the run waits for a free slot. */
  queueReason: z.enum(QUEUE_REASONS).nullish(),
  queueNotBefore: ISO.nullish(),
  queueTry: PositiveSchema.nullish(),
  queueTryMax: PositiveSchema.nullish(),
  partial: ExecutionPartialSchema.nullish(),
  usage: z.array(ExecutionStepUsageSchema).optional(),
  videos: z.array(ExecutionVideoSchema).optional(),
  videosPlanned: z.int().nullish(),
  videosAgain: z.int().nullish(),
})

export type TicketExecution = z.infer<typeof TicketExecutionSchema>
export type ExecutionVideo = z.infer<typeof ExecutionVideoSchema>
export type ExecutionStepUsage = z.infer<typeof ExecutionStepUsageSchema>
export type QueueReason = (typeof QUEUE_REASONS)[number]
export type ExecutionFailureCode = (typeof EXECUTION_FAILURE_CODES)[number]
export type ExecutionFailureCause = (typeof EXECUTION_FAILURE_CAUSES)[number]

/** The state of a ticket that has never run. */
export const IDLE_EXECUTION: TicketExecution = {
  status: 'idle',
  gate: null,
  progress: null,
  step: null,
  steps: [],
  result: null,
  error: null,
  attempts: 0,
  startedAt: null,
  finishedAt: null,
  queuePosition: null,
  queueReason: null,
}

type Waiting = Pick<TicketExecution, 'status' | 'queueReason'>

const waitsFor = (reason: QueueReason) => (run: Waiting) =>
  run.status === 'pending_capacity' && run.queueReason === reason

export const waitsForPlanner = waitsFor('planner_unavailable')
export const waitsForMeta = waitsFor('meta_unavailable')
export const atMetaLimit = waitsFor('meta_limit')
export const waitsBehindOwnRuns = waitsFor('behind_own_runs')

/** Whether the run waits for something other than a free slot. */
export const waitsForNoSlot = (run: Waiting) =>
  waitsForPlanner(run) || waitsForMeta(run) || atMetaLimit(run)

export const doneWithIssues = (run: Pick<TicketExecution, 'status' | 'partial'>) =>
  run.status === 'done' && (run.partial?.failed.length ?? 0) > 0
