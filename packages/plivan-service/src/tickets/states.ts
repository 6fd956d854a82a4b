import { refuse } from '../http/refuse.ts'
import { type Desk, NO_CREDITS } from './desk.ts'
import { CAPACITY_REST_MS } from './life/apply-input.ts'
import type { Failure } from './life/failing.ts'
import { isFinal } from './life/finishing.ts'
import { nextSubject } from './life/questions.ts'
import { progressNews, runNews, turn } from './life/turn.ts'
import { playUntil } from './play.ts'
import { priceOfRun } from './price.ts'
import { answerQuestion } from './take-answer.ts'
import {
  type Execution,
  freshPlan,
  openQuestion,
  type TicketFile,
  withMessage,
  withRequest,
  withRun,
  withVariants,
} from './ticket-file.ts'

/** Brings a new chat into a state. Given fields of its `run` also appear in the events. */
type Way = (desk: Desk, id: string, run?: Partial<Execution>) => void

const until =
  (fits: (file: TicketFile) => boolean): Way =>
  (desk, id) =>
    playUntil(desk, id, fits)

const waitsAt =
  (...steps: string[]) =>
  ({ execution }: TicketFile) =>
    execution.status === 'waiting_review' && steps.includes(execution.gate ?? '')

const isDone = ({ execution }: TicketFile) => execution.status === 'done'

/** Declines the first result of the chat, or of each of its jobs. */
function declineFirst(desk: Desk, id: string, message: string) {
  const jobs = desk.jobsOf(desk.get(id))
  for (const file of jobs.length > 0 ? jobs : [desk.get(id)]) {
    const first = file.variants.filter(isFinal).slice(0, 1)
    const given = { message, pins: undefined, category: undefined }
    const review = { variantIds: first.map((result) => result.id), ...given }
    const userId = file.createdByUserId ?? null
    desk.happen(file.id, { do: 'review', review: { verdict: 'decline', ...review, userId } })
  }
}

const toPlan = until((file) => freshPlan(file) !== undefined)
const toApproval = until((file) => freshPlan(file)?.status === 'approved')
const toWork = until(({ variants }) => variants.some(({ status }) => status === 'rendering'))

const WAYS = {
  planning: () => {},
  question: until((file) => openQuestion(file) !== undefined),
  plan: toPlan,
  approved: toApproval,
  running: toWork,
  /** Stops at the sample of an unlisted product, which asks what the product is. */
  sample(desk, id) {
    playUntil(desk, id, (file) => openQuestion(file) !== undefined)
    const file = desk.get(id)
    if (nextSubject(file, desk.shopOf(file.organizationId)) !== 'product') {
      return refuse('VALIDATION', 'This needs a request that names no product.')
    }
    const messageId = openQuestion(file)?.id ?? ''
    const nothing = { selectedOptionIds: [], attachmentIds: [] }
    answerQuestion(desk, id, { messageId, ...nothing, skip: true })
    playUntil(desk, id, waitsAt('product_samples'))
  },
  /** Pictures have no key frames, so a job that makes pictures stops at its results here. */
  frames: until(waitsAt('keyframes', 'images')),
  results: until(waitsAt('video', 'images')),
  /** The first result fails, and the others wait for a verdict. */
  'failed-result'(desk, id) {
    playUntil(desk, id, ({ variants }) => variants.some(isFinal))
    for (const file of [desk.get(id), ...desk.jobsOf(desk.get(id))]) {
      const broken = file.variants.find(isFinal)
      if (!broken) continue
      const error = 'The picture kept falling apart at the end.'
      const failed = withVariants(file, [{ ...broken, status: 'failed', url: null, error }])
      const changed = withRun(failed, { progress: `${broken.name}: this one did not work` })
      desk.keep(turn(changed, progressNews(changed)))
    }
    playUntil(desk, id, waitsAt('video', 'images'))
  },
  done: until(isDone),
  /** The first result was made again after a note, and its second version was approved. */
  'second-version'(desk, id) {
    playUntil(desk, id, waitsAt('video', 'images'))
    declineFirst(desk, id, 'Lovely. Take the words off, please, I want to write my own.')
    playUntil(desk, id, isDone)
  },
  /** The operator declined the first result and then stopped the work, so the others are drafts. */
  declined(desk, id) {
    playUntil(desk, id, waitsAt('video', 'images'))
    declineFirst(desk, id, 'The steam looks like smoke.')
    desk.stop(id)
  },
  paused(desk, id) {
    toWork(desk, id)
    desk.stop(id)
  },
  'asks-while-running'(desk, id) {
    toWork(desk, id)
    const file = desk.jobsOf(desk.get(id))[0] ?? desk.get(id)
    const text = 'This corner is rather dark. Shall I open the curtain, or keep it moody?'
    const options = ['Open the curtain', 'Keep it moody'].map((label) => ({ id: label, label }))
    const question = { text, options, allowFreeText: true }
    const asked = withMessage(file, desk.at(), { role: 'agent', text: null, question })
    const waiting = withRun(asked, { status: 'waiting_input' })
    desk.keep(turn(waiting, runNews(waiting, 'execution.waiting_input', text)))
  },

  'not-finished': failing(
    'The last shots did not come out right, so I stopped.',
    { failureCode: 'not_finished' },
    'creditsReturned',
  ),
  'not-allowed': failing(
    'Meta would turn this scene down, so I stopped before it was filmed.',
    { failureCode: 'stopped', failureCause: 'content_not_allowed' },
    'creditsReturned',
  ),
  'service-error': failing(
    'Something broke on our side before anything was made.',
    { failureCode: 'not_finished', failureCause: 'service_error' },
    'creditsHeld',
  ),
  'page-blocked': failing(
    'The shop page would not let me in to read about the product.',
    { failureCode: 'page_blocked' },
    'creditsReturned',
  ),
  'short-of-credits'(desk, id, run) {
    toApproval(desk, id)
    const creditsNeeded = priceOfRun(desk.get(id))
    if (creditsNeeded === 0) return refuse('VALIDATION', 'This needs a request that costs credits.')
    const creditsLeft = Math.floor(creditsNeeded / 5)
    const failure = { failureCode: 'not_enough_credits', creditsNeeded, creditsLeft } as const
    desk.happen(id, { do: 'fail', failure: { ...failure, ...run }, why: NO_CREDITS })
  },
  /** The first job fails, and the others are done. */
  partial(desk, id) {
    toWork(desk, id)
    const [job] = desk.jobsOf(desk.get(id))
    if (!job) return refuse('VALIDATION', 'This needs a request for two products.')
    const failure = { failureCode: 'not_finished', creditsReturned: priceOfRun(job) } as const
    const why = 'The close-ups never came out right, so I stopped.'
    desk.happen(job.id, { do: 'fail', failure, why })
    playUntil(desk, id, ({ execution }) => ['done', 'failed'].includes(execution.status))
  },

  'waits-for-slot': queueing({ queuePosition: 4 }),
  'behind-own-runs': queueing({ queueReason: 'behind_own_runs', queuePosition: 2 }),
  'planner-unavailable': queueing({ queueReason: 'planner_unavailable' }),
  'meta-unavailable': queueing({ queueReason: 'meta_unavailable', queueTry: 2, queueTryMax: 4 }),
  'meta-limit': queueing({ queueReason: 'meta_limit', queueTry: 4, queueTryMax: 4 }),

  'planning-waits': planningWaits('meta_unavailable'),
  'planning-meta-limit': planningWaits('meta_limit'),
  'planning-failed': planningEnds('failed'),
  uncertain: planningEnds('uncertain'),
  'planning-stopped': (desk, id) => desk.stop(id),
} satisfies Record<string, Way>

