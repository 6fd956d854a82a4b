import { LIBRARY_PAGE_DEFAULT } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { api } from '../../core/api/api.ts'
import { readAskTextBeforeUpload } from './ask-text-before-upload.ts'
import { useCampaignUpload } from './campaign-upload.ts'
import type { WantedResult } from './library-view.ts'

/**
 * Opens the campaign upload for a chat's result. If the operator has moved on in the meantime, or
 * another upload is open, `offer` receives a function that opens it later. Returns false while the
 * Library has no row for the result.
 */
export async function uploadChatResult(
  { variantId, version = 1, ...take }: WantedResult,
  isWanted: { current: boolean },
  offer: (upload: () => void) => void,
) {
  void readAskTextBeforeUpload()
  const row = await api.library.ofVariant(variantId, { ...take, version })
  if (!row) return false
  const listed = await videosOfSameChat(row)
  const { request, open } = useCampaignUpload.getState()
  const upload = () => open({ items: [row], surface: 'tile', listed })
  if (!request && isWanted.current) upload()
  else offer(upload)
  return true
}

/**
 * The videos of the same chat, including text versions. Empty if they cannot be loaded, since the
 * upload also works without them.
 */
export async function videosOfSameChat({ media, ticketId }: LibraryItem) {
  if (media !== 'video' || ticketId === null) return []
  const query = { type: 'video', ticket: ticketId, first: LIBRARY_PAGE_DEFAULT } as const
  const page = await api.library.list(query).catch(() => null)
  return page?.items ?? []
}
