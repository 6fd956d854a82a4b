import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { failureSummary } from '../../../kit/text/failure-parts.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { failureText } from '../../../work/runs/failure-text.ts'
import type { JobResultEntry } from './job-entry.ts'
import { delivered, isAdRun, type JobMedia, jobMedia, type JudgedJob } from './job-media.ts'

type JobOutcome = 'made' | 'stopped' | 'missing'

/** Jobs with the same outcome, for the same reason. */
export interface OutcomeGroup {
  outcome: JobOutcome
  media: JobMedia
  adRun: boolean
  reason: string | null
  /** The numbers of the jobs, lowest first. */
  jobs: number[]
}

type Counted = JudgedJob & Pick<JobResultEntry, 'index'>

/** Groups jobs by outcome and reason, with the most common outcome first. */
export function groupJobOutcomes(entries: readonly Counted[]): OutcomeGroup[] {
  const outcomes = entries
    .toSorted((a, b) => a.index - b.index)
    .map((entry) => {
      const outcome = jobOutcome(entry)
      const media = jobMedia(entry)
      const reason = outcome === 'made' ? null : jobReason(entry.ticket)
      return {
        index: entry.index,
        outcome,
        media,
        adRun: media !== 'other' && isAdRun(entry),
        reason,
      }
    })
  const groups = groupBy(outcomes, ({ outcome, media, adRun, reason }) =>
    [outcome, media, adRun, reasonKey(reason ?? '')].join('|'),
  )
  return [...groups.values()]
    .flatMap(([first, ...others]) => {
      if (!first) return []
      const { index, ...group } = first
      return { ...group, jobs: [index, ...others.map((other) => other.index)] }
    })
    .sort((a, b) => b.jobs.length - a.jobs.length)
}

function jobOutcome(entry: JudgedJob): JobOutcome {
  if (delivered(entry)) return 'made'
  return entry.ticket?.execution.status === 'cancelled' ? 'stopped' : 'missing'
}

/** Why a job did not deliver: the failure of its run, or else the most common error of its results. */
function jobReason(ticket: Pick<Ticket, 'execution' | 'variants'> | null) {
  if (ticket?.execution.status === 'failed') return failureText(ticket.execution)
  const errors = (ticket?.variants ?? []).flatMap(({ status, error }) =>
    status === 'failed' ? (error?.trim() ?? '') || [] : [],
  )
  const [common] = [...groupBy(errors, reasonKey).values()].sort((a, b) => b.length - a.length)
  return common?.[0] === undefined ? null : failureSummary(common[0])
}

/** Treats reasons as equal if they differ only in whitespace, case or final punctuation. */
const reasonKey = (reason: string) =>
  reason
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/[.! ]+$/, '')
    .toLowerCase()

/** "1–3, 5" */
export function jobNumbers(indexes: readonly number[]) {
  const runs: [first: number, last: number][] = []
  for (const index of [...new Set(indexes)].sort((a, b) => a - b)) {
    const run = runs.at(-1)
    if (run && run[1] === index - 1) run[1] = index
    else runs.push([index, index])
  }
  return runs.map(([first, last]) => (first === last ? `${first}` : `${first}–${last}`)).join(', ')
}