export type TicketState = keyof typeof WAYS
export const TICKET_STATES = Object.keys(WAYS).filter((name): name is TicketState => name in WAYS)

export const bringInto = (desk: Desk, id: string, state: TicketState, run?: Partial<Execution>) =>
  WAYS[state](desk, id, run)

function failing(
  why: string,
  reason: Failure,
  /** The field that records what happens to the run's credits. */
  credits: 'creditsReturned' | 'creditsHeld',
): Way {
  return (desk, id, run) => {
    toWork(desk, id)
    const jobs = desk.jobsOf(desk.get(id))
    for (const file of jobs.length > 0 ? jobs : [desk.get(id)]) {
      const paid = priceOfRun(file)
      const failure = { ...reason, ...(paid > 0 && { [credits]: paid }), ...run }
      desk.happen(file.id, { do: 'fail', failure, why })
    }
  }
}

function queueing(reason: Partial<Execution>): Way {
  return (desk, id, run) => {
    const waits = { ...reason, ...run }
    playUntil(desk, id, ({ execution }) => execution.status === 'queued')
    const file = desk.jobsOf(desk.get(id))[0] ?? desk.get(id)
    const waiting = withRun(file, {
      status: 'pending_capacity',
      ...(waits.queueReason === 'meta_unavailable' && { queueNotBefore: soon(desk) }),
      ...waits,
    })
    const payload = { queueReason: waits.queueReason ?? null }
    desk.keep(turn(waiting, runNews(waiting, 'execution.pending', 'Waiting to start', payload)))
  }
}

function planningWaits(reason: 'meta_unavailable' | 'meta_limit'): Way {
  return (desk, id) => {
    const isAtLimit = reason === 'meta_limit'
    const analysisWait = {
      reason,
      notBefore: isAtLimit ? null : soon(desk),
      try: isAtLimit ? 4 : 1,
      tryMax: 4,
    }
    const type = isAtLimit ? 'analysis.meta_limit' : 'analysis.wait_moved'
    const waiting = withRequest(desk.get(id), desk.at(), { analysisWait })
    desk.keep(turn(waiting, { type, message: 'Planning waits for Meta' }))
  }
}

function planningEnds(analysisState: 'failed' | 'uncertain'): Way {
  return (desk, id) => {
    const analysisError =
      analysisState === 'failed'
        ? 'The planner did not answer in time.'
        : 'I could not tell what to make. Say it in other words.'
    const ended = withRequest(desk.get(id), desk.at(), { analysisState, analysisError })
    desk.keep(turn(ended, { type: `analysis.${analysisState}`, message: analysisError }))
  }
}

const soon = (desk: Desk) => new Date(Date.parse(desk.at()) + CAPACITY_REST_MS).toISOString()
