import { isDeepStrictEqual } from 'node:util'
import type { PlivanEventType } from '@plivan/contract/events.ts'
import {
  type ExecutionStatus,
  type ExecutionVideo,
  IDLE_EXECUTION,
} from '@plivan/contract/records/execution.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { isInFlight, type TicketFile, withRun } from '../ticket-file.ts'
import { workOfRun } from '../work.ts'
import { type Failure, failRun, pauseRun } from './failing.ts'
import { isFinal, withResult } from './finishing.ts'
import { amountsOf } from './plan-words.ts'
import { stepsOf } from './stages.ts'
import { progressNews, runNews, type Turn, turn } from './turn.ts'

/** The states of a round by priority. The round has the first state that any of its jobs is in. */
const STANDS: [ExecutionStatus, PlivanEventType, string][] = [
  ['waiting_input', 'execution.waiting_input', 'A job has a question'],
  ['waiting_review', 'execution.waiting_review', 'A job waits for your review'],
  ['running', 'execution.started', 'The jobs are at work'],
  ['queued', 'execution.started', 'The jobs are at work'],
  ['pending_capacity', 'execution.started', 'The jobs are at work'],
]

/**
 * Combines the runs of the jobs into the run of their chat. Returns a turn without events if
 * nothing changed.
 */
export function rollUp(parent: TicketFile, jobs: TicketFile[], at: string): Turn {
  const open = jobs.filter((job) => !isHeldBack(job, jobs))
  const stand = STANDS.find(([status]) => open.some((job) => job.execution.status === status))
  if (!stand) {
    // The round has already ended, so only its list of results can have changed.
    return isInFlight(parent)
      ? endRound(parent, jobs, at)
      : quietly(parent, updatedRound(parent, jobs))
  }
  const [status, type, message] = stand
  const shown: ExecutionStatus =
    status === 'queued' || status === 'pending_capacity' ? 'running' : status
  const steps = stepsOf(jobs.flatMap((job) => workOfRun(job) ?? []))
  const placeOf = (job: TicketFile) => steps.findIndex(({ key }) => key === job.execution.step)
  // The job that is furthest behind decides the chat's step, so that the steps only go forward.
  const [leading] = open
    .filter((job) => job.execution.status === status)
    .sort((a, b) => placeOf(a) - placeOf(b))
  const isAgain = parent.execution.finishedAt !== null
  const summed = withRun(isAgain ? newAttempt(parent, at) : parent, {
    status: shown,
    gate: shown === 'waiting_review' ? (leading?.execution.gate ?? null) : null,
    progress: leading?.execution.progress ?? null,
    steps,
    step: leading?.execution.step ?? null,
    ...tallyOf(parent, jobs),
  })
  const { execution: before } = parent
  if (shown !== before.status) return turn(summed, runNews(summed, type, message))
  const { progress } = summed.execution
  if (progress && progress !== before.progress) return turn(summed, progressNews(summed))
  return quietly(parent, summed)
}

/**
 * Whether the chat still holds back the pictures of a job, because a video of the round has yet to
 * be shown.
 */
const isHeldBack = ({ execution }: TicketFile, jobs: TicketFile[]) =>
  execution.gate === 'images' &&
  jobs.some(
    (job) =>
      isInFlight(job) && workOfRun(job)?.media === 'video' && !job.variants.some(hasBeenShown),
  )

const hasBeenShown = (result: Variant) =>
  isFinal(result) && (result.status !== 'rendering' || result.version > 1)

/** Clears everything that the earlier attempt left in the run. */
const newAttempt = (parent: TicketFile, at: string) => ({
  ...parent,
  execution: { ...IDLE_EXECUTION, attempts: parent.execution.attempts + 1, startedAt: at },
})

/** Updates the results of a round that has ended. */
function updatedRound(parent: TicketFile, jobs: TicketFile[]) {
  const tallied = withRun(parent, tallyOf(parent, jobs))
  const { status, finishedAt } = parent.execution
  if (status !== 'done' || !finishedAt) return tallied
  const result = resultOfRound(tallied, jobs)
  return withResult(withRun(tallied, { result }), finishedAt, result)
}

/** Reports a change with an event that the pages need but do not show. */
const quietly = (before: TicketFile, now: TicketFile) =>
  isDeepStrictEqual(now.execution, before.execution)
    ? turn(before)
    : turn(now, runNews(now, 'execution.queue_moved', 'One of the jobs went on'))

function endRound(parent: TicketFile, jobs: TicketFile[], at: string): Turn {
  const stopped = stoppedJobs(parent, jobs)
  const failed = stopped.filter(({ execution }) => execution.status === 'failed')
  const missing = missingBesideRemakes(parent, jobs)
  const made = jobs.some((job) => job.execution.status === 'done')
  const ended = withRun(parent, {
    gate: null,
    progress: null,
    ...tallyOf(parent, jobs),
    finishedAt: at,
    videosAgain: stopped.flatMap(notMade).length + missing.length,
  })
  if (stopped.length > failed.length || (!made && failed.length === 0)) {
    // The operator can resume a stopped round with one press, including the jobs that failed.
    const [{ creditsReturned }] = failureOf(stopped)
    return pauseRun(withRun(ended, { creditsReturned }), at)
  }
  if (!made) return failRun(ended, at, ...failureOf(failed))

  const result = resultOfRound(ended, jobs)
  const incomplete = jobs.filter(
    (job) =>
      failed.includes(job) || missing.some(({ ticketRemoteId }) => ticketRemoteId === job.remoteId),
  )
  const partial = { jobs: jobs.length, failed: incomplete.map(({ remoteId }) => ({ remoteId })) }
  const done = withRun(ended, {
    status: 'done',
    step: 'done',
    result,
    ...(incomplete.length > 0 && { partial }),
  })
  return turn(withResult(done, at, result), runNews(done, 'execution.completed', result.summary))
}

