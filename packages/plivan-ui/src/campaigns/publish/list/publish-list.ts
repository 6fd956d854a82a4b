import type { PendingEntry } from '../../state/campaigns-state.ts'
import { campaignsNow, useCampaigns } from '../../state/use-campaigns.ts'
import { batchesNow, useBatches } from '../sending/batches.ts'
import { type RowWords } from './list-changes.ts'
import { useTypedWords } from './typed-words.ts'

/** What waits to be published into an ad set, with everything that was typed so far. */
const listOf = (
  adSetId: string,
  pending: readonly PendingEntry[],
  typed: ReadonlyMap<string, RowWords>,
  batches: ReturnType<typeof batchesNow>,
) => {
  // A window that closed right after publishing had no time to take the row off the list.
  const published = new Set(
    batches.flatMap(({ ads }) => ads.flatMap(({ id, status }) => (status === 'done' ? [id] : []))),
  )
  return pending
    .filter(({ id, adsetId }) => adsetId === adSetId && !published.has(id))
    .map((row) => {
      const words = typed.get(row.id)
      // The cards of the other rows are not drawn again at each key.
      return words ? { ...row, ...words } : row
    })
}

export const listNow = (adSetId: string) =>
  listOf(adSetId, campaignsNow().pending, useTypedWords.getState().words, batchesNow(adSetId))

export function usePublishList(adSetId: string) {
  const { pending, creatives } = useCampaigns()
  const { words } = useTypedWords()
  const { batches } = useBatches(adSetId)
  return { rows: listOf(adSetId, pending, words, batches), creatives }
}
