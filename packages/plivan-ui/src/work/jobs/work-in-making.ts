import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { useMemo } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { DEFAULT_TILE_RATIO } from '../../kit/tiles/tile-ratio.ts'
import { memoizeEach } from '../../lib/memoize-each.ts'
import { runStartedAt } from '../results/making-sets.ts'
import { videoRatio } from '../results/ticket-media.ts'
import { useGeneratingJobs } from './generating-jobs.ts'
import { gateNoun, jobStepLabel } from './job-words.ts'
import type { Job, JobContext } from './job.ts'
import { useShownProgress } from './shown-progress.ts'

/** A chat's work as the Library shows it, with the words of the generating panel. */
export interface WorkInMaking extends Job {
  stepText: string
  /** What waits at the gate, as a noun. */
  noun: string
  startedAt: string
  /** Width divided by height. A default if the order does not name it. */
  ratio: number
}

/**
 * Everything that is being made, waits for the operator or has just ended. The generating panel
 * lists the same work and loads missing data for it, even while the panel is folded.
 */
export function useWorkInMaking(products: JobContext['products']): WorkInMaking[] {
  const tickets = usePlivan((state) => state.tickets)
  const jobs = useGeneratingJobs(products)
  return useMemo(() => jobs.map((job) => inMaking(job, tickets[job.id])), [jobs, tickets])
}

const inMaking = memoizeEach((job: Job, ticket?: TicketSummary): WorkInMaking => ({
  ...job,
  stepText: jobStepLabel(job),
  noun: gateNoun(job.gate),
  startedAt: ticket ? runStartedAt(ticket) : job.createdAt,
  ratio: ticket && job.kind === 'video' ? videoRatio(ticket.params) : DEFAULT_TILE_RATIO[job.kind],
}))

/** The same percentage as in the generating panel. */
export const useWorkPercent = ({ id, progress }: Pick<Job, 'id' | 'progress'>) =>
  Math.round(useShownProgress(id, progress))
