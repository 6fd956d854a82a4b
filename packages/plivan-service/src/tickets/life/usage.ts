import type { ExecutionStepUsage } from '@plivan/contract/records/execution.ts'
import type { TicketFile } from '../ticket-file.ts'

const CALLS_A_STEP = 6
const CALLS_FOR_A_DOLLAR = 80

/** The cost of the language models for each step that the run has begun. */
export function usageOf({ execution }: TicketFile): ExecutionStepUsage[] {
  const { steps, step, startedAt } = execution
  if (startedAt === null) return []
  const isOver = step === 'done'
  const begun = isOver ? steps.length : steps.findIndex(({ key }) => key === step) + 1
  return steps.slice(0, begun).map(({ key }, at) => {
    const calls = CALLS_A_STEP * (at + 1)
    return { step: key, model: 'studio-2', calls, failed: 0, costUsd: calls / CALLS_FOR_A_DOLLAR }
  })
}
