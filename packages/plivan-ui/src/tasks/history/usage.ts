import type { ExecutionStepUsage, TicketExecution } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { groupBy } from '../../lib/group-by.ts'

/** What model calls cost. */
export interface Usage {
  costUsd: number
  calls: number
  failed: number
}

export interface StepUsage extends Usage {
  models: string[]
}

/** What a run spent, or null if it has reported no usage. */
export const executionUsageTotal = ({ usage }: Pick<TicketExecution, 'usage'>): Usage | null =>
  usage && usage.length > 0 ? sumOf(usage) : null

/** What the jobs of a chat spent, or null if none has reported any usage. */
export function jobsUsage(tickets: readonly Pick<Ticket, 'execution'>[]) {
  const told = tickets.flatMap(({ execution }) => executionUsageTotal(execution) ?? [])
  if (told.length === 0) return null
  const { costUsd, calls } = sumOf(told)
  return { costUsd, calls, jobs: told.length }
}

/** What a run spent on each step, by the key of the step. */
export function stepUsageOf(usage: readonly ExecutionStepUsage[] = []): Map<string, StepUsage> {
  const steps = [...groupBy(usage, ({ step }) => step)]
  return new Map(
    steps.map(([step, entries]) => {
      const models = new Set(entries.flatMap(({ model }) => model || []))
      return [step, { ...sumOf(entries), models: [...models] }]
    }),
  )
}

const sumOf = (usages: readonly Usage[]): Usage =>
  usages.reduce(
    (sum, { costUsd, calls, failed }) => ({
      costUsd: toMillionths(sum.costUsd + costUsd),
      calls: sum.calls + calls,
      failed: sum.failed + failed,
    }),
    { costUsd: 0, calls: 0, failed: 0 },
  )

/** Rounds away floating-point errors. Amounts below a millionth of a dollar are never billed. */
const toMillionths = (dollars: number) => Math.round(dollars * 1e6) / 1e6
