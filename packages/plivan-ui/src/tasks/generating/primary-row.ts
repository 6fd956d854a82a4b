import { waitsForYou } from '../../work/jobs/job-status.ts'
import type { Job } from '../../work/jobs/job.ts'

/** The row whose button stands out: the first that waits for the operator, else the first failure. */
export function primaryRowId(jobs: readonly Job[]) {
  const waiting = jobs.find(({ status, waitsAt }) => waitsForYou(status) || waitsAt !== null)
  return (waiting ?? jobs.find(({ status }) => status === 'failed'))?.id ?? null
}
