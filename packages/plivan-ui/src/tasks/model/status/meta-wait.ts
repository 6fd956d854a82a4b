import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { AnalysisWait } from '@plivan/contract/records/request.ts'
import { MINUTE } from '../../../lib/times.ts'
import { WAITING_COPY as COPY } from './waiting-copy.ts'

/** When the service asks Meta again, and which try that is. */
export type MetaSchedule = Omit<AnalysisWait, 'reason'>

export const runSchedule = (run: TicketExecution): MetaSchedule => ({
  notBefore: run.queueNotBefore ?? null,
  try: run.queueTry ?? null,
  tryMax: run.queueTryMax ?? null,
})

/** "Waiting for Meta · checking again in 2 min (try 2 of 4)" */
export function metaWaitLabel(schedule: MetaSchedule, now: number) {
  const { notBefore, try: attempt, tryMax } = schedule
  const label = [COPY.pendingMeta, checkingAgain(notBefore, now)].filter(Boolean).join(' · ')
  return attempt !== null && tryMax !== null ? `${label} ${COPY.metaTry(attempt, tryMax)}` : label
}

function checkingAgain(notBefore: string | null, now: number) {
  const left = Date.parse(notBefore ?? '') - now
  if (Number.isNaN(left)) return null
  if (left <= 0) return COPY.checkingAgainNow
  return left < MINUTE ? COPY.checkingAgainSoon : COPY.checkingAgainIn(Math.ceil(left / MINUTE))
}
