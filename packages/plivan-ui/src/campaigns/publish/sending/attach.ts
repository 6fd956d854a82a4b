import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type ActionResult, NOTHING, resultOf } from '../../../core/actions/action-result.ts'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { api } from '../../../core/api/api.ts'
import { reloadTrees } from '../../entry/meta-tree.ts'
import { loadCampaigns } from '../../state/campaigns-now.ts'
import { creativeOfRender, holdMedia } from '../list/creative-media.ts'
import { firstWords } from '../list/first-words.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { batchesNow } from './batches.ts'
import { isShown, readLately } from './lately.ts'
import { publishRow } from './publish-row.ts'
import { isUnsure, newPress, type Press } from './record-made.ts'

const COPY = PUBLISH_COPY.outcome
const attaching = createOneAtATime()

/**
 * Publishes an item of the Library at once as a paused ad of a campaign, in its first ad set.
 * Another try names the press that failed, so that an ad which it made after all is found.
 */
export const attach = (
  creative: LibraryItem | string,
  campaignId: string,
  failed?: Press,
): Promise<ActionResult> => {
  const id = typeof creative === 'string' ? creative : creative.id
  return attaching.run(`${campaignId} ${id}`, async () => {
    if (typeof creative !== 'string') return publishAtOnce(creative, campaignId, failed)
    const item = await resultOf(api.library.asset(id))
    return item.ok ? publishAtOnce(item.value, campaignId, failed) : item
  })
}

/** Whoever presses again elsewhere means the same ad, which may have been made after all. */
async function failedPressOf(itemId: string, adSetId: string): Promise<Press | undefined> {
  await readLately(adSetId)
  return batchesNow(adSetId).find((batch) =>
    batch.ads.some(
      (ad) =>
        ad.id === batch.id &&
        ad.creativeId === itemId &&
        ad.status !== 'done' &&
        // In a press that was put away, a new ad would not show.
        (isUnsure(ad) || isShown(batch)),
    ),
  )
}

async function publishAtOnce(
  item: LibraryItem,
  campaignId: string,
  failed?: Press,
): Promise<ActionResult> {
  const data = await loadCampaigns()
  const campaign = data?.campaigns.find(({ id }) => id === campaignId)
  const adSet = data?.adSets.find((one) =>
    failed ? one.id === failed.adsetId : one.campaignId === campaignId,
  )
  if (!data || !campaign || !adSet) return NOTHING

  const press = failed ?? (await failedPressOf(item.id, adSet.id)) ?? newPress(adSet)
  const words = await firstWords(data, adSet, item)
  // It stands on no list, so it is named like its press.
  const row = { id: press.id, adsetId: adSet.id, creativeId: item.id, name: item.name, ...words }
  holdMedia(item)
  const result = await publishRow(press, row, creativeOfRender(item))
  if (!result.ok || 'by' in result) return result.ok ? NOTHING : result
  await reloadTrees()
  const message = result.isTrial ? COPY.trial(1) : COPY.attached(item.name, campaign.name)
  return { ok: true, message }
}
