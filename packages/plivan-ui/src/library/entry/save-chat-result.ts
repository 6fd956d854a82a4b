import { api } from '../../core/api/api.ts'
import { downloadLibraryPicks } from '../export/library-downloads.ts'
import type { WantedTake } from './library-view.ts'

/**
 * Saves a result of a chat as the Library does, under the name that it has there. Returns false
 * while the Library has no row for it.
 */
export async function saveChatResult({ variantId, ticket, media, url, version = 1 }: WantedTake) {
  const row = await api.library
    .ofVariant(variantId, { ticket, media, url, version })
    // Without an answer the file itself can still be opened.
    .catch(() => null)
  if (row) await downloadLibraryPicks([row])
  return row !== null
}
