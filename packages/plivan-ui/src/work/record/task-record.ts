import type { TicketSnapshot, TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import type { ById } from '../../core/store/plivan-state.ts'
import { readable } from '../../lib/readable.ts'

/** The buttons that give a verdict on results. */
const VERDICT_PRESSES = ['approve', 'approveAll', 'decline', 'skip', 'makeVersion'] as const

/** A note on a picture or a video frame, placed in percent of its width and height. */
const TaskPinSchema = z.object({
  x: z.number(),
  y: z.number(),
  text: z.string(),
  /** The version of the result that it was placed on. */
  version: z.number(),
  step: z.string().optional(),
  /** The frame of the result that the note is on. */
  card: z.number().optional(),
  at: z.string().optional(),
})

/** One verdict of the operator, which may cover several results. */
const TaskVerdictSchema = z
  .object({
    press: z.enum(VERDICT_PRESSES),
    step: z.string(),
    at: z.string(),
    variantIds: z.array(z.string()),
    runStartedAt: z.string().nullable().default(null),
    /** The version that a "makeVersion" asked for. */
    version: z.number().optional(),
    /** The latest time at which the server recorded a review of these results. */
    takenAt: z.string().min(1).optional().catch(undefined),
    /** The version that each result had when it was judged. */
    versions: z.array(z.number()).optional().catch(undefined),
  })
  .transform(({ versions, ...verdict }) =>
    versions?.length === verdict.variantIds.length ? { ...verdict, versions } : verdict,
  )

/** The part of a record that all members of the organisation share. */
export const SharedTaskSchema = z.object({
  laterPlanId: z.string().nullable(),
  savedToData: z.boolean(),
})

const PinsSchema = z.record(z.string(), readable(TaskPinSchema))

/** What the operator did in a chat that the server does not record. */
const TaskRecordSchema = SharedTaskSchema.extend({
  approvedPlanId: z.string().nullable(),
  /** The request that the approved plan answers. */
  approvedRequestId: z.string().nullable().default(null),
  ranPlanId: z.string().nullable(),
  /** The notes sent with change requests, by the id of the result. */
  pins: PinsSchema,
  /** The notes that are not sent yet, by the id of the result. */
  notes: PinsSchema.default({}),
  /** The oldest first. */
  verdicts: readable(TaskVerdictSchema),
})

export type TaskPin = z.infer<typeof TaskPinSchema>
export type TaskVerdict = z.infer<typeof TaskVerdictSchema>
export type SharedTask = z.infer<typeof SharedTaskSchema>
export type TaskRecord = z.infer<typeof TaskRecordSchema>
export type TaskRecords = ById<TaskRecord>

export const EMPTY_TASK: TaskRecord = {
  approvedPlanId: null,
  approvedRequestId: null,
  laterPlanId: null,
  ranPlanId: null,
  pins: {},
  notes: {},
  savedToData: false,
  verdicts: [],
}

/** The records by the chat's id, without those that cannot be read. */
export const TaskRecordsSchema = z
  .record(z.string(), z.unknown())
  .transform((stored): TaskRecords =>
    Object.fromEntries(
      Object.entries(stored).flatMap(([ticketId, value]) => {
        const record = TaskRecordSchema.safeParse(value)
        return record.success ? [[ticketId, record.data]] : []
      }),
    ),
  )

/** Whether the plan of the current round is approved, by the server or on this computer. */
export const roundApproved = (
  { planApprovedAt, latestRequest }: Pick<TicketSummary, 'planApprovedAt' | 'latestRequest'>,
  record: TaskRecord | undefined,
) =>
  planApprovedAt != null ||
  (record?.approvedRequestId != null && record.approvedRequestId === latestRequest?.id)

/** The fields of a verdict that come from the server's answer to it. */
export function verdictTaken(
  answer: Pick<TicketSnapshot, 'ticket'>,
  given: readonly Pick<Variant, 'id' | 'version'>[],
): Pick<TaskVerdict, 'takenAt'> & { versions: number[] } {
  const ids = new Set(given.map(({ id }) => id))
  let takenAt: string | undefined
  for (const { id, reviewedAt } of answer.ticket.variants) {
    const isLater = Date.parse(reviewedAt ?? '') > Date.parse(takenAt ?? new Date(0).toISOString())
    if (ids.has(id) && reviewedAt && isLater) takenAt = reviewedAt
  }
  return { ...(takenAt && { takenAt }), versions: given.map(({ version }) => version) }
}
