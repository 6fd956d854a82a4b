import { LIBRARY_PAGE_DEFAULT } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { api } from '../../core/api/api.ts'
import { readAskTextBeforeUpload } from './ask-text-before-upload.ts'
import { useCampaignUpload } from './campaign-upload.ts'
import type { WantedTake } from './library-view.ts'

/**
 * Offers a result of a chat to the campaigns. Whoever does not wait for it any more gets the upload by
 * `offer`. Returns false while the Library has no row for it.
 */
export async function uploadChatResult(
  { variantId, version = 1, ...take }: WantedTake,
  isWanted: { current: boolean },
  offer: (upload: () => void) => void,
) {
  void readAskTextBeforeUpload()
  const row = await api.library.ofVariant(variantId, { ...take, version })
  if (!row) return false
  const listed = await near(row)
  const { request, open } = useCampaignUpload.getState()
  const upload = () => open({ items: [row], surface: 'tile', listed })
  if (!request && isWanted.current) upload()
  else offer(upload)
  return true
}

/** What else the chat has made, among it text versions. Without an answer nobody misses them. */
async function near({ media, ticketId }: LibraryItem) {
  if (media !== 'video' || ticketId === null) return []
  const query = { type: 'video', ticket: ticketId, first: LIBRARY_PAGE_DEFAULT } as const
  const page = await api.library.list(query).catch(() => null)
  return page?.items ?? []
}
