import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { earlierVersion, type Variant } from '@plivan/contract/records/variant.ts'
import type { PlivanState } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import type { LightboxMedia } from '../../kit/media/lightbox.ts'
import { allCardsNow } from '../../work/archive/archived-chats.ts'
import { useLibraryView } from './library-view.ts'

/**
 * Opens pictures and videos of a chat: results of a run in the Library's view, everything else in
 * the given preview.
 */
export function useOpenChatMedia(preview: (media: LightboxMedia) => void) {
  const openVariant = useLibraryView((view) => view.openVariant)
  return (media: LightboxMedia) => {
    const { snapshots } = usePlivan.getState()
    const result = chatResultOfFile({ snapshots, tickets: allCardsNow() }, media.url)
    if (!result?.remoteId) return preview(media)
    const { variant, remoteId } = result
    const { kind, url, name, poster = null } = media
    openVariant(
      { variantId: variant.id, ticket: remoteId, media: kind, url, version: variant.version },
      libraryStandIn(variant, {
        ticketId: remoteId,
        name: variant.saved?.name ?? name,
        media: kind,
        url,
        posterUrl: poster,
      }),
    )
  }
}

/**
 * Finds the result whose newest file or file in use has this URL, and the `remoteId` of its chat.
 */
export function chatResultOfFile(
  { snapshots, tickets }: Pick<PlivanState, 'snapshots' | 'tickets'>,
  url: string,
) {
  for (const { ticket } of Object.values(snapshots)) {
    const variant = ticket.variants.find(
      (result) => result.url === url || earlierVersion(result, result.saved?.version)?.url === url,
    )
    if (variant) return { variant, remoteId: tickets[ticket.id]?.remoteId ?? null }
  }
  return null
}

type Shown = Pick<LibraryItem, 'ticketId' | 'name' | 'media' | 'url' | 'posterUrl'>

/** A temporary row for a chat's result, shown until its Library row is loaded. */
export const libraryStandIn = (
  { id, createdAt }: Pick<Variant, 'id' | 'createdAt'>,
  shown: Shown,
): LibraryItem => ({
  ...shown,
  id: `variant:${id}`,
  ticketTitle: '',
  runId: '',
  variantId: id,
  product: '',
  type: shown.media === 'video' ? 'video' : 'image_ad',
  assetKey: shown.media,
  version: 1,
  concept: null,
  verdict: 'pending',
  kind: 'ad',
  versions: [],
  createdAt,
  updatedAt: createdAt,
})
