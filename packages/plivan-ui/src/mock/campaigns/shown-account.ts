import type { MetaTargeting } from '@plivan/contract/records/meta-tree.ts'
import { sumTotals, type Totals } from '../../campaigns/entry/totals.ts'
import {
  type AdView,
  type CampaignsData,
  groupViews,
} from '../../campaigns/state/campaigns-data.ts'
import type { MockAd } from '../shop/ads.ts'
import type { MockAdSet, MockCampaign } from '../shop/campaigns.ts'
import { drawingOf } from '../shop/drawings.ts'
import { adSetsOfCampaign, campaignById, type MockAccount } from './campaigns-store.ts'

/** Converts the sample shop's account into the records that the pages use. */
export function shownAccount(account: MockAccount): CampaignsData {
  const { groups, groupOf } = groupViews(account.groups, account.campaigns)
  const ads = account.ads.map((ad) => adView(ad, account))
  const totalsOf = (isIn: (ad: AdView) => boolean) =>
    sumTotals(ads.filter(isIn).map(({ totals }) => totals))
  return {
    currency: 'USD',
    thresholds: account.thresholds,
    earlyAds: new Set(),
    groups,
    campaigns: account.campaigns.map(({ id, name, objective, status, sinceIso, budget, note }) => ({
      id,
      groupId: groupOf(id),
      name,
      objective,
      status,
      createdAt: startOf(sinceIso),
      budget,
      holdsBudget: false,
      note,
      totals: totalsOf(({ campaignId }) => campaignId === id),
    })),
    adSets: account.campaigns.flatMap((campaign) =>
      adSetsOfCampaign(account, campaign.id).map((adSet) => ({
        id: adSet.id,
        campaignId: campaign.id,
        name: adSet.name,
        targeting: targetingOf(adSet, campaign),
        delivers: adSet.status === 'on' && campaign.status !== 'paused',
        isOn: adSet.status === 'on',
        budget: adSet.budget,
        createdAt: startOf(adSet.sinceIso),
        totals: totalsOf(({ adsetId }) => adsetId === adSet.id),
      })),
    ),
    ads,
    events: eventsOf(account),
    formerPages: [],
  }
}

function adView(ad: MockAd, account: MockAccount): AdView {
  const { id, adsetId, creativeId, name, headline, text } = ad
  const campaignId = account.adSets.find((adSet) => adSet.id === adsetId)?.campaignId ?? ''
  const creative = account.creatives.find((one) => one.id === creativeId)
  return {
    id,
    adsetId,
    campaignId,
    creativeId,
    name,
    headline,
    text,
    link: withScheme(ad.link ?? campaignById(account, campaignId)?.link ?? ''),
    isOn: ad.status === 'on',
    createdAt: ad.madeAt ?? startOf(ad.sinceIso),
    kind: creative?.kind ?? 'image',
    picture: creative?.media?.src ?? drawingOf(creative?.art ?? ''),
    previewLink: null,
    permalink: null,
    totals: totalsOfAd(ad),
  }
}

const totalsOfAd = (ad: MockAd): Totals => ({
  ads: 1,
  spend: ad.spend,
  orders: ad.orders,
  sales: ad.sales,
  metaOrders: ad.mOrders,
  metaSales: ad.mValue,
  carts: ad.carts,
  impressions: ad.impr,
  clicks: ad.clicks,
})

/**
 * The ads that the operator has switched, newest first, followed by those that were paused from the
 * start.
 */
const eventsOf = ({ events, ads }: MockAccount): CampaignsData['events'] => [
  ...events.toReversed().map((event) => ({ ...event, you: true })),
  ...ads.flatMap(({ id, pausedIso, paused }) => {
    if (!pausedIso) return []
    const note = paused?.split(' · ')[1]
    return [{ adId: id, on: false, at: startOf(pausedIso), you: false, note }]
  }),
]

/** The start of a day in the operator's time zone. */
const startOf = (isoDay: string) => new Date(`${isoDay}T00:00`).toISOString()

const withScheme = (link: string) => (!link || link.includes('://') ? link : `https://${link}`)

const COUNTRY_CODES: Readonly<Record<string, string>> = { UK: 'GB', Portugal: 'PT' }
const AGES = /^(\d+)(?:–| to )(\d+)$/

/** Parses a line such as "Likes dogs and cats · 25–54 · US, UK". */
function targetingOf({ audience }: MockAdSet, { platform }: MockCampaign): MetaTargeting {
  const targeting: MetaTargeting = {
    countries: [],
    interests: [],
    customAudiences: [],
    advantageAudience: false,
    publisherPlatforms: platform.toLowerCase().split(' + '),
    positions: [],
  }
  for (const part of audience.split(' · ')) {
    const ages = AGES.exec(part)
    const countries = part.split(', ').map((name) => COUNTRY_CODES[name] ?? name)
    if (ages) {
      targeting.ageMin = Number(ages[1])
      targeting.ageMax = Number(ages[2])
    } else if (countries.every((code) => /^[A-Z]{2}$/.test(code))) targeting.countries = countries
    else if (part === ADVANTAGE_AUDIENCE) targeting.advantageAudience = true
    else targeting.interests.push(part)
  }
  return targeting
}

/** The audience of an ad set that leaves the choice of people to Meta. */
export const ADVANTAGE_AUDIENCE = 'Advantage+ audience'
