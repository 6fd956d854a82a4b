import type { PlivanEventType } from '@plivan/contract/events.ts'
import { type ExecutionStatus, IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketJob } from '@plivan/contract/records/ticket.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, type TicketFile, withRun } from '../ticket-file.ts'
import { plain, withResult, withTally } from './finishing.ts'
import { amountOf, nameOf, workOfPlan } from './plan.ts'
import { queueRun } from './running.ts'
import { progressNews, runNews, type Turn, turn } from './turn.ts'

interface NewJobs {
  /** The ticket number before the first job's. */
  after: number
  shop: Shop
}

/** A plan with several jobs runs as so many tickets, which the chat lists. */
export function splitIntoJobs(parent: TicketFile, at: string, { after, shop }: NewJobs) {
  const plan = parent.plans.at(-1)
  const paid = plan?.planSteps.filter(({ cost }) => cost === 'paid') ?? []
  if (!plan || paid.length < 2) return undefined
  const turns = paid.map((step, place) => {
    const own = { ...plan, steps: [step.label], planSteps: [step] }
    return newJob(parent, own, { at, shop, number: after + place + 1, index: place + 1 })
  })
  const jobs = turns.map(({ file }) => entryOf(file))
  const { attempts } = parent.execution
  const execution = { ...IDLE_EXECUTION, attempts: attempts + 1, startedAt: at }
  return { parent: { ...parent, jobs, variants: [], execution }, turns }
}

/** Opens a job that makes one video of another job again, by the video's place there. */
export function remake(
  parent: TicketFile,
  { job: first, place }: { job: TicketFile; place: number },
  at: string,
  { after, shop }: NewJobs,
) {
  const plan = first.plans.at(-1)
  if (!plan) throw new Error(`${first.id} never had a plan`)
  const planSteps = plan.planSteps.map((step) => ({ ...step, args: { ...step.args, count: 1 } }))
  const index = parent.jobs.length + 1
  const own = { ...plan, planSteps }
  const made = newJob(parent, own, { at, shop, number: after + 1, index, again: place })
  const entry = { ...entryOf(made.file), remakeOf: first.remoteId }
  const jobs = parent.jobs.map((job) =>
    job.remoteId === first.remoteId ? { ...job, superseded: true } : job,
  )
  return { parent: { ...parent, jobs: [...jobs, entry] }, turns: [made] }
}

const entryOf = ({ remoteId, jobIndex, title }: TicketFile): TicketJob => ({
  remoteId,
  index: jobIndex ?? 1,
  label: title,
})

interface Place {
  at: string
  shop: Shop
  number: number
  index: number
  /** The place, in its first job, of the one video that is made again. */
  again?: number
}

function newJob(parent: TicketFile, plan: Plan, place: Place): Turn {
  const { at, shop, number, index, again } = place
  const id = `${parent.id}-job-${parent.requests.length}-${index}`
  const [work] = workOfPlan(plan)
  const request = { ...latestRequest(parent), id: `${id}-request-1`, ticketId: id, revision: 1 }
  const job: TicketFile = {
    ...parent,
    id,
    number,
    remoteId: `remote-${id}`,
    title: work ? `${amountOf(work)} of the ${nameOf(work.product, shop)}` : parent.title,
    parentRemoteId: parent.remoteId,
    jobIndex: index,
    jobs: [],
    variants: [],
    messages: [],
    results: [],
    requests: [{ ...request, createdAt: at, updatedAt: at }],
    plans: [
      { ...plan, id: `${id}-plan-1`, ticketId: id, requestId: request.id, status: 'approved' },
    ],
    params: {
      ...parent.params,
      ...(work && { media: work.media, count: work.count }),
      ...(again !== undefined && { again }),
    },
    planApprovedAt: at,
    execution: IDLE_EXECUTION,
  }
  const queued = queueRun(job)
  return {
    file: withTally(queued.file),
    news: [{ type: 'ticket.created', message: `Job ${index}: ${job.title}` }, ...queued.news],
  }
}

/** The first that one of the jobs is in tells where the whole round stands. */
const STANDS: [ExecutionStatus, PlivanEventType, string][] = [
  ['waiting_input', 'execution.waiting_input', 'A job has a question'],
  ['waiting_review', 'execution.waiting_review', 'A job waits for your review'],
  ['running', 'execution.started', 'The jobs are at work'],
  ['queued', 'execution.started', 'The jobs are at work'],
  ['pending_capacity', 'execution.started', 'The jobs are at work'],
]

