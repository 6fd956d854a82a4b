import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import {
  CreateCampaignSchema,
  ReachEstimateRequestSchema,
} from '@plivan/contract/records/meta-write.ts'
import { addDays } from '../src/kit/filters/days.ts'
import { isoDate } from '../src/lib/dates.ts'
import { libraryItemOf } from '../src/testing/library-items.ts'
import { installAds } from '../src/testing/stand-in-ads.ts'
import { answer } from '../src/testing/stand-in-bridge.ts'
import { weekOfAds } from '../src/testing/week-of-ads.ts'
import { ALL_MEDIA } from './media.ts'

const CREATIVES = ALL_MEDIA.filter(({ kind, url }) => kind === 'video' && url)
  .slice(0, 12)
  .map(({ url, poster, name }) =>
    libraryItemOf(name, { url, posterUrl: poster, width: 1080, height: 1920 }),
  )

const AUDIENCES = [
  { id: '1', name: 'Bought candles before', kind: 'customer_list', sizeLower: 4200 },
  { id: '2', name: 'Like our customers', kind: 'lookalike', sizeLower: 1_900_000 },
  { id: '3', name: 'Visited in 30 days', kind: 'website', sizeLower: 12_400 },
].map((audience) => ({ ...audience, usable: true }))

const SALES = [410, 380, 520, 610, 470, 330, 402]
const weekBefore = (today: string) =>
  weekOfAds(Object.fromEntries(SALES.map((sales, at) => [addDays(today, at - 7), sales])))

/** Installs a mock shop with all the data that the missions need. The page sends no requests. */
export function installMissionShop() {
  const shop = installAds([{ id: 's', budget: 20, ads: [{ id: 'a', spend: 90, sales: 8 }] }])
  const page = { hasNextPage: false, endCursor: null }
  const answers: Record<string, (body: unknown) => PlivanResponse> = {
    'GET /api/organization': () => answer({ id: 'fern', name: 'Fern & Ember', logoUrl: null }),
    'GET /api/library/assets': () => answer({ items: CREATIVES, ...page }),
    'GET /api/meta/audiences': () => answer({ audiences: AUDIENCES, truncated: false }),
    'GET /api/meta/insights': () => answer(weekBefore(isoDate(new Date()))),
    'POST /api/meta/ask': () =>
      answer({ text: '', bullets: ['Two new videos began on Thursday', 'The weekend was quiet'] }),
    'POST /api/meta/reach-estimate'(body) {
      const { dailyBudget } = ReachEstimateRequestSchema.parse(body)
      const people = { usersLowerBound: dailyBudget * 55, usersUpperBound: dailyBudget * 160 }
      return answer({ currency: 'USD', dailyBudget, ...people, estimateReady: true })
    },
    'POST /api/meta/campaigns'(body) {
      const { name, dailyBudget } = CreateCampaignSchema.parse(body)
      const { campaigns, adsets } = shop.account
      const campaignId = `c${campaigns.length}`
      const adsetId = `s${adsets.length}`
      const [campaign] = campaigns
      const [adSet] = adsets
      if (campaign) campaigns.push({ ...campaign, id: campaignId, name, dailyBudget })
      if (adSet) adsets.push({ ...adSet, id: adsetId, campaignId })
      return answer({ ok: true, campaignId, adsetId })
    },
  }
  shop.trick = (request, body) => answers[request.replace(/\?.*/, '')]?.(body)
}
