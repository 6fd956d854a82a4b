import { isQuestion } from '@plivan/contract/reading/is-question.ts'
import { type AskAnswer, AskRequestSchema } from '@plivan/contract/records/assistant.ts'
import type { Insights, InsightsReply, MetaOverview } from '@plivan/contract/records/insights.ts'
import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { assistantState } from '../../assistant/conversation/assistant-state.ts'
import { campaignReply } from '../../assistant/skills/campaign-skill.ts'
import type { SampleAnswers } from '../../core/api/request.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import { useAdsViewStore } from '../../data/entry/view-state.ts'
import { addDays } from '../../data/figures/account-clock.ts'
import { EMPTY_METRICS, emptyInsights } from '../../data/figures/empty-insights.ts'
import { useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { salesPerDay } from '../figures/windows.ts'
import { mockBoards } from './canned-answers.ts'
import { CHANGES } from './changes.ts'
import { adsSummary } from './summary.ts'
import { totalsForRange } from './totals.ts'

/** The totals of the last seven days, which match those on the Data page. */
function weekTotals() {
  const filters = { range: '7', attribution: '7d' } as const
  const totals = totalsForRange(useCampaignsStore.getState().ads, filters, mockNow())
  const previous: MetaMetrics = {
    ...EMPTY_METRICS,
    spend: totals.spend / (1 + CHANGES.spend),
    purchases: Math.round(totals.purchases / (1 + CHANGES.purchases)),
    purchaseValue: totals.purchaseValue / (1 + CHANGES.sales),
  }
  return { totals, previous }
}

function weekInsights(): Insights {
  const now = mockNow()
  const query = { range: 'last_7d', attribution: 'click_7d', compare: 'period' } as const
  const week = emptyInsights(query, now)
  const { totals, previous } = weekTotals()
  const { values } = salesPerDay(now, '7')
  const sold = values.reduce((sum, value) => sum + value, 0)
  const byDay = values.map((value, day) => ({
    at: addDays(week.since, day),
    metrics: { ...EMPTY_METRICS, purchaseValue: (totals.purchaseValue * value) / sold },
  }))
  return { ...week, totals, previous, byDay }
}

const ABOUT_FIGURES = /\b(?:sales|sells?|sold|spen[dt]|purchases)\b(?!.*\bcredits?\b)/i

/**
 * Answers questions about campaigns and figures, because the server's assistant only knows the real
 * shop's. Undefined for any other question.
 */
function assistantAnswer(asked: unknown): AskAnswer | undefined {
  const { message, conversation } = AskRequestSchema.parse(asked)
  const earlier = conversation.flatMap(({ role, text }) => (role === 'user' ? [text] : []))
  const state = assistantState('')
  const campaignId = [...earlier, message]
    .flatMap((text) => state.campaigns.filter(({ name }) => text.includes(name)))
    .at(-1)?.id
  if (campaignReply(message, state, { earlier, meant: { campaignId } }))
    return { text: '', lane: 'campaign_change', laneCampaignId: campaignId }
  if (!isQuestion(message) || !ABOUT_FIGURES.test(message)) return undefined
  const week = { ...useAdsViewStore.getInitialState(), range: '7' } as const
  const { text } = adsSummary(useCampaignsStore.getState(), week, mockNow())
  return { text: `In the last 7 days, ${text}`, openScreens: ['data'] }
}

/** The answers to requests that some pages send directly to the ad account. */
export const accountAnswers: SampleAnswers = {
  'GET /api/meta/overview': (): MetaOverview => ({
    state: 'ready',
    currency: 'USD',
    ...weekTotals(),
  }),
  'GET /api/meta/insights': weekInsights,
  'POST /api/meta/ask': (): InsightsReply => {
    const { text = '', bullets = [] } = mockBoards.answers['Why did sales drop on Sunday?'] ?? {}
    return { text, bullets: [...bullets] }
  },
  'POST /api/assistant/ask': assistantAnswer,
}
