import type { FlowFigures, FlowResults, FlowSends } from '@plivan/contract/records/flow.ts'
import { num } from '../../lib/figures.ts'
import type { PageFlow, PageStep } from './page-flow.ts'

export const NO_FIGURES: FlowFigures = { orders: 0, recovered: 0, back: 0, reached: 0 }

/** The results of one flow. */
export interface OwnResults extends FlowFigures {
  previous: FlowFigures
  /** The number of orders after each message, by the index of its step. */
  steps: ReadonlyMap<number, number>
}

type Answer = Pick<FlowResults, 'flows'>

/** The flow's part of the results, or null if they do not include it. */
function flowResultsOfResponse({ flows }: Answer, flowId: string): OwnResults | null {
  const row = flows.find((candidate) => candidate.flowId === flowId)
  if (!row) return null
  const { orders, recovered, back, reached, previous, steps } = row
  return {
    orders,
    recovered,
    back,
    reached,
    previous: { ...NO_FIGURES, ...previous },
    steps: new Map(steps.map((step) => [step.stepIndex, step.orders])),
  }
}

/** Adds the number of sent messages to each message step. */
export function withSends(flow: PageFlow, sends: FlowSends | null | undefined): PageFlow {
  if (!sends) return flow
  const bySteps = new Map(sends.steps.map((step) => [step.stepIndex, step.sends]))
  return { ...flow, sends, steps: withStats(flow.steps, (at) => sentWords(bySteps.get(at) ?? 0)) }
}

/** Adds the results of the messages: people, money, and the orders after each one. */
export function withResults(flow: PageFlow, answer: Answer | null | undefined): PageFlow {
  const results = answer && flowResultsOfResponse(answer, flow.id)
  if (!results) return flow
  const { reached, back, recovered } = results
  const steps = withStats(flow.steps, (at, stats) => {
    const orders = results.steps.get(at) ?? 0
    return stats && orders > 0 ? `${stats} · ${num(orders)} ordered` : stats
  })
  return { ...flow, results, reached, back, recovered, steps }
}

/** The number must come first, because `sentCount` parses it. */
const sentWords = (count: number) => `${num(count)} sent`

/** Reads the number of sent messages from the line of a step, for flows without a send log. */
export const sentCount = (stats: string) =>
  Number(/^([\d,]+) sent/.exec(stats)?.[1]?.replaceAll(',', '') ?? 0)

const withStats = (steps: readonly PageStep[], statsOf: (at: number, stats: string) => string) =>
  steps.map((step, at) =>
    step.t === 'email' || step.t === 'sms' ? { ...step, stats: statsOf(at, step.stats) } : step,
  )
