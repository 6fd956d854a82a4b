import { api } from '../../core/api/api.ts'
import { downloadLibraryPicks } from '../export/library-downloads.ts'
import type { WantedResult } from './library-view.ts'

/**
 * Downloads a chat's result under its Library name. Returns false while the Library has no row for
 * it.
 */
export async function saveChatResult({ variantId, ticket, media, url, version = 1 }: WantedResult) {
  const row = await api.library
    .ofVariant(variantId, { ticket, media, url, version })
    // If the request fails, the caller can still open the file itself.
    .catch(() => null)
  if (row) await downloadLibraryPicks([row])
  return row !== null
}