export const resultOfRound = (
  parent: TicketFile,
  jobs: TicketFile[],
): JsonObject & { summary: string } => ({
  kind: 'agent',
  summary: summaryOf(parent.execution.videos ?? []),
  results: jobs.flatMap(({ execution, jobIndex, title }) =>
    execution.result ? [{ ...execution.result, task: { index: jobIndex, label: title } }] : [],
  ),
})

/** The chat's failure: the reason of the first failed job, and the credits of all of them. */
function failureOf(failed: TicketFile[]): [Failure, string] {
  const runs = failed.map(({ execution }) => execution)
  const sumOf = (name: 'creditsReturned' | 'creditsHeld') =>
    runs.reduce<number | null>(
      (sum, run) => (run[name] == null ? sum : (sum ?? 0) + run[name]),
      null,
    )
  const [first] = runs
  const { failureCode, failureCause, error } = first ?? {}
  const credits = { creditsReturned: sumOf('creditsReturned'), creditsHeld: sumOf('creditsHeld') }
  return [{ failureCode, failureCause, ...credits }, error ?? '']
}

/** "2 videos and 1 picture are in your Library, 1 was not made." */
function summaryOf(videos: ExecutionVideo[]) {
  const made = videos.filter(({ state }) => state === 'made')
  const missing = videos.length - made.length
  if (made.length === 0) return 'Nothing was kept this time.'
  const left = missing > 0 ? `, ${missing} ${missing > 1 ? 'were' : 'was'} not made` : ''
  const amounts = amountsOf(made.map(({ media }) => ({ media, count: 1 })))
  return `${amounts} ${made.length > 1 ? 'are' : 'is'} in your Library${left}.`
}

const notMade = ({ execution }: TicketFile) =>
  (execution.videos ?? []).filter(({ state }) => state === 'not_made')

/** The jobs that a retry runs again. Superseded jobs are left out: their videos have new jobs. */
export const stoppedJobs = (parent: TicketFile, jobs: TicketFile[]) =>
  jobs.filter((job) => isStopped(job) && !isSuperseded(parent, job.remoteId))

const isStopped = ({ execution }: TicketFile) =>
  execution.status === 'failed' || execution.status === 'cancelled'

const isSuperseded = ({ jobs }: TicketFile, remoteId: string) =>
  jobs.some((job) => job.remoteId === remoteId && job.superseded)

/**
 * The videos that a stopped job still owes after another of its videos got a job of its own. The
 * stopped job cannot run again, because it would make that video twice.
 */
export function missingBesideRemakes(parent: TicketFile, jobs: TicketFile[]) {
  const replaced = jobs.filter((job) => isStopped(job) && isSuperseded(parent, job.remoteId))
  return tallyOf(parent, jobs).videos.filter(
    ({ state, reasonCode, ticketRemoteId }) =>
      state === 'not_made' &&
      reasonCode !== 'skipped' &&
      replaced.some(({ remoteId }) => remoteId === ticketRemoteId),
  )
}

/** Numbers all videos of the round. A repeated video keeps its first number. */
function tallyOf(parent: TicketFile, jobs: TicketFile[]) {
  const firsts = firstJobs(parent, jobs)
  const videos = firsts.flatMap(({ job, before }) =>
    (job.execution.videos ?? []).map((video) => {
      const again = lastRemake(parent, jobs, job, video.index)
      return { ...(again ? remadeVideo(video, again) : video), index: before + video.index }
    }),
  )
  const last = firsts.at(-1)
  return { videos, videosPlanned: last ? last.before + plannedOf(last.job) : 0 }
}

const remadeVideo = (video: ExecutionVideo, { execution, remoteId }: TicketFile): ExecutionVideo =>
  execution.videos?.[0] ?? {
    ...video,
    state: 'making',
    ticketRemoteId: remoteId,
    reasonCode: null,
    creditsAgain: null,
  }

const plannedOf = ({ execution }: TicketFile) => execution.videosPlanned ?? 0

/** The original jobs, not their remakes, each with the number of videos in the jobs before it. */
function firstJobs(parent: TicketFile, jobs: TicketFile[]) {
  let before = 0
  const firsts: { job: TicketFile; before: number }[] = []
  for (const { remoteId, remakeOf } of parent.jobs) {
    const job = jobs.find((entry) => entry.remoteId === remoteId)
    if (!job || remakeOf) continue
    firsts.push({ job, before })
    before += plannedOf(job)
  }
  return firsts
}

/** The latest job that made one video of another job again. */
const lastRemake = (parent: TicketFile, jobs: TicketFile[], job: TicketFile, place: number) =>
  jobs.findLast(
    ({ remoteId, params }) =>
      params.again === place &&
      parent.jobs.some((entry) => entry.remoteId === remoteId && entry.remakeOf === job.remoteId),
  )

export interface PlaceInRound {
  job: TicketFile
  /** The video's number in that job. */
  place: number
  /** The latest job that tried to make the video. */
  tried: TicketFile
}

/** Finds the job to which a video of the round belongs. */
export function placeInRound(
  parent: TicketFile,
  jobs: TicketFile[],
  index: number,
): PlaceInRound | undefined {
  const found = firstJobs(parent, jobs).findLast(({ before }) => before < index)
  if (!found) return undefined
  const { job, before } = found
  const place = index - before
  return { job, place, tried: lastRemake(parent, jobs, job, place) ?? job }
}
