import type { MockAd } from '../shop/ads.ts'
import { adSetsOfCampaign, type MockAccount } from './campaigns-store.ts'

type Judged = Pick<MockAccount, 'ads' | 'thresholds'>

/** An ad's name without its start date, such as "Unboxing · Reels". */
export const shortName = ({ name }: Pick<MockAd, 'name'>) =>
  name.split(' · ').slice(0, 2).join(' · ')

/** The running ads whose cost per order is above the threshold. */
export const leakersOf = ({ ads, thresholds: { leaker } }: Judged) =>
  withCost(ads).filter(({ ad, cost }) => ad.status === 'on' && cost > leaker)

/** The paused ads whose cost per order was low. */
export const winnersOf = ({ ads, thresholds: { winner } }: Judged) =>
  withCost(ads).filter(({ ad, cost }) => ad.status === 'off' && cost < winner)

/** Pairs ads with their cost per order. Ads without orders are left out. */
const withCost = (ads: readonly MockAd[]) =>
  ads.flatMap((ad) => (ad.orders > 0 ? [{ ad, cost: ad.spend / ad.orders }] : []))

/** Whether an ad of the campaign shows the creative. */
export const campaignShowsCreative = (
  account: MockAccount,
  campaignId: string,
  creativeId: string,
) =>
  adSetsOfCampaign(account, campaignId).some(({ id }) =>
    account.ads.some((ad) => ad.adsetId === id && ad.creativeId === creativeId),
  )
