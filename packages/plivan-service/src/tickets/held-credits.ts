import { finalResults } from './life/finishing.ts'
import { priceOf } from './price.ts'
import type { TicketFile } from './ticket-file.ts'
import { workOfRun } from './work.ts'

/** What a run still holds for work that it has not begun. */
export function unusedOf(run: TicketFile) {
  const { paid = 0, execution } = run
  if (execution.startedAt === null) return paid
  if (execution.status === 'failed') return Math.min(paid, execution.creditsHeld ?? 0)
  const work = workOfRun(run)
  if (!work) return 0
  // A drawn key frame is work as well.
  const begun = new Set(run.variants.flatMap(({ url, position }) => (url ? [position] : [])))
  return Math.min(paid, priceOf([{ ...work, count: Math.max(0, work.count - begun.size) }]))
}

/** What a run that breaks off was paid with for results that nobody has approved yet. */
export function heldAtFailure(run: TicketFile) {
  const work = workOfRun(run)
  if (!work) return 0
  const approved = finalResults(run).filter(({ status }) => status === 'approved')
  const missing = { ...work, count: work.count - approved.length }
  return Math.min(run.paid ?? 0, priceOf([missing]))
}
