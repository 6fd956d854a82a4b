import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { groupBy } from '../../lib/group-by.ts'
import type { JobRow, JobState } from './job-rows.ts'

const ENDED: readonly JobState[] = ['done', 'failed', 'paused']

export const jobEnded = ({ state }: Pick<JobRow, 'state'>) => ENDED.includes(state)

/**
 * Folds a job and its remakes into one row. The row shows the state of the job that is still
 * working or has videos left to make, or else of the newest finished one.
 */
export function foldRemakes(
  rows: readonly JobRow[],
  videos: readonly ExecutionVideo[] = [],
): JobRow[] {
  const firsts = new Set(rows.flatMap(({ job }) => (job.remakeOf ? [] : job.remoteId)))
  // A remake keeps its own row when its first job is not in the list.
  const folded = rows.filter(({ job }) => job.remakeOf && firsts.has(job.remakeOf))
  const remakes = groupBy(folded, ({ job }) => job.remakeOf)
  return rows.flatMap((row) => {
    if (folded.includes(row)) return []
    const again = remakes.get(row.job.remoteId)
    if (!again) return row
    const speaker = speakerOf(row, again, videos)
    return speaker === row ? row : { ...speaker, job: row.job }
  })
}

function speakerOf(first: JobRow, remakes: readonly JobRow[], videos: readonly ExecutionVideo[]) {
  const newestFirst = remakes.toSorted((a, b) => b.job.index - a.job.index)
  const isStanding = (row: JobRow) => row.state !== 'done' && owesVideos(row, videos)
  return (
    newestFirst.find((row) => !jobEnded(row) && row.state !== 'missing') ??
    (isStanding(first) ? first : undefined) ??
    newestFirst.find(isStanding) ??
    newestFirst.find(({ state }) => state === 'done') ??
    newestFirst[0] ??
    first
  )
}

/** Whether this job was the last to try a video that is still not made. */
const owesVideos = ({ job }: JobRow, videos: readonly ExecutionVideo[]) =>
  videos.some(({ ticketRemoteId, state }) => ticketRemoteId === job.remoteId && state !== 'made')