const ENDS: Partial<Record<ExecutionStatus, PlivanEventType>> = {
  done: 'execution.completed',
  failed: 'execution.failed',
  cancelled: 'execution.cancelled',
}

/** Sums the jobs' runs up as the run of their chat. */
export function rollUp(parent: TicketFile, jobs: TicketFile[], at: string): Turn {
  const stand = STANDS.find(([status]) => jobs.some((job) => job.execution.status === status))
  const before = parent.execution.status
  if (!stand) return endRound(parent, jobs, at)
  const [status, type, message] = stand
  const shown: ExecutionStatus =
    status === 'queued' || status === 'pending_capacity' ? 'running' : status
  const leading = jobs.find((job) => job.execution.status === status)?.execution
  const summed = withRun(parent, {
    status: shown,
    gate: shown === 'waiting_review' ? (leading?.gate ?? null) : null,
    progress: leading?.progress ?? null,
    ...tallyOf(parent, jobs),
    finishedAt: null,
    partial: null,
    videosAgain: null,
  })
  return turn(summed, shown === before ? progressNews(summed) : runNews(summed, type, message))
}

function endRound(parent: TicketFile, jobs: TicketFile[], at: string): Turn {
  const failed = jobs.filter(
    (job) => job.execution.status === 'failed' && !isSuperseded(parent, job),
  )
  const first = failed[0]?.execution
  const made = jobs.some((job) => job.execution.status === 'done')
  const status = made ? 'done' : first ? 'failed' : 'cancelled'
  const tally = tallyOf(parent, jobs)
  const summary = `${jobs.filter((job) => job.execution.status === 'done').length} of ${jobs.length} jobs are done.`
  const result = plain({
    kind: 'agent',
    summary,
    results: jobs.flatMap(({ execution, jobIndex, title }) =>
      execution.result ? [{ ...execution.result, task: { index: jobIndex, label: title } }] : [],
    ),
  })
  const ended = withRun(parent, {
    status,
    gate: null,
    progress: null,
    ...tally,
    finishedAt: at,
    result,
    partial:
      made && first
        ? { jobs: jobs.length, failed: failed.map(({ remoteId }) => ({ remoteId })) }
        : null,
    videosAgain: tally.videos.filter(({ state }) => state === 'not_made').length,
    ...(status === 'failed' && {
      failureCode: first?.failureCode ?? null,
      failureCause: first?.failureCause ?? null,
      error: first?.error ?? null,
      dismissedAt: null,
    }),
  })
  const news = runNews(ended, ENDS[status] ?? 'execution.completed', summary)
  return turn(withResult(ended, at, result), news)
}

const isSuperseded = ({ jobs }: TicketFile, { remoteId }: TicketFile) =>
  jobs.some((job) => job.remoteId === remoteId && job.superseded)

/** All videos of the round, numbered through. One made again stands in its first place. */
function tallyOf(parent: TicketFile, jobs: TicketFile[]) {
  const videosOf = (remoteId: string) =>
    jobs.find((job) => job.remoteId === remoteId)?.execution.videos ?? []
  const firsts = parent.jobs.filter(({ remakeOf }) => !remakeOf)
  const videos = firsts.flatMap(({ remoteId }) => {
    const remakes = jobs.filter((job) =>
      parent.jobs.some((entry) => entry.remakeOf === remoteId && entry.remoteId === job.remoteId),
    )
    return videosOf(remoteId).map((video) => {
      const again = remakes.findLast(({ params }) => params.again === video.index)
      return again?.execution.videos?.[0] ?? video
    })
  })
  const planned = jobs.filter(({ params }) => params.again === undefined)
  return {
    videos: videos.map((video, at) => ({ ...video, index: at + 1 })),
    videosPlanned: planned.reduce((sum, { execution }) => sum + (execution.videosPlanned ?? 0), 0),
  }
}

/** The job that a video of the round belongs to, and the video's place there. */
export function placeInRound(parent: TicketFile, jobs: TicketFile[], index: number) {
  let place = index
  for (const { remoteId, remakeOf } of parent.jobs) {
    const job = jobs.find((entry) => entry.remoteId === remoteId)
    if (!job || remakeOf) continue
    const planned = job.execution.videosPlanned ?? 0
    if (place <= planned) return { job, place }
    place -= planned
  }
  return undefined
}
