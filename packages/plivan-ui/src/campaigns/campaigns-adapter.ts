import { campaignsSnapshot, setAdSetRange } from './campaigns-snapshot.ts'
import { reloadTrees } from './entry/meta-tree.ts'
import { adPreviews } from './operations/ad-previews.ts'
import { setBudget } from './operations/change-budget.ts'
import { copyAd } from './operations/copy-ad.ts'
import { createAdSet } from './operations/create-ad-set.ts'
import { addCampaign, createCampaign } from './operations/create-campaign.ts'
import { deleteAds } from './operations/delete-ads.ts'
import {
  addCampaignsToGroup,
  addGroup,
  archiveGroup,
  moveCampaign,
  updateGroup,
} from './operations/groups.ts'
import { switchAds } from './operations/switch-ads.ts'
import { queueCreative, queueCreatives } from './publish/list/queue-creatives.ts'
import { removeUpload, uploadFile } from './publish/list/uploads.ts'
import { attach } from './publish/sending/attach.ts'
import { saveBatchesNow } from './publish/sending/batches.ts'
import { publishAll } from './publish/sending/publish-rows.ts'
import { dismissBatches, loadJustPublished } from './publish/sending/recent-batches.ts'
import { newSuggestions } from './publish/words/ad-words.ts'
import { removePending, updatePending } from './publish/words/edit-rows.ts'
import { readCampaigns } from './state/campaigns-now.ts'
import { recordChange } from './state/write-campaigns.ts'
import { writeLinks } from './state/write-links.ts'

/** The shop's Meta ad account, with the groups and the publish list that its members keep. */
export const createRealCampaignsAdapter = () => ({
  ...campaignsSnapshot,
  /**
   * Reads the members' groups and publish list, and refreshes the account's figures if they are
   * outdated.
   */
  async load() {
    await readCampaigns()
    return campaignsSnapshot.getSnapshot()
  },
  /** Reads the account's figures again. */
  reload: reloadTrees,
  setAdSetRange,

  createCampaign,
  addCampaign,
  createAdSet,
  setBudget,
  switchAds,
  copyAd,
  deleteAds,
  adPreviews,

  addGroup,
  updateGroup,
  archiveGroup,
  moveCampaign,
  addCampaignsToGroup,

  queueCreative,
  queueCreatives,
  uploadFile,
  removeUpload,
  updatePending,
  removePending,
  newSuggestions,
  /** Retries saving this window's unsaved changes. */
  async savePending() {
    await Promise.all([recordChange((state) => state), writeLinks(), saveBatchesNow()])
  },

  publishAll,
  attach,
  loadJustPublished,
  dismissBatches,
})
