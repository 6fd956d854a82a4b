import { USUAL_SECONDS } from '../price.ts'
import { latestRequest, type TicketFile } from '../ticket-file.ts'
import type { Work } from '../work.ts'

/**
 * The work of a chat that was ordered from a Library item at a price: nothing that its words happen
 * to name may change how much is made.
 */
export function workFromItem(file: TicketFile): Work | undefined {
  const { referenceAsset, autoExecute, requests, photoProducts = [] } = file
  if (!referenceAsset || !autoExecute || requests.length > 1) return undefined
  const { count, seconds } = latestRequest(file).answers
  return {
    media: referenceAsset.media,
    count: referenceAsset.recreate && typeof count === 'number' ? count : 1,
    seconds: typeof seconds === 'number' ? seconds : USUAL_SECONDS,
    product: photoProducts.at(-1)?.product ?? null,
    idea: null,
  }
}

/** The title and description of a plan that follows a video for another product. */
export function likeWords({ referenceAsset, requests }: TicketFile) {
  if (!referenceAsset?.recreate || requests.length > 1) return {}
  const { name } = referenceAsset
  return { title: `Like “${name}”`, brief: `“${name}” shot by shot, with the other product.` }
}
