import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { answerQuestion } from '../../meta/answers/answer-question.ts'
import { adsThatSold } from '../../meta/answers/figures-in-words.ts'
import type { Insights } from '../../meta/answers/insights-answer.ts'
import type { ChatInsights } from '../../meta/answers/insights-for-chats.ts'
import type { Shop } from '../shop.ts'
import { asksForFigures } from './asks-for-figures.ts'

const NOT_CONNECTED =
  'I cannot read your ads, because Meta is not connected. Connect it in the settings, then ask again.'

type Answer = JsonObject & { summary: string }

/** Answers a question about the shop's ads in words. Undefined for any other text. */
export const answerFiguresQuestion = (
  text: string,
  shop: Pick<Shop, 'campaigns' | 'insights'>,
  at: string,
) => (asksForFigures(text, shop.campaigns) ? figuresOf(text, shop.insights(at)).summary : undefined)

/**
 * Answers a question about the shop's ads, in words and with all ads that cost something, the best
 * first.
 */
export function figuresOf(question: string, books: ChatInsights | null): Answer {
  if (!books) return { kind: 'agent', summary: NOT_CONNECTED, results: [] }
  const { text, bullets, insights, read } = answerQuestion({ question }, books)
  const { since, until, currency, campaigns } = insights
  // "How did Gift boxes do?" is about the ads of that campaign alone.
  const named = campaigns.flatMap(({ id, name }) => (read.names.includes(name) ? id : []))
  const asked = insights.ads.filter(
    ({ campaignId }) => named.length === 0 || named.includes(campaignId),
  )
  const sellers = adsThatSold(asked)
  const others = asked
    .filter((ad) => ad.metrics.spend > 0 && !sellers.includes(ad))
    .toSorted((a, b) => b.metrics.purchases - a.metrics.purchases)
  const ads = [...sellers, ...others].map((ad, place) =>
    adEntry(ad, place + 1, insights, books.pageOf),
  )
  const lines = bullets.map((bullet) => `- ${bullet}`)
  return {
    kind: 'agent',
    summary: [text, ...lines].join('\n'),
    results: [
      {
        kind: 'meta_insights',
        metric: 'purchases',
        considered: ads.length,
        since,
        until,
        currency,
        ads,
      },
    ],
  }
}

function adEntry(
  { id, name, campaignId, adsetId, media, thumbnailUrl, metrics }: Insights['ads'][number],
  rank: number,
  { campaigns }: Insights,
  pageOf: ChatInsights['pageOf'],
): JsonObject {
  const campaign = campaigns.find((candidate) => candidate.id === campaignId)
  return {
    rank,
    ad_id: id,
    name,
    campaign: campaign?.name ?? null,
    adset: campaign?.adsets.find((adSet) => adSet.id === adsetId)?.name ?? null,
    media: media ?? null,
    thumbnail_url: thumbnailUrl ?? null,
    permalink: pageOf(id),
    metrics: {
      purchases: metrics.purchases,
      cost_per_purchase: metrics.costPerPurchase ?? null,
      roas: metrics.roas ?? null,
      spend: metrics.spend,
      ctr: metrics.ctr ?? null,
      clicks: metrics.clicks ?? null,
      impressions: metrics.impressions ?? null,
    },
  }
}
