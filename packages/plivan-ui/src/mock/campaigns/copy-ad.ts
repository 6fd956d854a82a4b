import { OPERATIONS_COPY } from '../../campaigns/operations/operations-copy.ts'
import { ALL_CAMPAIGNS_GROUP } from '../../campaigns/state/campaigns-data.ts'
import { refuseWithCode } from '../../campaigns/state/refusals.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { ROUTES } from '../../core/routes.ts'
import {
  adById,
  adSetById,
  campaignById,
  groupOfCampaign,
  useCampaignsStore,
} from './campaigns-store.ts'
import { newAd, nextNumber } from './made-here.ts'

const COPY = OPERATIONS_COPY.copied

/** Copies an ad into another ad set, where it starts paused. */
export function copyAd(adId: string, adsetId: string): ActionResult<{ adId: string }> {
  const account = useCampaignsStore.getState()
  const ad = adById(account, adId)
  const adSet = adSetById(account, adsetId)
  if (!ad || !adSet) return NOTHING
  if (ad.adsetId === adsetId) return refuseWithCode('SAME_AD_SET', COPY.same)

  const { paused: _, pausedIso: _since, ...kept } = ad
  // An ad without its own link uses its campaign's, which the copy has to keep.
  const former = campaignById(account, adSetById(account, ad.adsetId)?.campaignId ?? '')
  const link = ad.link ?? former?.link
  const copy = newAd({ ...kept, link, id: `ad-c${nextNumber('ad')}`, adsetId, status: 'off' })
  useCampaignsStore.setState(({ ads }) => ({ ads: [...ads, copy] }))
  const { campaignId } = adSet
  const groupId = groupOfCampaign(account, campaignId)?.id ?? ALL_CAMPAIGNS_GROUP
  return {
    ok: true,
    adId: copy.id,
    message: COPY.done(ad.name, adSet.name),
    route: ROUTES.adSet(groupId, campaignId, adsetId),
  }
}
