import { api } from '../../core/api/api.ts'
import { useCampaignUpload } from './campaign-upload.ts'
import type { WantedTake } from './library-view.ts'

/** Offers a result of a chat to the campaigns. Returns false while the Library has no row for it. */
export async function uploadChatResult({ variantId, version = 1, ...take }: WantedTake) {
  const row = await api.library.ofVariant(variantId, { ...take, version })
  if (row) useCampaignUpload.getState().open({ items: [row], surface: 'tile' })
  return row !== null
}
