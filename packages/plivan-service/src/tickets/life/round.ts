import { isDeepStrictEqual } from 'node:util'
import type { PlivanEventType } from '@plivan/contract/events.ts'
import {
  type ExecutionStatus,
  type ExecutionVideo,
  IDLE_EXECUTION,
} from '@plivan/contract/records/execution.ts'
import { isInFlight, type TicketFile, withRun } from '../ticket-file.ts'
import { type Failure, failRun, pauseRun } from './failing.ts'
import { plain, withResult } from './finishing.ts'
import { amountOf } from './plan-words.ts'
import { progressNews, runNews, type Turn, turn } from './turn.ts'

/** The first that one of the jobs is in tells where the whole round stands. */
const STANDS: [ExecutionStatus, PlivanEventType, string][] = [
  ['waiting_input', 'execution.waiting_input', 'A job has a question'],
  ['waiting_review', 'execution.waiting_review', 'A job waits for your review'],
  ['running', 'execution.started', 'The jobs are at work'],
  ['queued', 'execution.started', 'The jobs are at work'],
  ['pending_capacity', 'execution.started', 'The jobs are at work'],
]

/** Sums the jobs' runs up as the run of their chat. Without news nothing changed. */
export function rollUp(parent: TicketFile, jobs: TicketFile[], at: string): Turn {
  const stand = STANDS.find(([status]) => jobs.some((job) => job.execution.status === status))
  if (!stand) {
    // A round ends once, whatever is done to its results later.
    return isInFlight(parent)
      ? endRound(parent, jobs, at)
      : quietly(parent, withRun(parent, tallyOf(parent, jobs)))
  }
  const [status, type, message] = stand
  const shown: ExecutionStatus =
    status === 'queued' || status === 'pending_capacity' ? 'running' : status
  const leading = jobs.find((job) => job.execution.status === status)?.execution
  const isAgain = parent.execution.finishedAt !== null
  const summed = withRun(isAgain ? newAttempt(parent, at) : parent, {
    status: shown,
    gate: shown === 'waiting_review' ? (leading?.gate ?? null) : null,
    progress: leading?.progress ?? null,
    ...tallyOf(parent, jobs),
  })
  const { execution: before } = parent
  if (shown !== before.status) return turn(summed, runNews(summed, type, message))
  const { progress } = summed.execution
  if (progress && progress !== before.progress) return turn(summed, progressNews(summed))
  return quietly(parent, summed)
}

/** Nothing of how the round ended before still holds. */
const newAttempt = (parent: TicketFile, at: string) => ({
  ...parent,
  execution: { ...IDLE_EXECUTION, attempts: parent.execution.attempts + 1, startedAt: at },
})

/** The pages must hear of every change, though the operator need not. */
const quietly = (before: TicketFile, now: TicketFile) =>
  isDeepStrictEqual(now.execution, before.execution)
    ? turn(before)
    : turn(now, runNews(now, 'execution.queue_moved', 'One of the jobs went on'))

function endRound(parent: TicketFile, jobs: TicketFile[], at: string): Turn {
  const stopped = stoppedJobs(parent, jobs)
  const failed = stopped.filter(({ execution }) => execution.status === 'failed')
  const made = jobs.some((job) => job.execution.status === 'done')
  const ended = withRun(parent, {
    gate: null,
    progress: null,
    ...tallyOf(parent, jobs),
    finishedAt: at,
    videosAgain: stopped.flatMap(notMade).length,
  })
  if (!made && failed.length === 0) return pauseRun(ended, at)
  if (!made) return failRun(ended, at, ...failureOf(failed))

  const summary = summaryOf(ended.execution.videos ?? [])
  const result = plain({
    kind: 'agent',
    summary,
    results: jobs.flatMap(({ execution, jobIndex, title }) =>
      execution.result ? [{ ...execution.result, task: { index: jobIndex, label: title } }] : [],
    ),
  })
  const partial = { jobs: jobs.length, failed: failed.map(({ remoteId }) => ({ remoteId })) }
  const done = withRun(ended, {
    status: 'done',
    result,
    ...(failed.length > 0 && { partial }),
  })
  return turn(withResult(done, at, result), runNews(done, 'execution.completed', summary))
}

/** The chat fails for the reason of its first job, with the credits of all. */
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
  const amounts = (['video', 'image'] as const)
    .map((media) => ({ media, count: made.filter((video) => video.media === media).length }))
    .filter(({ count }) => count > 0)
  if (amounts.length === 0) return 'Nothing was kept this time.'
  const left = missing > 0 ? `, ${missing} ${missing > 1 ? 'were' : 'was'} not made` : ''
  return `${amounts.map(amountOf).join(' and ')} ${made.length > 1 ? 'are' : 'is'} in your Library${left}.`
}

const notMade = ({ execution }: TicketFile) =>
  (execution.videos ?? []).filter(({ state }) => state === 'not_made')

/** What a retry of the round runs again. Of a superseded job only single videos are made again. */
export const stoppedJobs = (parent: TicketFile, jobs: TicketFile[]) =>
  jobs.filter(
    ({ remoteId, execution }) =>
      (execution.status === 'failed' || execution.status === 'cancelled') &&
      !parent.jobs.some((entry) => entry.remoteId === remoteId && entry.superseded),
  )

/** All videos of the round, numbered through. One made again stands in its first place. */
function tallyOf(parent: TicketFile, jobs: TicketFile[]) {
  const firsts = firstJobs(parent, jobs)
  const videos = firsts.flatMap(({ job, before }) =>
    (job.execution.videos ?? []).map((video) => {
      const again = jobs.findLast(
        ({ remoteId, params }) =>
          params.again === video.index &&
          parent.jobs.some(
            (entry) => entry.remoteId === remoteId && entry.remakeOf === job.remoteId,
          ),
      )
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

/** The jobs that the round began with, and how many of its videos come before each one's. */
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

/** The job that a video of the round belongs to, and the video's place there. */
export function placeInRound(parent: TicketFile, jobs: TicketFile[], index: number) {
  const found = firstJobs(parent, jobs).findLast(({ before }) => before < index)
  return found && { job: found.job, place: index - found.before }
}
