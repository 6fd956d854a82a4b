import { LIBRARY_REJECTED_VERDICTS, type LibraryItem } from '@plivan/contract/records/library.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { type ReviewQueue, pictureKey } from '../../work/results/review-queue.ts'
import { libraryVersionMark, libraryVersionsOf } from './item-versions.ts'
import { libraryTextVersionOf } from './text-version.ts'

export type LibraryTileTag =
  | 'review'
  | 'archived'
  | 'rejected'
  | 'draft'
  | 'text'
  | 'uploaded'
  | 'version'

type Chat = Pick<TicketSummary, 'archivedAt' | 'execution'> | null

/** The tag that a tile shows for its item, or null. */
export function libraryTileTag(
  item: LibraryItem,
  reviewing: boolean,
  ticket: Chat,
  archived = isArchivedWith(ticket, item),
): LibraryTileTag | null {
  if (item.verdict === 'rendering') return null
  if (reviewing) return 'review'
  if (archived) return 'archived'
  if (isRejected(item)) return 'rejected'
  if (isRealDraft(item, ticket)) return 'draft'
  if (libraryTextVersionOf(item) || (libraryVersionMark(item) ?? 1) > 1) return 'text'
  if (item.source === 'upload') return 'uploaded'
  return item.version > 1 && libraryVersionsOf(item).length === 0 ? 'version' : null
}

const isRejected = ({ verdict }: LibraryItem) =>
  LIBRARY_REJECTED_VERDICTS.some((rejected) => rejected === verdict)

/** Whether an item was archived with its chat. Text that was put on a video later was not. */
export function isArchivedWith(
  chat: Pick<TicketSummary, 'archivedAt'> | null,
  { textVersion, createdAt }: LibraryItem,
) {
  const archivedAt = chat?.archivedAt ?? null
  return archivedAt !== null && (!textVersion || createdAt <= archivedAt)
}

/** Whether a result still needs a verdict. Once its chat is done, no verdict is requested any more. */
const isRealDraft = ({ verdict }: LibraryItem, ticket: Chat) =>
  verdict === 'pending' && ticket?.execution.status !== 'done'

/** Whether the item is still waiting for the operator's verdict. */
export function chatLibraryHeld(
  { verdict, assetKey, media, ticketId, variantId }: LibraryItem,
  { videoIds, pictureKeys }: Pick<ReviewQueue, 'videoIds' | 'pictureKeys'>,
) {
  if (verdict !== 'pending') return false
  if (media === 'video') return assetKey === 'video' && videoIds.has(variantId)
  return (
    (assetKey === 'overlay' || assetKey === 'image') &&
    ticketId !== null &&
    pictureKeys.has(pictureKey(ticketId, variantId))
  )
}
