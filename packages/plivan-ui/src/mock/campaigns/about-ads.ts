import type { MockAd } from '../shop/ads.ts'
import { adSetsOfCampaign, type MockAccount } from './campaigns-store.ts'

type Judged = Pick<MockAccount, 'ads' | 'thresholds'>

/** "Unboxing · Reels": its name without the day on which it began. */
export const shortName = ({ name }: Pick<MockAd, 'name'>) =>
  name.split(' · ').slice(0, 2).join(' · ')

/** The ads that run though a sale costs more than it may. */
export const leakersOf = ({ ads, thresholds: { leaker } }: Judged) =>
  withCost(ads).filter(({ ad, cost }) => ad.status === 'on' && cost > leaker)

/** The paused ads that sold well. */
export const winnersOf = ({ ads, thresholds: { winner } }: Judged) =>
  withCost(ads).filter(({ ad, cost }) => ad.status === 'off' && cost < winner)

/** The ads with what a sale cost. One that has sold nothing is not judged. */
const withCost = (ads: readonly MockAd[]) =>
  ads.flatMap((ad) => (ad.orders > 0 ? [{ ad, cost: ad.spend / ad.orders }] : []))

/** Whether an ad of the campaign shows the creative. */
export const isShownIn = (account: MockAccount, campaignId: string, creativeId: string) =>
  adSetsOfCampaign(account, campaignId).some(({ id }) =>
    account.ads.some((ad) => ad.adsetId === id && ad.creativeId === creativeId),
  )
