import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { AdSetView, CampaignsData } from '../../state/campaigns-data.ts'
import { campaignsNow } from '../../state/campaigns-now.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { recordChange } from '../../state/write-campaigns.ts'
import { askWords } from '../words/ad-words.ts'
import { creativeOfRender, holdMedia, knownMedia } from './creative-media.ts'
import { firstWords } from './first-words.ts'
import { withRows } from './list-changes.ts'
import { noteNewRows } from './new-rows.ts'

/**
 * Adds Library items to the publish list of an ad set and requests ad copy for them. Resolves when
 * the list is saved, or kept for the next write. If `ask` is false, the caller requests the copy.
 */
export async function addPending(
  data: CampaignsData,
  adSet: Pick<AdSetView, 'id' | 'campaignId'>,
  items: readonly LibraryItem[],
  ask = true,
) {
  if (items.length === 0) return
  const rows = await Promise.all(
    items.map(async (item): Promise<PendingEntry> => ({
      // Members can add rows at the same time, so a counter would not be unique.
      id: `row-${crypto.randomUUID()}`,
      adsetId: adSet.id,
      creativeId: item.id,
      name: item.name,
      ...(await firstWords(data, adSet, item)),
    })),
  )
  for (const item of items) holdMedia(item)
  noteNewRows(rows.map(({ id }) => id))
  const stored = recordChange(withRows(rows, items.map(creativeOfRender)))
  if (ask) askWords(rows)
  await stored
}

/**
 * Replaces the files of listed items that have a later version now. Returns these items. An item in
 * an older version comes from an outdated page and changes nothing.
 */
export async function renewListed(items: readonly LibraryItem[]) {
  const { creatives } = campaignsNow()
  const later = items.filter(({ id, version }) => {
    const listed = creatives.find((creative) => creative.id === id)
    return version > ((listed && knownMedia(listed)?.version) ?? 0)
  })
  if (later.length === 0) return later
  for (const item of later) holdMedia(item)
  await recordChange(withRows([], later.map(creativeOfRender)))
  return later
}
