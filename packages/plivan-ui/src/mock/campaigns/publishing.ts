import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { PUBLISH_COPY } from '../../campaigns/publish/publish-copy.ts'
import type { Published } from '../../campaigns/publish/sending/publish-rows.ts'
import { textWithLink } from '../../campaigns/rows/publish-words.ts'
import type { PendingEntry } from '../../campaigns/state/campaigns-state.ts'
import type { PublishBatch } from '../../campaigns/state/publish-batches.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import type { MockAd } from '../shop/ads.ts'
import type { MockAdSet } from '../shop/campaigns.ts'
import { adSetById, adSetsOfCampaign, campaignById, useCampaignsStore } from './campaigns-store.ts'
import { resolveCreative } from './creatives.ts'
import { newAd, nextNumber, undoWith } from './made-here.ts'
import { pendingOf, newAdWords } from './publish-list.ts'

const { getState, setState } = useCampaignsStore

/** Publishes the list of an ad set, or only the given rows, as paused ads. */
export function publishAll(
  adSetId: string,
  rowIds?: readonly string[],
): Published | typeof NOTHING {
  const adSet = adSetById(getState(), adSetId)
  const rows = pendingOf(adSetId).filter(({ id }) => !rowIds || rowIds.includes(id))
  if (!adSet || rows.length === 0) return NOTHING
  record(
    adSet,
    rows.map((row) => ({ row, ad: adOf(row) })),
  )
  return { made: rows.length, isTrial: false, refused: 0, problem: null, held: null }
}

/** Publishes one creative as a paused ad in the first ad set of a campaign. */
export function attach(creative: LibraryItem | string, campaignId: string): ActionResult {
  const campaign = campaignById(getState(), campaignId)
  const [adSet] = adSetsOfCampaign(getState(), campaignId)
  const found = campaign && adSet && resolveCreative(creative)
  if (!found) return NOTHING
  const words = newAdWords(adSet)
  const ad = newAd({
    id: `ad-n${nextNumber('ad')}`,
    adsetId: adSet.id,
    creativeId: found.id,
    name: found.title,
    ...words,
    status: 'off',
  })
  record(adSet, [{ ad }])
  return {
    ok: true,
    message: PUBLISH_COPY.outcome.attached(found.title, campaign.name, words.link),
    undo: undoWith(() => {
      setState(({ ads, batches, campaigns, creatives }) => ({
        ads: ads.filter(({ id }) => id !== ad.id),
        batches: batches.filter(({ id }) => id !== batchIdOf(ad)),
        campaigns: campaigns.map((one) =>
          one.id === campaignId
            ? { ...one, creatives: one.creatives - 1, note: campaign.note }
            : one,
        ),
        creatives: creatives.map((one) =>
          one.id === found.id ? { ...one, used: found.used } : one,
        ),
      }))
    }),
  }
}

const adOf = ({ adsetId, creativeId, name, headline, text, link }: PendingEntry) =>
  newAd({
    id: `ad-n${nextNumber('ad')}`,
    adsetId,
    creativeId,
    name,
    headline,
    text: textWithLink(text, link),
    link,
    status: 'off',
  })

interface Made {
  ad: MockAd
  /** The ad's row on the publish list, if it had one. */
  row?: PendingEntry
}

const batchIdOf = ({ id }: MockAd) => `pb-${id}`

/** Adds new ads to the account and records them as a published batch. */
function record({ id: adsetId, campaignId }: MockAdSet, made: readonly Made[]) {
  const [first] = made
  if (!first) return
  const at = mockNow().toISOString()
  const batchId = batchIdOf(first.ad)
  const batch: PublishBatch = {
    id: batchId,
    adsetId,
    campaignId,
    at,
    ads: made.map(({ ad, row }) => ({
      id: row?.id ?? batchId,
      creativeId: ad.creativeId,
      name: ad.name,
      pageId: row?.pageId,
      status: 'done',
      adId: ad.id,
      at,
    })),
  }
  const published = new Set(made.map(({ row }) => row?.id))
  const shown = new Set(made.map(({ ad }) => ad.creativeId))
  setState(({ ads, pending, campaigns, creatives, batches }) => ({
    ads: [...ads, ...made.map(({ ad }) => ad)],
    pending: pending.filter(({ id }) => !published.has(id)),
    batches: [batch, ...batches],
    campaigns: campaigns.map((campaign) =>
      campaign.id === campaignId
        ? {
            ...campaign,
            creatives: campaign.creatives + made.length,
            note: PUBLISH_COPY.logged(made.length),
          }
        : campaign,
    ),
    creatives: creatives.map((creative) =>
      shown.has(creative.id) && !creative.used
        ? { ...creative, used: campaignById({ campaigns }, campaignId)?.name }
        : creative,
    ),
  }))
}

/** Removes batches from the page's list of recently published ads. */
export function dismissBatches(adSetId: string, batchIds: readonly string[]): ActionResult {
  const { batches, dismissedBatches } = getState()
  const fresh = batches.flatMap(({ id, adsetId }) =>
    adsetId === adSetId && batchIds.includes(id) && !dismissedBatches.includes(id) ? [id] : [],
  )
  if (fresh.length === 0) return NOTHING
  setState({ dismissedBatches: [...fresh, ...dismissedBatches] })
  return { ok: true }
}
