import { z } from 'zod'
import { StoredAdChangeSchema } from './ad-change.ts'
import { TicketExecutionSchema } from './execution.ts'
import { MessageSchema } from './message.ts'
import { PlanSchema } from './plan.ts'
import { TicketRequestSchema } from './request.ts'
import { CountSchema, IdSchema, ISO, JsonObjectSchema } from './shared.ts'
import { UploadSchema } from './upload.ts'
import { VariantSchema } from './variant.ts'

export const PRIORITIES = ['low', 'medium', 'high', 'urgent'] as const
export const BOARD_COLUMNS = ['todo', 'in_progress', 'review', 'done'] as const
/**
 * The source of a ticket that was created automatically. Its first plan waits for an operator's
 * approval, unless Autopilot may start it.
 */
export const TICKET_SOURCES = ['autopilot'] as const

/** One job of a chat that makes several videos. */
export const TicketJobSchema = z.object({
  remoteId: z.string().min(1),
  /** The job's place in the round, from 1. */
  index: z.int().min(1),
  label: z.string(),
  /** The earlier job whose videos this job remakes. */
  remakeOf: z.string().min(1).nullish(),
  /**
   * Set if a later job remakes some of this job's videos. This job is then never repeated as a
   * whole.
   */
  superseded: z.boolean().optional(),
})

/** The Library item that a ticket started from. */
export const TicketReferenceAssetSchema = z.object({
  assetId: z.string().min(1),
  name: z.string(),
  media: z.enum(['image', 'video']),
  url: z.string().nullable(),
  posterUrl: z.string().nullable(),
  /** Whether the ticket remakes the item for another product instead of changing it. */
  recreate: z.boolean().default(false),
})

/** Which product a photo of the chat shows. */
export const PhotoProductSchema = z.object({
  /** Null for the chat's own product, which belongs to no photo. */
  key: z.string().nullable(),
  number: z.int().nullable(),
  product: z.string(),
  productName: z.string(),
  at: ISO,
})

export const TicketSchema = z.object({
  id: IdSchema,
  number: z.int().min(1),
  title: z.string(),
  /** One of `PRIORITIES`. Any other word is kept, because an edit of the title sends it back. */
  priority: z.string().default('medium'),
  labels: z.array(z.string()).default([]),
  /** Of two copies of a ticket, the one with the higher revision is newer. */
  revision: z.int().min(1),
  column: z.enum(BOARD_COLUMNS).default('todo'),
  position: z.number().default(0),
  autoExecute: z.boolean().default(false),
  kind: z.string().nullable(),
  params: JsonObjectSchema.default({}),
  adChange: StoredAdChangeSchema.nullish(),
  laterAt: ISO.nullish(),
  planApprovedAt: ISO.nullish(),
  /** For a ticket with jobs, the sum of their runs. */
  execution: TicketExecutionSchema,
  variants: z.array(VariantSchema).default([]),
  parentId: IdSchema.nullable().default(null),
  parentRemoteId: z.string().nullable().default(null),
  jobIndex: z.int().min(1).nullable().default(null),
  jobs: z.array(TicketJobSchema).default([]),
  archivedAt: ISO.nullable(),
  createdAt: ISO,
  updatedAt: ISO,
  createdByUserId: z.string().nullish(),
  /** Identifies the order that created the ticket. */
  key: z.string().nullish(),
  projectId: z.string().nullish(),
  referenceAsset: TicketReferenceAssetSchema.nullish(),
  photoProducts: z.array(PhotoProductSchema).optional(),
})

/** A card on the board. */
export const TicketSummarySchema = TicketSchema.extend({
  /**
   * Null for a ticket that never reached the marketing service. Library items refer to their chat
   * by this id.
   */
  remoteId: z.string().nullable(),
  latestRequest: TicketRequestSchema.nullable(),
  planReady: z.boolean().default(false),
  needsInput: z.boolean().default(false),
  unreadCount: z.int().default(0),
  /** How many things in the chat need the operator's attention. */
  reviewCount: z.int().default(0),
})

/** The board, and the position in the event stream at which it was read. */
export const BoardSchema = z.object({ tickets: z.array(TicketSummarySchema), cursor: z.int() })

/** What one finished run produced. */
export const TicketResultSchema = z.object({
  id: IdSchema,
  ticketId: IdSchema,
  revision: CountSchema,
  result: JsonObjectSchema,
  finishedAt: ISO,
})

/** The response to reading a ticket and to every ticket action. */
export const TicketSnapshotSchema = z.object({
  ticket: TicketSchema,
  requests: z.array(TicketRequestSchema).default([]),
  plans: z.array(PlanSchema).default([]),
  messages: z.array(MessageSchema).default([]),
  uploads: z.array(UploadSchema).default([]),
  results: z.array(TicketResultSchema).default([]),
  unread: z.object({ count: z.int() }).default({ count: 0 }),
})

export type Ticket = z.infer<typeof TicketSchema>
export type TicketSummary = z.infer<typeof TicketSummarySchema>
export type Board = z.infer<typeof BoardSchema>
export type TicketSnapshot = z.infer<typeof TicketSnapshotSchema>
export type TicketJob = z.infer<typeof TicketJobSchema>
export type TicketResult = z.infer<typeof TicketResultSchema>
export type TicketReferenceAsset = z.infer<typeof TicketReferenceAssetSchema>
export type PhotoProduct = z.infer<typeof PhotoProductSchema>
export type Priority = (typeof PRIORITIES)[number]
export type BoardColumn = Ticket['column']

export const isPriority = (word: string): word is Priority =>
  PRIORITIES.some((priority) => priority === word)
export const isJobTicket = (ticket: Pick<Ticket, 'parentRemoteId'>) =>
  ticket.parentRemoteId !== null
export const hasJobs = (ticket: Pick<Ticket, 'jobs'>) => ticket.jobs.length > 0
export const photoProductsOf = (ticket: Pick<Ticket, 'photoProducts'>) => ticket.photoProducts ?? []
