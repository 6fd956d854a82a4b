import { z } from 'zod'
import { LIBRARY_TEXT_STATUSES } from './records/media-states.ts'
import { ISO, JsonSchema } from './records/shared.ts'

/** What the event stream reports about tickets and the session. */
export const EVENT_TYPES = [
  'ticket.created',
  'ticket.deleted',
  'ticket.archived',
  'ticket.restored',
  'ticket.reordered',
  'message.sent',
  'agent.replied',
  'agent.asked',
  'plan.proposed',
  'analysis.completed',
  'analysis.failed',
  'analysis.uncertain',
  'analysis.skipped',
  'analysis.cancelled',
  'analysis.meta_limit',
  'analysis.wait_moved',
  'execution.pending',
  'execution.queued',
  'execution.started',
  'execution.progress',
  'execution.waiting_input',
  'execution.waiting_review',
  'execution.completed',
  'execution.failed',
  'execution.cancelled',
  'execution.queue_moved',
  'variants.reviewed',
  'session.ended',
] as const

export type PlivanEventType = (typeof EVENT_TYPES)[number]

export const PlivanEventSchema = z.object({
  /** Ids increase along the stream. */
  id: z.int(),
  /** Any text, because unknown events of a newer server still count as news about their ticket. */
  type: z.string().min(1),
  /** Missing, null or empty for an event that belongs to no ticket. */
  ticketId: z.string().nullish(),
  message: z.string().default(''),
  payload: z.record(z.string(), JsonSchema).default({}),
  at: ISO,
})

export type PlivanEvent = z.infer<typeof PlivanEventSchema>

/** A page of a ticket's stored events, by ascending id. */
export const ActivitySchema = z.object({ events: z.array(PlivanEventSchema) })

/** Names of the stream's other messages, which are not a `PlivanEvent`. */
export const RESYNC_EVENT = 'resync'
export const SESSION_ENDED_EVENT = 'session-ended'
export const LIBRARY_ASSET_CHANGED_EVENT = 'library-asset-changed'
export const CREDITS_CHANGED_EVENT = 'credits-changed'

export const LibraryAssetChangedSchema = z.object({
  id: z.string().min(1),
  /** Null when the change concerns no text version. */
  textStatus: z.enum(LIBRARY_TEXT_STATUSES).nullable().default(null),
})

/**
 * Reports that the balance may have changed. Without a figure, the page has to request the balance.
 */
export const CreditsChangedSchema = z.object({ balance: z.number().nullish() })

export type LibraryAssetChange = z.infer<typeof LibraryAssetChangedSchema>
export type CreditsChange = z.infer<typeof CreditsChangedSchema>
