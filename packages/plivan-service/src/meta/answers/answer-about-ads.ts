import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'
import type { InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'
import type { Call, Service } from '../../module.ts'
import { adAccountOf, isRefused } from '../connection/meta-link.ts'
import { clockIn } from '../figures/account-clock.ts'
import { answerAboutChanges } from './answer-about-changes.ts'
import { answerQuestion } from './answer-question.ts'
import { askedDays, LAST_WEEK } from './asked-days.ts'
import { insightsFor } from './figure-routes.ts'
import { moneyIn } from './figures-in-words.ts'
import { meantRow, type Question } from './meant-row.ts'

type Insights = z.input<typeof InsightsSchema>

const FLOWS = /^\/flow\b|\b(?:flows?|retargeting|abandoned|win-?back|back in stock)\b/i
const WHEN = /\bwhen\b.*\b(?:runs?|running|starts?|ends?|ads?|campaigns?)\b|\bcalendar\b/i
const RUNNING = /\b(?:what|which|is anything)\b.*\b(?:runs|running)\b/i
const FIGURES =
  /^\/numbers\b|\b(?:sells?|sold|selling|sales|spend|spent|costs?|purchases?|orders?|customers?|buys?|bought|buyers?|roas|returns?|revenue|numbers|campaigns?|ads?|budgets?|(?:last|this) (?:week|month))\b/i
const MEANING = /\bmean(?:s|ing)?\b|\bgood roas\b/i
const CONNECTION = /\bmeta\b.*\bconnect(?:ed|ion)\b|\bconnect(?:ed|ion)?\b.*\bmeta\b/i
const REFUSED = /\b(?:ads?|campaigns?)\b.*\b(?:reject|refuse|disapprove|declin)(?:e?d)?\b/i
const GOES_ON = /^(?:and|what about|how about)\b/i

/** Answers the assistant's questions about ads from the books of the ad account. */
export function answerAboutAds(
  service: Service,
  question: AskedQuestion,
  call: Call,
): AskAnswer | undefined {
  const { message, lanes } = question
  const held = service.store.get('metaLinks', call.organization.id)
  if (held && !isRefused(held, service.now()) && lanes.includes('campaign_change')) {
    const known = insightsFor(service, call, LAST_WEEK.query)
    const isNamed = known.campaigns.some(({ name }) =>
      message.toLowerCase().includes(name.toLowerCase()),
    )
    const change = isNamed && answerAboutChanges(service, question, call, known)
    if (change) return change
  }
  if (FLOWS.test(message)) {
    const text = 'Retargeting is coming soon. It will write to people who left without buying.'
    return lanes.includes('flow') ? { text, lane: 'flow' } : { text }
  }
  if (MEANING.test(message)) return undefined
  const link = service.store.get('metaLinks', call.organization.id)
  // "And yesterday?" asks the same about other days, and "And Gift boxes?" about the same ones.
  const earlier = GOES_ON.test(message) ? lastSaid(question.conversation) : ''
  const isAboutAds = [WHEN, RUNNING, FIGURES, CONNECTION].some((words) =>
    words.test(`${message} ${earlier}`),
  )
  if (!link || isRefused(link, service.now())) return isAboutAds ? NOT_CONNECTED : undefined
  if (CONNECTION.test(message)) {
    return {
      text: `Meta is connected, with the ad account **${adAccountOf(link).name}**.`,
      openScreens: ['connections'],
    }
  }
  if (REFUSED.test(message)) {
    return {
      text: 'Campaigns shows beside each ad whether Meta lets it run, and why not.',
      openScreens: ['campaigns'],
    }
  }
  const today = clockIn(adAccountOf(link).timeZone).dayAt(service.now())
  const days = askedDays(message, today) ?? askedDays(earlier, today) ?? LAST_WEEK
  const insights = insightsFor(service, call, days.query)
  const change = answerAboutChanges(service, question, call, insights)
  if (change) return change
  if (!isAboutAds && !meantRow({ question: message }, insights)) return undefined
  if (WHEN.test(message) || RUNNING.test(message)) {
    return {
      text: 'The calendar shows day by day which of your campaigns run.',
      openScreens: ['calendar', 'campaigns'],
    }
  }
  return figuresAnswer({ question: message, priorQuestion: earlier }, insights, days.title)
}

const lastSaid = (conversation: AskedQuestion['conversation']) =>
  conversation.findLast(({ role }) => role === 'user')?.text ?? ''

export const NOT_CONNECTED: AskAnswer = {
  text: 'I can only see your ads once Meta is connected.',
  card: {
    kind: 'facts',
    topic: 'connections',
    title: 'Meta',
    rows: [{ label: 'Connection', value: 'Not connected', strong: true }],
    actions: [{ kind: 'connect_meta', primary: true }],
  },
}

function figuresAnswer(asked: Question, insights: Insights, title: string): AskAnswer {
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
      card: { kind: 'campaign', name: campaign.name, spend, purchases, roas, note: title },
      nextSteps: [`Raise the budget of ${campaign.name}`, 'Which campaign sold best?'],
    }
  }
  return {
    text: words,
    card: {
      kind: 'numbers',
      title,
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
