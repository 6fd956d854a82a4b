import { finalResults } from './life/finishing.ts'
import { priceIn } from './price.ts'
import type { TicketFile } from './ticket-file.ts'
import { workOfRun } from './work.ts'

/** What a run still holds for work that it has not done. */
export function unusedOf(run: TicketFile) {
  const { paid = 0, execution } = run
  return execution.startedAt === null ? paid : Math.min(paid, execution.creditsHeld ?? 0)
}

/** What a run that breaks off was paid with for results that nobody has approved yet. */
export function heldAtFailure(run: TicketFile) {
  const work = workOfRun(run)
  if (!work) return 0
  const approved = finalResults(run).filter(({ status }) => status === 'approved')
  const missing = { ...work, count: work.count - approved.length }
  return Math.min(run.paid ?? 0, priceIn(run, [missing]))
}
