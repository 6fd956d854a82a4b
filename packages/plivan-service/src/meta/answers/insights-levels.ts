import type { InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'
import { isAdSetDelivering } from '../account/play-account.ts'
import type { AccountBooks, Span } from '../figures/account-books.ts'
import type { Metrics, Tally } from '../figures/tally.ts'
import { deliveryWord, isLearning, moneyOf, switchWord } from './tree-answer.ts'

type Levels = Pick<z.input<typeof InsightsSchema>, 'campaigns' | 'ads'>

/** An account's campaigns with their ad sets, and all its ads, with their figures for a period. */
export function insightsLevels(
  { account, until, campaigns, adSets, ads, byId }: AccountBooks,
  span: Span,
  metrics: (tally: Tally) => Metrics,
): Levels {
  const tallyOf = byId(span)
  const metricsOf = (id: string) => metrics(tallyOf(id))
  return {
    campaigns: campaigns.map((campaign) => ({
      id: campaign.id,
      name: campaign.name,
      status: switchWord(campaign.on),
      effectiveStatus: deliveryWord(campaign.on, campaign.on),
      objective: campaign.objective,
      learning: isLearning(campaign, until),
      dailyBudget: moneyOf(campaign.dailyBudget),
      metrics: metricsOf(campaign.id),
      adsets: adSets
        .filter(({ campaignId }) => campaignId === campaign.id)
        .map((adSet) => ({
          id: adSet.id,
          name: adSet.name,
          status: switchWord(adSet.on),
          effectiveStatus: deliveryWord(adSet.on, isAdSetDelivering(account, adSet)),
          metrics: metricsOf(adSet.id),
        })),
    })),
    ads: ads.map(({ ad: { id, name, creative }, adSet }) => ({
      id,
      name,
      campaignId: adSet.campaignId,
      adsetId: adSet.id,
      media: creative.media,
      width: creative.width,
      height: creative.height,
      thumbnailUrl: creative.posterUrl,
      metrics: metricsOf(id),
    })),
  }
}
