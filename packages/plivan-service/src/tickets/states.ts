import { type Desk, NO_CREDITS } from './desk.ts'
import type { Failure } from './life/failing.ts'
import { CAPACITY_REST_MS } from './life/live.ts'
import { runNews, turn } from './life/turn.ts'
import { playUntil } from './play.ts'
import type { Shop } from './shop.ts'
import {
  type Execution,
  openPlan,
  openQuestion,
  type TicketFile,
  withMessage,
  withRequest,
  withRun,
} from './ticket-file.ts'

/** Brings a new chat into a state. */
type Way = (desk: Desk, shop: Shop, id: string) => void

const until =
  (fits: (file: TicketFile) => boolean): Way =>
  (desk, shop, id) =>
    playUntil(desk, shop, id, fits)

const waitsAt =
  (...steps: string[]) =>
  ({ execution }: TicketFile) =>
    execution.status === 'waiting_review' && steps.includes(execution.gate ?? '')

const toPlan = until((file) => openPlan(file) !== undefined)
const toApproval = until((file) => openPlan(file)?.status === 'approved')
const toWork = until(({ variants }) => variants.some(({ status }) => status === 'rendering'))

const WAYS = {
  planning: () => {},
  question: until((file) => openQuestion(file) !== undefined),
  plan: toPlan,
  approved: toApproval,
  running: toWork,
  frames: until(waitsAt('keyframes')),
  results: until(waitsAt('video', 'images')),
  done: until(({ execution }) => execution.status === 'done'),
  paused(desk, shop, id) {
    toWork(desk, shop, id)
    desk.stop(id)
  },
  'asks-while-running'(desk, shop, id) {
    toWork(desk, shop, id)
    const file = desk.jobsOf(desk.get(id))[0] ?? desk.get(id)
    const text = 'This corner is rather dark. Shall I open the curtain, or keep it moody?'
    const options = ['Open the curtain', 'Keep it moody'].map((label) => ({ id: label, label }))
    const question = { text, options, allowFreeText: true }
    const asked = withMessage(file, desk.at(), { role: 'agent', text: null, question })
    const waiting = withRun(asked, { status: 'waiting_input' })
    desk.keep(turn(waiting, runNews(waiting, 'execution.waiting_input', text)))
  },

  'not-finished': failing('The last shots did not come out right, so I stopped.', {
    failureCode: 'not_finished',
    creditsReturned: 225,
  }),
  'not-allowed': failing('Meta would turn this scene down, so I stopped before it was filmed.', {
    failureCode: 'stopped',
    failureCause: 'content_not_allowed',
    creditsReturned: 225,
  }),
  'service-error': failing('Something broke on our side. Your credits wait for the next start.', {
    failureCode: 'not_finished',
    failureCause: 'service_error',
    creditsHeld: 225,
  }),
  'page-blocked': failing('The shop page would not let me in to read about the product.', {
    failureCode: 'page_blocked',
    creditsReturned: 225,
  }),
  'short-of-credits'(desk, shop, id) {
    toApproval(desk, shop, id)
    const failure = {
      failureCode: 'not_enough_credits',
      creditsNeeded: 675,
      creditsLeft: 120,
    } as const
    desk.happen(id, { do: 'fail', failure, why: NO_CREDITS })
  },
  /** Of its jobs the first fails, the others are done. */
  partial(desk, shop, id) {
    toWork(desk, shop, id)
    const [job] = desk.jobsOf(desk.get(id))
    const failure = { failureCode: 'not_finished', creditsReturned: 225 } as const
    const why = 'The close-ups never came out right, so I stopped.'
    if (job) desk.happen(job.id, { do: 'fail', failure, why })
    playUntil(desk, shop, id, ({ execution }) => ['done', 'failed'].includes(execution.status))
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
  'planning-stopped': (desk, _, id) => desk.stop(id),
} satisfies Record<string, Way>

export type TicketState = keyof typeof WAYS
export const TICKET_STATES = Object.keys(WAYS).filter((name): name is TicketState => name in WAYS)

export const bringInto = (desk: Desk, shop: Shop, id: string, state: TicketState) =>
  WAYS[state](desk, shop, id)

function failing(why: string, failure: Failure): Way {
  return (desk, shop, id) => {
    toWork(desk, shop, id)
    const jobs = desk.jobsOf(desk.get(id))
    for (const file of jobs.length > 0 ? jobs : [desk.get(id)]) {
      desk.happen(file.id, { do: 'fail', failure, why })
    }
  }
}

function queueing(waits: Partial<Execution>): Way {
  return (desk, shop, id) => {
    playUntil(desk, shop, id, ({ execution }) => execution.status === 'queued')
    const file = desk.jobsOf(desk.get(id))[0] ?? desk.get(id)
    const waiting = withRun(file, {
      status: 'pending_capacity',
      ...waits,
      ...(waits.queueReason === 'meta_unavailable' && { queueNotBefore: soon(desk) }),
    })
    const payload = { queueReason: waits.queueReason ?? null }
    desk.keep(turn(waiting, runNews(waiting, 'execution.pending', 'Waiting to start', payload)))
  }
}

function planningWaits(reason: 'meta_unavailable' | 'meta_limit'): Way {
  return (desk, _, id) => {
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
  return (desk, _, id) => {
    const analysisError =
      analysisState === 'failed'
        ? 'The planner did not answer in time.'
        : 'I could not tell what to make. Say it in other words.'
    const ended = withRequest(desk.get(id), desk.at(), { analysisState, analysisError })
    desk.keep(turn(ended, { type: `analysis.${analysisState}`, message: analysisError }))
  }
}

const soon = (desk: Desk) => new Date(Date.parse(desk.at()) + CAPACITY_REST_MS).toISOString()
