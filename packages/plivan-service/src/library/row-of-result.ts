import type { Variant } from '@plivan/contract/records/variant.ts'
import { runId } from '../tickets/life/renders.ts'
import type { TicketFile } from '../tickets/ticket-file.ts'
import { itemIdOf, type StoredItem } from './stored-item.ts'

export interface ResultOfRun {
  file: TicketFile
  /** The chat that a job belongs to, or the ticket itself. */
  chat: TicketFile
  result: Variant
  product: string | null
}

/**
 * Returns the fields that the rows of all results share. Names and products that operators have
 * assigned are kept.
 */
export const rowOfResult = (
  { file, chat, result, product }: ResultOfRun,
  held: StoredItem | undefined,
) => ({
  id: itemIdOf(result),
  organizationId: file.organizationId,
  chatId: chat.remoteId,
  ticketId: file.remoteId,
  ticketTitle: held?.ticketTitle ?? chat.title,
  runId: runId(file),
  variantId: result.id,
  givenName: held?.givenName ?? null,
  product: held?.givenProduct || product || '',
  ...(held?.givenProduct && { givenProduct: held.givenProduct }),
  projectId: file.projectId ?? null,
  source: 'run' as const,
  createdBy: file.createdByUserId ?? null,
})
