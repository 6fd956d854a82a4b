import { LIBRARY_PAGE_DEFAULT } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { api } from '../../core/api/api.ts'
import { useCampaignUpload } from './campaign-upload.ts'
import type { WantedTake } from './library-view.ts'

/** Offers a result of a chat to the campaigns. Returns false while the Library has no row for it. */
export async function uploadChatResult({ variantId, version = 1, ...take }: WantedTake) {
  const row = await api.library.ofVariant(variantId, { ...take, version })
  if (row)
    useCampaignUpload.getState().open({ items: [row], surface: 'tile', listed: await near(row) })
  return row !== null
}

/** What else the chat has made, among it text versions. Without an answer nobody misses them. */
async function near({ media, ticketId }: LibraryItem) {
  if (media !== 'video' || ticketId === null) return []
  const query = { type: 'video', ticket: ticketId, first: LIBRARY_PAGE_DEFAULT } as const
  const page = await api.library.list(query).catch(() => null)
  return page?.items ?? []
}
