import type { CampaignsSnapshot } from '../../campaigns/campaigns-snapshot.ts'
import type { campaigns } from '../../campaigns/entry/campaigns.ts'
import { createGroupOperations } from '../../campaigns/operations/groups.ts'
import type { AdView } from '../../campaigns/state/campaigns-data.ts'
import { derive } from '../../core/adapters/derive.ts'
import { mockNow, useMockClock } from '../../data/entry/page-clock.ts'
import { drawingOf } from '../shop/drawings.ts'
import { useCampaignsStore } from './campaigns-store.ts'
import { copyAd } from './copy-ad.ts'
import { createAdSet } from './create-ad-set.ts'
import { deleteAds } from './delete-ads.ts'
import { addCampaign, createCampaign } from './new-campaign.ts'
import {
  queueCreative,
  queueCreatives,
  removePending,
  updatePending,
  uploadFile,
} from './publish-list.ts'
import { attach, dismissBatches, publishAll } from './publishing.ts'
import { setBudget } from './set-budget.ts'
import { shownAccount } from './shown-account.ts'
import { switchAds } from './switch-ads.ts'

/** The request status of the snapshot. The sample shop sends no requests. */
const SETTLED = {
  status: 'ready',
  error: null,
  errorCode: null,
  groupsFailed: false,
  rangeStatus: 'ready',
  rangeErrorCode: null,
  switching: [],
  published: [],
  writesWords: false,
  words: new Map(),
  newRows: new Set(),
  uploads: [],
  saveError: null,
  publishing: [],
  running: [],
} satisfies Partial<CampaignsSnapshot>

/** The sample shop's ad account, in the format of a real one. */
export function createMockCampaignsAdapter(): ReturnType<typeof campaigns> {
  const snapshot = derive([useCampaignsStore, useMockClock], (): CampaignsSnapshot => {
    const account = useCampaignsStore.getState()
    const { pending, creatives, batches, dismissedBatches, adSetRange } = account
    const data = shownAccount(account)
    return {
      ...SETTLED,
      data,
      fetchedAt: mockNow().getTime(),
      pending,
      creatives: creatives.map((creative) => ({ media: drawn(creative.art), ...creative })),
      adSetRange,
      rangeAds: data.ads.map((ad) => scaledTo(adSetRange, ad)),
      justPublished: batches.filter(({ id }) => !dismissedBatches.includes(id)),
    }
  })

  return {
    ...snapshot,
    load: async () => snapshot.getSnapshot(),
    reload: async () => {},
    setAdSetRange: (range) => useCampaignsStore.setState({ adSetRange: range }),

    createCampaign: async (input) => createCampaign(input),
    addCampaign: async (input) => addCampaign(input),
    createAdSet: async (input) => createAdSet(input),
    setBudget: async (campaignId, dollars) => setBudget(campaignId, dollars),
    switchAds: async (wishes) => switchAds(wishes),
    copyAd: async (adId, adsetId) => copyAd(adId, adsetId),
    deleteAds: async (ids) => deleteAds(ids),
    adPreviews: async () => null,

    ...createGroupOperations({
      dataNow: () => shownAccount(useCampaignsStore.getState()),
      write: async (change) =>
        useCampaignsStore.setState(({ groups }) => ({ groups: change(groups) })),
    }),

    queueCreative,
    queueCreatives,
    uploadFile: async (adSetId, file) => uploadFile(adSetId, file),
    removeUpload: () => {},
    updatePending,
    removePending,
    newSuggestions: async () => {},
    savePending: async () => {},

    publishAll: async (adSetId, rowIds) => publishAll(adSetId, rowIds),
    attach: async (creative, campaignId) => attach(creative, campaignId),
    loadJustPublished: async () => {},
    dismissBatches: async (adSetId, batchIds) => dismissBatches(adSetId, batchIds),
  }
}

/** The sample creatives are drawings, even those that represent videos. */
function drawn(art: string) {
  const src = drawingOf(art)
  return src ? { kind: 'image' as const, src } : undefined
}

/** The number of days that the sample figures cover. */
const SAMPLE_DAYS = 30

/** An ad with its figures scaled to a range such as "last_7d_and_today". */
function scaledTo(range: string, ad: AdView): AdView {
  const days = Number(/\d+/.exec(range)?.[0] ?? 1)
  const share = Math.min(days / SAMPLE_DAYS, 1)
  const { ads, ...figures } = ad.totals
  const scaled = Object.entries(figures).map(([name, figure]) => [name, Math.round(figure * share)])
  return { ...ad, totals: { ...figures, ads, ...Object.fromEntries(scaled) } }
}
