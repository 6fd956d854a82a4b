import type { AdPreviews } from '@plivan/contract/records/meta-account.ts'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'

/** Returns previews of an ad for each placement, or null if the server has none. */
export async function adPreviews(adId: string): Promise<AdPreviews | null> {
  try {
    const previews = await api.meta.adPreviews(adId)
    return previews.unsupported ? null : previews
  } catch (error) {
    if (isNotFound(error)) return null
    throw error
  }
}
