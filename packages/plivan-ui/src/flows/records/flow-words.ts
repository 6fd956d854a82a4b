import type { IconName } from '../../kit/look/icon.tsx'
import { moneyText, num, usd } from '../../lib/figures.ts'
import {
  isFlowLive,
  type RetargetingSnapshot,
  resultsCurrency,
  senderRecording,
} from '../entry/snapshot.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { isAdsFlow, isSelectable, type PageFlow, type PageStep } from './page-flow.ts'
import { triggerPeople } from './panel.ts'
import { isTemplateId, templateOf } from './templates.ts'
import { delayOf, isWithinHour } from './wait-words.ts'

const COPY = RETARGETING_COPY

/** The icon and the name of each kind of step. */
export const STEP_LOOK: Record<PageStep['t'], { icon: IconName; label: string }> = {
  trigger: { icon: 'zap', label: 'Trigger' },
  wait: { icon: 'clock', label: 'Wait' },
  email: { icon: 'mail', label: 'Email' },
  sms: { icon: 'sms', label: 'SMS' },
  split: { icon: 'split', label: 'Split' },
  audience: { icon: 'users', label: 'Audience' },
  creative: { icon: 'video', label: 'Creative' },
  budget: { icon: 'dollar', label: 'Budget' },
  end: { icon: 'flag', label: 'End' },
}

export const CHANNELS = {
  email: { ico: 'mail', label: COPY.who.channels.email },
  sms: { ico: 'sms', label: COPY.who.channels.sms },
  ads: { ico: 'megaphone', label: COPY.who.channels.ads },
} as const

export const channelNames = ({ channels }: Pick<PageFlow, 'channels'>) =>
  channels.map((id) => CHANNELS[id].label).join(' + ')

/** The people whom a flow follows up, in words. */
export function flowAudienceWords(flow: PageFlow) {
  const template = templateOf(flow)
  return isTemplateId(template) ? COPY.who.groups[template].who : flow.trigger
}

/**
 * The stored daily budget of the ads, or the template's. The template's is in dollars, so it is
 * empty for another currency.
 */
export function dailyBudgetOf({ ads }: PageFlow, currency = 'USD') {
  if (ads?.dailyBudget) return moneyText(ads.dailyBudget, currency)
  return currency === 'USD' ? '$5' : ''
}

/**
 * The text in a step's box. What the operator has chosen overrides the template's words. A text
 * message shows its body, because its title would stay the same when it is rewritten.
 */
export function stepTitle(flow: PageFlow, step: PageStep, currency?: string) {
  if (step.t === 'sms') return step.body || step.title
  if (step.t === 'creative') return flow.ads?.creative?.title || step.title
  if (step.t === 'budget') {
    const amount = dailyBudgetOf(flow, currency)
    return amount ? COPY.side.budget.aDay(amount) : COPY.side.budget.title
  }
  return step.title
}

const isSend = ({ t }: PageStep) => t === 'email' || t === 'sms' || t === 'creative'

/** The first message or ad that people get, and the wait before it. */
export function firstSend({ steps }: PageFlow) {
  const at = steps.findIndex(isSend)
  const wait = steps.slice(0, Math.max(at, 0)).findLast((step) => step.t === 'wait')
  return { step: steps[at], wait, timing: wait ? `after ${delayOf(wait)}` : 'right away' }
}

/** Says what to expect from a live flow that has not sent anything yet. */
export const startWords = (data: RetargetingSnapshot, flow: PageFlow) =>
  isRecorded(data, flow) ? COPY.flow.startsRecording : COPY.flow.starts(firstSendTime(data, flow))

/** Whether the flow's messages are only recorded. Ads are shown either way. */
const isRecorded = (data: RetargetingSnapshot, flow: PageFlow) =>
  senderRecording(data) && !isAdsFlow(flow)

/** When a flow that is turned on now sends its first message, such as "within the hour". */
export function firstSendTime(data: RetargetingSnapshot, flow: PageFlow) {
  const { soon, later, recording } = COPY.flow.when
  if (isRecorded(data, flow)) return recording
  const { wait } = firstSend(flow)
  return wait && !isWithinHour(wait) ? later(delayOf(wait)) : soon
}

export const firstSelectable = ({ steps }: PageFlow) => Math.max(steps.findIndex(isSelectable), 0)

/** The index of the message that a test sends: the selected one, or else the flow's first. */
export function testStepOf({ steps }: PageFlow, selected: number) {
  const isMessage = (step?: PageStep) => step?.t === 'email' || step?.t === 'sms'
  return isMessage(steps[selected]) ? selected : steps.findIndex(isMessage)
}

export const adsLine = ({ adsResults }: PageFlow) => COPY.who.adsFigures(adsResults?.orders ?? 0)
export const spendLine = ({ adsResults }: PageFlow, currency?: string) =>
  COPY.who.adsSpent(usd(adsResults?.spend, currency))

/** Whether to show the figures of a flow's ads, which is the case once the ads have cost something. */
export const showsAds = (flow: PageFlow) => isAdsFlow(flow) && (flow.adsResults?.spend ?? 0) > 0
export const showsRecovered = ({ back, recovered }: PageFlow) => back > 0 || recovered > 0
export const showsSends = ({ sends }: PageFlow) => (sends?.sends ?? 0) > 0
export const sendsLine = ({ sends }: PageFlow) =>
  COPY.who.sends(sends?.sends ?? 0, sends?.delivered ?? 0)

/** Who the flow reaches and its results, in one line below its name. */
export function flowSubline(data: RetargetingSnapshot, flow: PageFlow) {
  return [flow.trigger, channelNames(flow), ...outcomeOf(data, flow)].filter(Boolean).join(' · ')
}

function outcomeOf(data: RetargetingSnapshot, flow: PageFlow) {
  const currency = resultsCurrency(data)
  if (showsAds(flow)) return [adsLine(flow), spendLine(flow, data.ads?.currency)]
  if (showsRecovered(flow)) {
    const { reached, back, recovered } = flow
    return [
      COPY.flow.reached(reached),
      COPY.who.cameBack(back),
      moneyText(Math.round(recovered), currency),
    ]
  }
  if (showsSends(flow)) return [sendsLine(flow)]
  if (isFlowLive(data, flow)) return [inSentence(startWords(data, flow))]
  const counted = triggerPeople(data.panel, flow)
  return [
    counted?.count != null && COPY.flow.didThis(counted.count, counted.days),
    !counted && flow.waiting && COPY.flow.waiting(flow.waiting),
    flow.est && COPY.flow.aboutAMonth(moneyText(flow.est, currency)),
  ]
}

const inSentence = (text: string) => text.charAt(0).toLowerCase() + text.slice(1)

/** The number of people, such as "1,312 people"; empty if nobody was counted. */
export function flowPeopleLine(data: RetargetingSnapshot, flow: PageFlow) {
  const counted = triggerPeople(data.panel, flow)
  const known = data.people?.[templateOf(flow)]
  const count = counted ? counted.count : (known ?? flow.people)
  return count ? `${num(count)} people` : ''
}
