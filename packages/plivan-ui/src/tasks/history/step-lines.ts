import type { PlivanEvent } from '@plivan/contract/events.ts'
import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import { stepBase } from '../../work/runs/steps.ts'
import { HISTORY_COPY } from './history-copy.ts'

interface Step {
  key: string
  label: string
  lines: PlivanEvent[]
}

const FALLBACK_STEP_KEY = 'start'

/** The steps of an attempt with the lines that each reported. */
export function assignLines(
  progress: readonly PlivanEvent[],
  listed: TicketExecution['steps'],
): Step[] {
  const steps: Step[] = listed.map(({ key, label }) => ({ key, label, lines: [] }))
  const stepOf = (key: string, label: string) => {
    const known = steps.find((step) => step.key === key)
    if (known) return known
    const step = { key, label, lines: [] }
    steps.push(step)
    return step
  }
  let current: Step | undefined
  for (const event of progress) {
    const { step } = event.payload
    if (typeof step === 'string' && step) current = stepOf(step, stepLabel(step))
    current ??= steps[0] ?? stepOf(FALLBACK_STEP_KEY, HISTORY_COPY.unlistedStep)
    current.lines.push(event)
  }
  return steps
}

/** "product_research-2" becomes "Product research". */
function stepLabel(key: string) {
  const words = stepBase(key).replace(/[_-]+/g, ' ').trim()
  return words.charAt(0).toUpperCase() + words.slice(1)
}
