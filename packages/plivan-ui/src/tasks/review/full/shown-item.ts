import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type Variant, variantKeyframes } from '@plivan/contract/records/variant.ts'
import { libraryStandIn } from '../../../library/entry/open-chat-media.ts'
import { useLatestRow } from '../../../library/entry/variant-row.ts'
import { useAllCards } from '../../../work/archive/archived-chats.ts'
import { APPROVED } from '../../../work/constants.ts'
import { videoAspect } from '../../../work/results/ticket-media.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { mediaOf } from '../panel/result-media.ts'
import { earlierInUse, resultName } from '../panel/result-words.ts'
import { framesCardOf } from '../panel/row-shape.ts'
import { chosenVersion, useReview } from '../verdicts/review-desk.ts'
import { versionVariant } from '../versions/version-ticket.ts'

/**
 * A result as an item for the Library's view: its row in the Library, or a stand-in built from the
 * chat's data.
 */
export function useShownItem(chatId: string, card: PanelCard, isOpen: boolean) {
  const { variant, ticket } = card
  const chosen = useReview(chatId, (state) => chosenVersion(state, variant))
  const { id, url } = variant
  // The Library finds the row by the file in use.
  const earlier = earlierInUse(ticket, variant, chosen)
  const used = earlier ?? variant
  const ticketId = useAllCards((cards) => cards[ticket.id]?.remoteId ?? null)
  const standIn = standInOf(card, ticketId)
  const hasRow = isOpen && url !== null && !isLeftOut(variant)
  const { row, looking, change } = useLatestRow(
    hasRow
      ? {
          variantId: id,
          ticket: ticketId,
          media: standIn.media,
          url: used.url,
          version: used.version,
        }
      : null,
  )
  return {
    item: row ? rowNow(row, variant, chosen) : standIn,
    // Only the Library's row has the script of an earlier version.
    told: earlier
      ? {
          ...versionVariant(variant, earlier),
          script: row?.version === earlier.version ? row.script : null,
        }
      : variant,
    inLibrary: row !== null,
    looking,
    change,
  }
}

/**
 * Whether the newest version was skipped, so that the Library keeps the one that was approved
 * before.
 */
const isLeftOut = ({ status, saved, version }: Variant) =>
  status === 'skipped' && saved?.version !== undefined && saved.version !== version

/** The version of an approved result that the Library uses. */
const inUse = ({ status, saved, version }: Variant) =>
  (APPROVED.includes(status) && saved?.version) || version

/**
 * Adds the chat's verdict and file to the row, because the Library is updated slightly later. If an
 * older version is in use, the row keeps the file of that version.
 */
const rowNow = (row: LibraryItem, variant: Variant, chosen = inUse(variant)): LibraryItem => {
  const { status, url, version } = variant
  return {
    ...row,
    ...(row.media === 'video' && !row.textVersion && chosen === version && url && { url }),
    ...(APPROVED.includes(status) && { verdict: 'approved' }),
    ...(status === 'skipped' && { verdict: status }),
  }
}

function standInOf({ variant, ticket }: PanelCard, ticketId: string | null): LibraryItem {
  const { kind, url, poster = null } = mediaOf(variant)
  // Until a result has a file, its first key frame is shown.
  const file = variant.url ? { url, posterUrl: poster } : { url: '', posterUrl: url || null }
  const frames = framesCardOf(variant) ? variantKeyframes(variant) : []
  return {
    ...libraryStandIn(variant, {
      ticketId,
      name: resultName(variant),
      media: kind,
      ...file,
    }),
    ...(variant.media === 'video' && { aspect: videoAspect(ticket.params) }),
    ...(frames.length > 1 && {
      kind: 'key_frames' as const,
      frames: frames.map((frame) => ({ index: frame.index, url: frame.url })),
    }),
  }
}
