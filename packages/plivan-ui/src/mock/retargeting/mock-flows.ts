import { NEW_SIGNUP_FORM } from '@plivan/contract/records/signup-form.ts'
import type { PageFlow, PageStep } from '../../flows/records/page-flow.ts'
import { templateFlows } from '../../flows/records/templates.ts'
import { initialsOf } from '../../lib/initials.ts'
import { MOCK_SITE } from '../shop/products.ts'

type Figures = Partial<
  Pick<
    PageFlow,
    'status' | 'reached' | 'back' | 'recovered' | 'updated' | 'waiting' | 'people' | 'est'
  >
> & {
  /** The results of each email and text message, in order. */
  stats?: readonly string[]
}

/** The results of the sample shop's follow-ups, or estimates for those that are off. */
const FIGURES: Readonly<Record<string, Figures>> = {
  'rt-checkout': {
    status: 'live',
    updated: '3 weeks ago',
    reached: 96,
    back: 14,
    recovered: 390,
    stats: ['96 sent · 11 ordered', '31 sent · 3 ordered'],
  },
  'rt-welcome': {
    status: 'live',
    updated: '5 weeks ago',
    reached: 120,
    back: 11,
    recovered: 310,
    stats: ['120 sent · 7 ordered', '104 sent · 4 ordered'],
  },
  'rt-browse': { updated: 'Last week', waiting: 210, people: 210, est: 170 },
  'rt-back': { updated: 'Yesterday', waiting: 41, people: 41, est: 720 },
  'rt-winback': { updated: 'Last week', waiting: 38, people: 38, est: 60 },
  'rt-ads': { status: 'draft', updated: '2 weeks ago', people: 640, est: 510 },
}

/** The sample shop already has a flow for every template, so no template is offered. */
export const mockFlows = (): PageFlow[] =>
  templateFlows(MOCK_SITE).map((flow) => {
    const { stats = [], ...figures } = FIGURES[flow.id] ?? {}
    return { ...flow, template: null, ...figures, steps: withStats(flow.steps, stats) }
  })

function withStats(steps: readonly PageStep[], stats: readonly string[]) {
  const left = [...stats]
  return steps.map((step) =>
    step.t === 'email' || step.t === 'sms' ? { ...step, stats: left.shift() ?? '' } : step,
  )
}

export const mockSignupForm = {
  ...NEW_SIGNUP_FORM,
  headline: 'New glass, now and then',
  phone: true,
}

/** Replaces the figures that the pages load for a real shop. */
export const mockFlowFigures = {
  signups: 64,
  rate: '3.1% of visitors',
  smsOptIns: 58,
  activity: [
    sent('10:42', 'Rita Moura', 'rt-checkout', 'Email 1', 'Bought · $52', 'green'),
    sent('9:18', 'Tom Avery', 'rt-welcome', 'Email 1', 'Opened'),
    sent('8:55', 'Inês Prado', 'rt-welcome', 'Email 2', 'Clicked'),
    sent('Yest 21:07', 'Sam Okoro', 'rt-checkout', 'SMS', 'Delivered'),
    sent('Yest 18:30', 'Lea Brandt', 'rt-checkout', 'Email 1', 'Bought · $26', 'green'),
  ],
}

function sent(
  t: string,
  who: string,
  flow: string,
  step: string,
  result: string,
  tone: 'green' | 'neutral' = 'neutral',
) {
  return { t, ini: initialsOf(who), who, flow, step, result, tone }
}
