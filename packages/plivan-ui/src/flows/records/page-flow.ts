import {
  type CreateFlow,
  type FlowStep,
  flowStepOf,
  type FlowSends,
  type FlowStatus,
  type StoredFlow,
  type StoredStep,
  type WAIT_UNITS,
} from '@plivan/contract/records/flow.ts'
import { artOf, type ArtName } from './art-names.ts'
import type { AdsResults } from './flow-ads.ts'
import type { OwnResults } from './results.ts'

export type WaitUnit = (typeof WAIT_UNITS)[number]

/** One step as the pages show it. */
type ShownStep =
  | { t: 'trigger'; title: string; sub?: string }
  | { t: 'wait'; title: string; n: number; unit: WaitUnit }
  /** `stats` describes what the step has sent so far; empty if unknown. */
  | {
      t: 'email'
      title: string
      sub: string
      stats: string
      body: string[]
      cta: string
      art: ArtName
    }
  | { t: 'sms'; title: string; sub: string; stats: string; body: string }
  | { t: 'split'; title: string; yes: string; no: string }
  | { t: 'audience'; title: string; sub: string; n: number }
  | { t: 'creative'; title: string; sub: string; art: ArtName }
  | { t: 'budget'; title: string; sub: string }
  | { t: 'end'; title: string }

/**
 * `stored` is the step as the server sent it. Fields that the page does not know are sent back
 * unchanged.
 */
export type PageStep = ShownStep & { stored?: StoredStep }

export type StepOf<Kind extends PageStep['t']> = Extract<PageStep, { t: Kind }>

/** A follow-up as the pages show it: either a flow stored on the server or an unchanged template. */
export interface PageFlow extends Omit<StoredFlow, 'steps'> {
  steps: PageStep[]
  /**
   * The number of people who got a message, the number who came back, and the money that they
   * spent.
   */
  reached: number
  back: number
  recovered: number
  /** Missing until the send log and the results are loaded. */
  sends?: FlowSends
  results?: OwnResults
  /** The figures of the ad set, for a flow that runs ads. */
  adsResults?: AdsResults

  /** When the flow last changed, in words. Like the fields below, only a sample shop has it. */
  updated?: string
  /** The number of people who would get the flow now, and of all people it is meant for. */
  waiting?: number
  people?: number
  /** The estimated revenue of the flow per month, and per person. */
  est?: number
  rate?: number
}

export const isAdsFlow = ({ channels }: Pick<PageFlow, 'channels'>) => channels[0] === 'ads'

export function pageFlowOf(stored: StoredFlow): PageFlow {
  return { ...stored, steps: stored.steps.map(pageStepOf), reached: 0, back: 0, recovered: 0 }
}

const pageStepOf = (stored: StoredStep): PageStep => ({
  ...shownStepOf(flowStepOf(stored)),
  stored,
})

function shownStepOf(step: FlowStep): ShownStep {
  const { t, title } = step
  const sub = ('sub' in step && step.sub) || ''
  switch (t) {
    case 'trigger':
      return { t, title, ...(sub && { sub }) }
    case 'wait':
      return { t, title, n: step.n ?? 1, unit: step.unit ?? 'hours' }
    case 'email': {
      const { body = [], cta = '', art } = step
      return { t, title, sub, stats: '', body: [...body], cta, art: artOf(art) }
    }
    case 'sms':
      return { t, title, sub, stats: '', body: step.body?.[0] ?? '' }
    case 'split':
      return { t, title, yes: step.yes ?? '', no: step.no ?? '' }
    case 'audience':
      return { t, title, sub, n: step.count ?? 0 }
    case 'creative':
      return { t, title, sub, art: artOf(step.art) }
    case 'budget':
      return { t, title, sub }
    case 'end':
      return { t, title }
  }
}

export function storedStepOf(step: PageStep): StoredStep {
  const { stored, ...shown } = step
  // A step of an unknown kind is shown as an end. The stored step is kept.
  if (stored && stored.t !== step.t) return stored
  if (step.t === 'audience') {
    const { t, title, sub, n: count } = step
    return { ...stored, t, title, sub, count }
  }
  if (step.t !== 'email' && step.t !== 'sms') return { ...stored, ...shown }
  const { stats: _, ...message } = { ...shown, stats: '' }
  return { ...stored, ...message, body: step.t === 'sms' ? [step.body] : [...step.body] }
}

/** The request that creates a flow on the server. Adds a trigger if the first step is not one. */
export function createInputOf(flow: PageFlow, status: FlowStatus = 'draft'): CreateFlow {
  const { template, name, trigger, channels, why } = flow
  const steps = flow.steps.map(storedStepOf)
  const needsTrigger = steps.length > 0 && steps[0]?.t !== 'trigger'
  return {
    template,
    name,
    trigger,
    channels: [...channels],
    status,
    why,
    steps: needsTrigger ? [{ t: 'trigger', title: trigger }, ...steps] : steps,
  }
}

/** The end step has no settings, so it cannot be selected. */
export const isSelectable = ({ t }: PageStep) => t !== 'end'
