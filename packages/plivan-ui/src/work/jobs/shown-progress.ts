import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import type { ById } from '../../core/store/plivan-state.ts'
import { progressFloor } from '../runs/progress.ts'
import type { JobStatus } from './job-status.ts'
import type { Job } from './job.ts'

/** The most by which a bar grows in one tick, in percentage points. */
const STEP_PER_TICK: Partial<Record<JobStatus, number>> = { ready: 4, rendering: 0.5 }
const DEFAULT_STEP = 1
/** How often the bars of running work move. */
export const PROGRESS_TICK_MS = 500

interface ShownProgress {
  /** In percent, by the job's id. */
  shown: ById<number>
}

/** The values that the progress bars show. They only rise until the work is finished. */
export const useProgressStore = create<ShownProgress>(() => ({ shown: {} }))

onSignOut(() => useProgressStore.setState({ shown: {} }))

/** Moves all bars one step towards the jobs' progress, or with `snap` all the way. */
export function tickProgress(
  jobs: readonly Pick<Job, 'id' | 'status' | 'progress'>[],
  { snap = false } = {},
) {
  const { shown } = useProgressStore.getState()
  const next = jobs.map((job) => [job.id, nextProgress(shown[job.id], job, snap)] as const)
  const isSame = jobs.length === Object.keys(shown).length
  if (isSame && next.every(([id, value]) => shown[id] === value)) return
  useProgressStore.setState({ shown: Object.fromEntries(next) })
}

export function nextProgress(
  last: number | undefined,
  { status, progress: target }: Pick<Job, 'status' | 'progress'>,
  snap = false,
) {
  // The next attempt starts from 0.
  if (status === 'failed') return 0
  const floor = progressFloor(status)
  const shown = barBefore(last, target)
  if (shown === undefined) return Math.max(floor, target)
  // The planner starts again with each message.
  if (status === 'writing') return target
  const raised = Math.max(shown, floor)
  if (snap || target <= raised) return Math.max(raised, target)
  return Math.min(raised + (STEP_PER_TICK[status] ?? DEFAULT_STEP), target)
}

/** Only finished work has a full bar, so a lower target belongs to a new version. */
const barBefore = (shown: number | undefined, target: number) =>
  shown === 100 && target < 100 ? undefined : shown

/** The value of a job's bar. Until the first tick it is the target. */
export const barOf = ({ shown }: ShownProgress, jobId: string, target: number) =>
  barBefore(shown[jobId], target) ?? target

export const useShownProgress = (jobId: string, target: number) =>
  useProgressStore((state) => barOf(state, jobId, target))
