import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'
import type { InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'
import type { Call, Service } from '../../module.ts'
import { isRefused } from '../connection/meta-link.ts'
import { answerQuestion } from './answer-question.ts'
import { insightsFor } from './figure-routes.ts'
import { moneyIn } from './figures-in-words.ts'
import { meantRow } from './meant-row.ts'

type Insights = z.input<typeof InsightsSchema>

const FLOWS = /^\/flow\b|\b(?:flows?|retargeting|abandoned|win-?back)\b/i
const WHEN = /\bwhen\b.*\b(?:runs?|running|starts?|ends?|ads?|campaigns?)\b|\bcalendar\b/i
const CHANGE =
  /^\/campaign\b|\bbudget\b|\b(?:raise|lower|reduce|increase|upload|publish|put|add|run|give)\b.*\b(?:to|into|in|by|a day|more|less)\b/i
const FIGURES =
  /^\/numbers\b|\b(?:sell|sells|sold|sales|spend|spent|cost|costs|purchases?|orders?|roas|numbers|last week|campaigns?|ads?|pause)\b/i
const MEANING = /\bmean(?:s|ing)?\b/i
const QUESTION = /^\W*(?:how|what|which|why|who|when|where|did|does|do|is|are|was|were)\b/i
const GOES_ON = /^(?:and|what about|how about)\b/i
const THIS_ONE = /\b(?:this|that|it)\b/i

/** Answers the assistant's questions about ads from the books of the ad account. */
export function answerAboutAds(
  service: Service,
  question: AskedQuestion,
  call: Call,
): AskAnswer | undefined {
  const { message, lanes } = question
  if (FLOWS.test(message)) {
    const text = 'Retargeting is coming soon. It will write to people who left without buying.'
    return lanes.includes('flow') ? { text, lane: 'flow' } : { text }
  }
  if (MEANING.test(message)) return undefined
  const isChange = CHANGE.test(message) && !QUESTION.test(message)
  const isAboutAds = isChange || WHEN.test(message) || FIGURES.test(message)
  const link = service.store.get('metaLinks', call.organization.id)
  if (!link || isRefused(link, service.now())) return isAboutAds ? NOT_CONNECTED : undefined
  const insights = insightsFor(service, call, LAST_WEEK)
  if (!isAboutAds && !meantRow({ question: message }, insights)) return undefined
  if (isChange && lanes.includes('campaign_change')) {
    return changeAnswer(service, question, call, insights)
  }
  if (WHEN.test(message)) {
    return {
      text: 'The calendar shows day by day which of your campaigns run.',
      openScreens: ['calendar', 'campaigns'],
    }
  }
  return figuresAnswer(question, insights)
}

const LAST_WEEK = { range: 'last_7d', attribution: 'click_7d', compare: 'period' } as const

const NOT_CONNECTED: AskAnswer = {
  text: 'I can only see your ads once Meta is connected.',
  card: {
    kind: 'facts',
    topic: 'connections',
    title: 'Meta',
    rows: [{ label: 'Connection', value: 'Not connected', strong: true }],
    actions: [{ kind: 'connect_meta', primary: true }],
  },
}

/** The page works the change out. It is told which campaign and which creative were meant before. */
function changeAnswer(
  { store }: Service,
  { message, conversation, page }: AskedQuestion,
  { organization }: Call,
  { campaigns }: Insights,
): AskAnswer {
  const said = [message, ...conversation.map(({ text }) => text).toReversed()]
  const named = said
    .map((text) => campaigns.find(({ name }) => text.toLowerCase().includes(name.toLowerCase())))
    .find((campaign) => campaign !== undefined)
  const open = store.get('libraryItems', page?.itemId ?? '')
  const isOpen = THIS_ONE.test(message) && open?.organizationId === organization.id
  return {
    text: 'Tell me which campaign you mean, and what should change.',
    lane: 'campaign_change',
    ...(named && { laneCampaignId: named.id }),
    ...(isOpen && { laneMediaAssetId: open.id }),
    openScreens: ['campaigns'],
  }
}

function figuresAnswer({ message, conversation }: AskedQuestion, insights: Insights): AskAnswer {
  const earlier = conversation.findLast(({ role }) => role === 'user')?.text
  const asked = { question: message, ...(GOES_ON.test(message) && { priorQuestion: earlier }) }
  const { text, bullets } = answerQuestion(asked, insights)
  const words = [text, ...bullets.map((bullet) => `• ${bullet}`)].join('\n')
  const { currency, totals, previous } = insights
  const money = moneyIn(currency)

  const meant = meantRow(asked, insights)
  const campaign = insights.campaigns.find((row) => row.name === meant?.name)
  if (campaign) {
    const { spend, purchases, roas } = campaign.metrics
    return {
      text: words,
      card: { kind: 'campaign', name: campaign.name, spend, purchases, roas, note: 'Last 7 days' },
      nextSteps: [`Raise the budget of ${campaign.name}`, 'Which campaign sold best?'],
    }
  }
  return {
    text: words,
    card: {
      kind: 'numbers',
      title: 'Last 7 days',
      items: [
        {
          label: 'Sales',
          value: money(totals.purchaseValue),
          delta: deltaOf(totals.purchaseValue, previous.purchaseValue),
        },
        {
          label: 'Spend',
          value: money(totals.spend),
          delta: deltaOf(totals.spend, previous.spend),
        },
        {
          label: 'Purchases',
          value: totals.purchases.toLocaleString('en-US'),
          delta: deltaOf(totals.purchases, previous.purchases),
        },
      ],
    },
    nextSteps: ['Which ad sells best?', 'Which ads should I pause?'],
  }
}

function deltaOf(now: number, before: number) {
  if (before === 0) return null
  const percent = Math.round((100 * (now - before)) / before)
  if (percent === 0) return null
  return `${percent < 0 ? '−' : '+'}${Math.abs(percent)}%`
}
