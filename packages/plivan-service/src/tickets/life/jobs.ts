import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import type { TicketJob } from '@plivan/contract/records/ticket.ts'
import { unusedCreditsAt } from '../held-credits.ts'
import { priceOfPlan } from '../price.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, type TicketFile, withRun } from '../ticket-file.ts'
import { paramsOf, stepsThatMake, workOfPlan, workOfRun } from '../work.ts'
import { ideasFor } from './material.ts'
import { makingWords, whatOf } from './plan-words.ts'
import { linesOf, unseenTake } from './renders.ts'
import type { PlaceInRound } from './round.ts'
import { queueRun } from './running.ts'
import { withTally } from './tally.ts'
import type { Turn } from './turn.ts'

interface NewJobs {
  /** The highest ticket number in use. */
  after: number
  shop: Shop
}

/**
 * Makes a ticket for each job of a plan, and lists these jobs in the chat. Undefined if there is
 * only one job.
 */
export function splitIntoJobs(parent: TicketFile, at: string, { after, shop }: NewJobs) {
  const plan = parent.plans.at(-1)
  const making = plan ? stepsThatMake(plan) : []
  if (!plan || making.length < 2) return undefined
  const turns = making.map((step, place) => {
    const own = { ...plan, steps: [step.label], planSteps: [step] }
    return newJob(parent, own, { at, shop, number: after + place + 1, index: place + 1 })
  })
  // The pages find the job's step in the plan by this label.
  const jobs = turns.map(({ file }, place) => entryOf(file, making[place]?.label))
  const begun = withRun(parent, { attempts: parent.execution.attempts + 1, startedAt: at })
  return { parent: { ...begun, jobs }, turns }
}

/** Makes a new job that repeats one video of another job, and pays for it with `credits`. */
export function remake(
  parent: TicketFile,
  { job: first, place, tried }: PlaceInRound,
  at: string,
  { after, shop, credits, beside }: NewJobs & { credits: number; beside: TicketFile[] },
) {
  // A note may have changed what this job tried to make.
  const plan = tried.plans.at(-1)
  if (!plan) throw new Error(`${tried.id} never had a plan`)
  const planSteps = plan.planSteps.map((step) => ({ ...step, args: { ...step.args, count: 1 } }))
  const index = parent.jobs.length + 1
  const own = { ...plan, planSteps }
  const triedAt = tried === first ? place : 1
  const again = { again: place, idea: ideaAgain(tried, triedAt, beside, shop) }
  const made = newJob(parent, own, { at, shop, number: after + 1, index, again })
  // Credits that were paid for the video and not used move to the new job.
  const moved = unusedCreditsAt(tried, triedAt)
  const paid = moved + credits
  const before = parent.jobs.find(({ remoteId }) => remoteId === first.remoteId)
  const label = `${before?.label ?? first.title} · again`
  const entry = { ...entryOf(made.file, label), remakeOf: first.remoteId }
  const isReplaced = ({ remoteId }: TicketJob) =>
    [first, tried].some((job) => job.remoteId === remoteId)
  const jobs = parent.jobs.map((job) => (isReplaced(job) ? { ...job, superseded: true } : job))
  const turns = [
    { file: passOn(tried, triedAt, moved), news: [] },
    { ...made, file: { ...made.file, paid } },
  ]
  return { parent: { ...parent, jobs: [...jobs, entry] }, turns }
}

/** The line of the idea that a repeated video shows. `beside` contains all jobs of the round. */
function ideaAgain(tried: TicketFile, place: number, beside: TicketFile[], shop: Shop): Json {
  const work = workOfRun(tried)
  if (!work) return null
  const result = tried.variants.findLast(({ position }) => position === place)
  if (!result) return tried.params.idea ?? ideasFor(work, shop)[place - 1]?.line ?? null
  // A job that has just begun has no results yet, only its idea.
  const shown = beside.flatMap(({ params, variants }) => [params.idea, ...linesOf(variants)])
  return unseenTake(result, shown, work, shop)?.line ?? result.concept
}

/**
 * Subtracts the credits for one result from what a job has paid, and from what it still holds if it
 * has failed.
 */
function passOn(job: TicketFile, place: number, credits: number): TicketFile {
  const { paid = 0, passedOn = [], execution } = job
  const creditsHeld = (execution.creditsHeld ?? 0) - credits || null
  return {
    ...(execution.creditsHeld ? withRun(job, { creditsHeld }) : job),
    passedOn: [...passedOn, place],
    paid: paid - credits,
  }
}

const entryOf = ({ remoteId, jobIndex, title }: TicketFile, label = title): TicketJob => ({
  remoteId,
  index: jobIndex ?? 1,
  label,
})

interface Place {
  at: string
  shop: Shop
  number: number
  index: number
  /** For a repeated video, its number in the first job and the line of its idea. */
  again?: { again: number; idea: Json }
}

function newJob(parent: TicketFile, plan: Plan, place: Place): Turn {
  const { at, shop, number, index, again } = place
  const id = `${parent.id}-job-${parent.requests.length}-${index}`
  const [work] = workOfPlan(plan)
  const request = { ...latestRequest(parent), id: `${id}-request-1`, ticketId: id, revision: 1 }
  const { key: _, ...chat } = parent
  const job: TicketFile = {
    ...chat,
    id,
    number,
    remoteId: `remote-${id}`,
    title: work ? whatOf(work, shop) : parent.title,
    parentRemoteId: parent.remoteId,
    jobIndex: index,
    jobs: [],
    variants: [],
    messages: [],
    results: [],
    requests: [{ ...request, createdAt: at, updatedAt: at }],
    plans: [
      {
        ...plan,
        ...(work && makingWords([work], shop)),
        id: `${id}-plan-1`,
        ticketId: id,
        requestId: request.id,
        status: 'approved',
      },
    ],
    params: {
      ...parent.params,
      ...(work && paramsOf(work)),
      ...again,
    },
    planApprovedAt: at,
    execution: IDLE_EXECUTION,
    paid: shop.isPast ? 0 : priceOfPlan(plan),
  }
  const queued = queueRun(job)
  return {
    file: withTally(queued.file),
    news: [{ type: 'ticket.created', message: `Job ${index}: ${job.title}` }, ...queued.news],
  }
}
