import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { TicketResult } from '@plivan/contract/records/ticket.ts'
import { plainExplanation } from './plain-explanation.ts'

type Run = Pick<TicketExecution, 'status' | 'startedAt'>

/** The result in which a failed run explains what went wrong, or null. */
export function failedRunResult({ status, startedAt }: Run, results: readonly TicketResult[]) {
  const startedMs = Date.parse(startedAt ?? '')
  if (status !== 'failed' || Number.isNaN(startedMs)) return null
  const newest = results.reduce<TicketResult | null>((held, result) => {
    const finished = Date.parse(result.finishedAt)
    if (Number.isNaN(finished)) return held
    return held && Date.parse(held.finishedAt) > finished ? held : result
  }, null)
  // An older result belongs to an earlier run.
  return newest && Date.parse(newest.finishedAt) >= startedMs ? newest : null
}

/** The explanation of a failed run in plain words, or null if there is none. */
export function runExplanation(execution: Run, results: readonly TicketResult[]) {
  const found = failedRunResult(execution, results)
  const summary = found?.result.summary
  const text = typeof summary === 'string' ? plainExplanation(summary) : ''
  return found && text ? { id: found.id, text, at: found.finishedAt } : null
}
