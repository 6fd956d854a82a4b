import { z } from 'zod'
import { CountSchema, IdSchema, ISO, JsonObjectSchema } from './shared.ts'
import { UploadIdSchema } from './upload.ts'

export const REQUEST_KINDS = ['initial', 'followup'] as const

/** The planner's progress with a request. */
export const ANALYSIS_STATES = [
  'pending',
  'analysing',
  'waiting_input',
  'ready',
  'failed',
  'uncertain',
  'cancelled',
  'superseded',
] as const

export const ANALYSIS_WAIT_REASONS = ['meta_unavailable', 'meta_limit'] as const

export const AnalysisWaitSchema = z.object({
  reason: z.enum(ANALYSIS_WAIT_REASONS),
  notBefore: ISO.nullable(),
  try: z.int().min(1).nullable(),
  tryMax: z.int().min(1).nullable(),
})

/** What the operator asked for: the chat's first words, or a follow-up. */
export const TicketRequestSchema = z.object({
  id: IdSchema,
  ticketId: IdSchema,
  /** 1 for the first request, one more for each follow-up. */
  revision: z.int().min(1),
  kind: z.enum(REQUEST_KINDS).default('followup'),
  text: z.string(),
  attachmentIds: z.array(UploadIdSchema).default([]),
  answers: JsonObjectSchema.default({}),
  /** An unknown state from a newer server counts as "analysing". */
  analysisState: z.enum(ANALYSIS_STATES).default('analysing'),
  analysisError: z.string().nullable(),
  analysisRevision: CountSchema.default(0),
  analysisWait: AnalysisWaitSchema.nullish(),
  createdAt: ISO,
  updatedAt: ISO,
})

export type TicketRequest = z.infer<typeof TicketRequestSchema>
export type AnalysisState = TicketRequest['analysisState']
export type AnalysisWait = z.infer<typeof AnalysisWaitSchema>

type Planning = Pick<TicketRequest, 'analysisState' | 'analysisWait'>

const planningWaitsFor = (reason: AnalysisWait['reason']) => (request: Planning | null) =>
  request?.analysisState === 'pending' && request.analysisWait?.reason === reason

export const planningWaitsForMeta = planningWaitsFor('meta_unavailable')
export const planningAtMetaLimit = planningWaitsFor('meta_limit')
