import type { MetaTreeSchema } from '@plivan/contract/records/meta-tree.ts'
import type { z } from 'zod'
import type { Creative } from '../account/account-change.ts'
import { isAdSetDelivering, type PlayedCampaign } from '../account/play-account.ts'
import type { AccountBooks, Span } from '../figures/account-books.ts'
import { metricsOf } from '../figures/tally.ts'

type Tree = z.input<typeof MetaTreeSchema>

interface TreeInput {
  books: AccountBooks
  span: Span
  withShopOrders: boolean
  /** Returns the address of an ad's public web page. */
  pageOf: (adId: string) => string
  /** Returns the slug of the product that a creative shows. */
  productIn: (creative: Creative) => string | undefined
}

/** Returns the whole account, with the figures of each campaign, ad set and ad for a period. */
export function treeAnswer({ books, span, withShopOrders, pageOf, productIn }: TreeInput): Tree {
  const { adAccount, account, until } = books
  const tallyOf = books.byId(span)
  const common = ({ id, name, on, createdAt }: Listed) => ({
    id,
    name,
    status: switchWord(on),
    createdTime: createdAt,
    metrics: metricsOf(tallyOf(id), withShopOrders),
  })

  return {
    accountId: adAccount.id,
    accountName: adAccount.name,
    currency: adAccount.currency,
    timeZone: adAccount.timeZone,
    // The tree is as recent as the last change, even if its figures are older.
    fetchedAt: new Date(Math.max(until, account.changedAt)).toISOString(),
    campaigns: books.campaigns.map((campaign) => ({
      ...common(campaign),
      objective: campaign.objective,
      learning: isLearning(campaign, until),
      dailyBudget: moneyOf(campaign.dailyBudget),
      startTime: campaign.startTime ?? campaign.createdAt,
      ...(campaign.stopTime && { stopTime: campaign.stopTime }),
      updatedTime: campaign.updatedAt,
    })),
    adsets: books.adSets.map((adSet) => ({
      ...common(adSet),
      campaignId: adSet.campaignId,
      effectiveStatus: deliveryWord(adSet.on, isAdSetDelivering(account, adSet)),
      dailyBudget: moneyOf(adSet.dailyBudget),
      optimizationGoal: goalOf(account.campaigns.get(adSet.campaignId)?.objective),
      targeting: adSet.targeting,
    })),
    ads: books.ads.map(({ ad, adSet }) => ({
      ...common(ad),
      adsetId: adSet.id,
      campaignId: adSet.campaignId,
      previewLink: pageOf(ad.id),
      creative: {
        ...creativeAnswer(ad.creative, pageOf(ad.id)),
        product: productIn(ad.creative) || null,
      },
    })),
  }
}

interface Listed {
  id: string
  name: string
  on: boolean
  createdAt: string
}

export const switchWord = (on: boolean) => (on ? 'active' : 'paused')

/** Returns Meta's term for whether something is being delivered, and if not, why. */
export function deliveryWord(on: boolean, delivering: boolean) {
  if (delivering) return 'ACTIVE'
  return on ? 'CAMPAIGN_PAUSED' : 'PAUSED'
}

export const moneyOf = (cents: number | null) => (cents === null ? null : cents / 100)

const LEARNING_MS = 3 * 24 * 60 * 60_000

/** Whether Meta is still learning where to show the ads. */
export const isLearning = ({ on, learnsSince, startTime }: PlayedCampaign, at: number) =>
  on && !(startTime && at < Date.parse(startTime)) && at - Date.parse(learnsSince) < LEARNING_MS

const GOALS: Record<string, string> = { OUTCOME_TRAFFIC: 'LINK_CLICKS', OUTCOME_AWARENESS: 'REACH' }

/** Returns what Meta optimises the ads for, which depends on the campaign's objective. */
const goalOf = (objective = '') => GOALS[objective] ?? 'OFFSITE_CONVERSIONS'

const creativeAnswer = (creative: Creative, permalink: string) => ({
  id: creative.id,
  media: creative.media,
  link: creative.link,
  headline: creative.headline,
  text: creative.text,
  cta: 'SHOP_NOW',
  permalink,
  thumbnailUrl: creative.posterUrl,
  imageUrl: creative.posterUrl,
})
