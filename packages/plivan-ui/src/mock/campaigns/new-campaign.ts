import type { MetaPlacements } from '@plivan/contract/records/meta-write.ts'
import { CAMPAIGNS_COPY } from '../../campaigns/campaigns-copy.ts'
import type { MadeCampaign } from '../../campaigns/entry/new-campaign.ts'
import type { NewCampaignInput } from '../../campaigns/operations/create-campaign.ts'
import { OPERATIONS_COPY } from '../../campaigns/operations/operations-copy.ts'
import { creativeOfRender } from '../../campaigns/publish/list/creative-media.ts'
import { ALL_CAMPAIGNS_GROUP } from '../../campaigns/state/campaigns-data.ts'
import { refuseWithCode } from '../../campaigns/state/refusals.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { ROUTES } from '../../core/routes.ts'
import { defaultAdCopy } from '../shop/ad-copy.ts'
import type { MockAdSet, MockCampaign } from '../shop/campaigns.ts'
import { MOCK_SITE, mockProducts } from '../shop/products.ts'
import { groupById, type MockAccount, useCampaignsStore } from './campaigns-store.ts'
import { withCreative } from './creatives.ts'
import { newAd, newMetaId, nextNumber, today, undoWith } from './made-here.ts'

const COPY = OPERATIONS_COPY.campaign
/** In dollars per day. */
const USUAL_BUDGET = 8

/** Creates a campaign, unless one with the same name exists. */
export function createCampaign(input: NewCampaignInput): ActionResult<MadeCampaign> {
  const held = useCampaignsStore.getState().campaigns.find(({ name }) => name === input.name)
  if (!held) return addCampaign(input)
  const status = CAMPAIGNS_COPY.status[held.status].toLowerCase()
  return refuseWithCode('CAMPAIGN_EXISTS', COPY.exists(held.name, status))
}

/** Creates a campaign with an ad set. A campaign for a creative starts immediately, with its ad. */
export function addCampaign(input: NewCampaignInput): ActionResult<MadeCampaign> {
  const account = useCampaignsStore.getState()
  const group = input.groupId
    ? groupById(account, input.groupId)
    : groupOfProduct(account, input.productId || guessProductId(input.name))
  if (input.groupId && (!group || group.archived)) return NOTHING

  const creative = input.creative && creativeOfRender(input.creative)
  const id = `cp-x${nextNumber('campaign')}`
  const campaign: MockCampaign = {
    id,
    metaId: newMetaId('0635'),
    name: input.name,
    objective: input.objective ?? 'Purchases',
    link: group?.link ?? MOCK_SITE,
    ...today(),
    platform: platformWords(input.placements) ?? 'Instagram + Facebook',
    status: 'learning',
    budget: input.dailyBudget || USUAL_BUDGET,
    spend: 0,
    orders: 0,
    cpo: 0,
    roas: 0,
    creatives: creative ? 1 : 0,
    note: COPY.logged,
  }
  const placement = creative?.kind === 'video' ? 'Reels' : 'Feed'
  const adSet: MockAdSet = {
    id: `as-${id}`,
    metaId: newMetaId('0735'),
    campaignId: id,
    name: `${group?.name ?? input.name} · ${placement}`,
    audience: 'Picked by Zorvel Marketing · people like your buyers · 25–54',
    placement,
    status: 'on',
    budget: campaign.budget,
    ...today(),
  }
  const ad =
    creative &&
    newAd({
      id: `ad-${id}`,
      adsetId: adSet.id,
      creativeId: creative.id,
      name: creative.title,
      ...defaultAdCopy(group?.productId),
      link: campaign.link,
      status: 'on',
    })
  useCampaignsStore.setState(({ groups, campaigns, adSets, ads, creatives }) => ({
    campaigns: [...campaigns, campaign],
    adSets: [...adSets, adSet],
    ads: ad ? [...ads, ad] : ads,
    creatives: creative ? withCreative(creatives, creative) : creatives,
    groups: groups.map((one) =>
      one.id === group?.id ? { ...one, campaignIds: [...one.campaignIds, id] } : one,
    ),
  }))
  return {
    ok: true,
    message: COPY.created(input.name),
    route: ROUTES.campaign(group?.id ?? ALL_CAMPAIGNS_GROUP, id),
    campaignId: id,
    adsetId: adSet.id,
    undo: undoWith(() => removeCampaign(id)),
  }
}

const groupOfProduct = ({ groups }: Pick<MockAccount, 'groups'>, product: string | undefined) =>
  groups.find(({ productId, archived }) => productId === product && !archived)

const guessProductId = (name: string) =>
  mockProducts.find((product) => name.toLowerCase().includes(product.short.toLowerCase()))?.id

/** Undefined if Meta chooses the placements. */
export function platformWords(placements: MetaPlacements | undefined) {
  const { publisherPlatforms = [] } = placements ?? {}
  const [facebook, instagram] = ['facebook', 'instagram'].map((name) =>
    publisherPlatforms.includes(name),
  )
  if (facebook && instagram) return 'Instagram + Facebook'
  if (instagram) return 'Instagram'
  return facebook ? 'Facebook' : undefined
}

/** Removes a campaign and everything in it. */
function removeCampaign(campaignId: string) {
  const { adSets } = useCampaignsStore.getState()
  const gone = new Set(adSets.flatMap((one) => (one.campaignId === campaignId ? [one.id] : [])))
  useCampaignsStore.setState((account) => ({
    campaigns: account.campaigns.filter(({ id }) => id !== campaignId),
    adSets: account.adSets.filter(({ id }) => !gone.has(id)),
    ads: account.ads.filter(({ adsetId }) => !gone.has(adsetId)),
    pending: account.pending.filter(({ adsetId }) => !gone.has(adsetId)),
    groups: account.groups.map((group) =>
      group.campaignIds.includes(campaignId)
        ? { ...group, campaignIds: group.campaignIds.filter((id) => id !== campaignId) }
        : group,
    ),
  }))
}
