import { prefillFor } from '../../rows/publish-words.ts'
import type { AdSetView, CampaignsData } from '../../state/campaigns-data.ts'
import type { PendingEntry, StoredCreative } from '../../state/campaigns-state.ts'
import { recordChange } from '../../state/write-campaigns.ts'
import { askWords } from '../words/ad-words.ts'
import { withRows } from './list-changes.ts'
import { noteNewRows } from './new-rows.ts'

/**
 * Puts creatives on the publish list of an ad set and has their words written. Settles when the list
 * is stored, or kept for the next write.
 */
export async function addRows(
  data: CampaignsData,
  adSet: Pick<AdSetView, 'id' | 'campaignId'>,
  creatives: readonly StoredCreative[],
) {
  if (creatives.length === 0) return
  const words = prefillFor(data, adSet)
  const rows = creatives.map(({ id, title }): PendingEntry => ({
    // Members add rows at the same time, each in a window of their own.
    id: `row-${crypto.randomUUID()}`,
    adsetId: adSet.id,
    creativeId: id,
    name: title,
    ...words,
  }))
  noteNewRows(rows.map(({ id }) => id))
  const stored = recordChange(withRows(rows, creatives))
  askWords(rows)
  await stored
}
