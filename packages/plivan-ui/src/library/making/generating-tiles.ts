import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { groupBy } from '../../lib/group-by.ts'
import { type JobStatus, isLiveStatus, waitsForYou } from '../../work/jobs/job-status.ts'

interface Work {
  id: string
  remoteId: string | null
  status: JobStatus
}

export type GeneratingTile<Job extends Work> =
  /** An item that is being made. `job` is null if the work behind it is unknown. */
  | { kind: 'row'; key: string; item: LibraryItem; job: Job | null }
  /** Work that has not produced an item yet. */
  | { kind: 'job'; key: string; job: Job }

interface Making<Job extends Work> {
  jobs: readonly Job[]
  /** The items that are being made. */
  rows: readonly LibraryItem[]
  /** The `remoteId`s of the chats whose items are listed. */
  loaded: ReadonlySet<string>
  /** The ids of work that already has its own card. */
  carded: ReadonlySet<string>
  /** Whether the filters show this work. */
  holds: (job: Job) => boolean
  /** Finds the chat of a job, since an item may refer to the job that made it. */
  chatOf?: (remoteId: string) => string | null
}

export const jobStillMaking = ({ status }: Pick<Work, 'status'>) =>
  isLiveStatus(status) || waitsForYou(status)

/**
 * The tiles of everything that is being made, in the order of the work. Once work has items, their
 * tiles replace its own.
 */
export function generatingTiles<Job extends Work>({
  jobs,
  rows,
  loaded,
  carded,
  holds,
  chatOf = (remoteId) => remoteId,
}: Making<Job>): GeneratingTile<Job>[] {
  const making = jobs.filter(jobStillMaking)
  const byRemote = new Map<string, Job>()
  for (const job of making) {
    if (job.remoteId !== null && !byRemote.has(job.remoteId)) byRemote.set(job.remoteId, job)
  }
  const ownerOf = ({ ticketId }: LibraryItem) =>
    ticketId === null ? null : (byRemote.get(chatOf(ticketId) ?? ticketId) ?? null)
  const rowsOf = groupBy(rows, ownerOf)
  const tilesOf = (owner: Job | null) =>
    (rowsOf.get(owner) ?? []).map(
      (item) => ({ kind: 'row', key: item.id, item, job: owner }) as const,
    )

  const ofJobs = making.flatMap((job): GeneratingTile<Job>[] => {
    if (rowsOf.has(job)) return tilesOf(job)
    const isListed = job.remoteId !== null && loaded.has(job.remoteId)
    if (isListed || carded.has(job.id) || !holds(job)) return []
    return [{ kind: 'job', key: `job:${job.id}`, job }]
  })
  return [...ofJobs, ...tilesOf(null)]
}
