import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import { creditsOf, spendCredits } from '../billing/credits.ts'
import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'
import type { Change } from '../store/store.ts'
import { remake, splitIntoJobs } from './life/jobs.ts'
import { live } from './life/live.ts'
import { workOfPlan } from './life/plan.ts'
import { approve } from './life/planning.ts'
import { placeInRound, stoppedJobs } from './life/round.ts'
import { notNow, turn } from './life/turn.ts'
import { openFiles } from './open-files.ts'
import { priceOf } from './price.ts'
import { schedule, startsByItself } from './schedule.ts'
import type { Shop } from './shop.ts'
import { isInFlight, isPlanning, openPlan, type TicketFile } from './ticket-file.ts'

export type Desk = ReturnType<typeof openDesk>

export interface DeskOptions {
  /** How fast work goes: 2 for twice as fast. */
  pace: number
  /** First records are from earlier days, and their runs are paid for. */
  at?: string
  /** Nothing goes on by itself until somebody looks at the board. */
  asleep?: boolean
}

/**
 * Where tickets are worked on within one change of the store: starts and stops runs, charges for
 * them, and sees to it that work goes on by itself.
 */
export function openDesk(
  { store }: Service,
  shop: Shop,
  change: Change,
  { pace, at: earlier, asleep = false }: DeskOptions,
) {
  const files = openFiles(store, change, shop, earlier ?? change.at)
  const { get, jobsOf, happen } = files

  const balanceFor = ({ organizationId }: TicketFile) =>
    earlier ? Infinity : creditsOf(store, organizationId).balance

  function spend({ organizationId, title }: TicketFile, credits: number) {
    if (credits !== 0 && !earlier) spendCredits(change, organizationId, credits, title, files.at())
  }

  /** Takes the credits, or refuses what they do not cover. */
  function expectCredits(id: string, credits: number) {
    const balance = balanceFor(get(id))
    if (balance < credits) {
      const details = { cause: 'not_enough_credits', credits, needed: credits }
      refuse('CONFLICT', `This costs ${credits} credits and you have ${balance}.`, details)
    }
    spend(get(id), credits)
  }

  /** Starts the run of a new plan, which costs credits. */
  function startNew(id: string) {
    const file = get(id)
    const plan = openPlan(file)
    if (!plan) return notNow('There is no plan to run yet.')
    const creditsNeeded = priceOf(workOfPlan(plan))
    const creditsLeft = balanceFor(file)
    if (creditsLeft < creditsNeeded) {
      const failure = { failureCode: 'not_enough_credits' as const, creditsNeeded, creditsLeft }
      return happen(id, { do: 'fail', failure, why: NO_CREDITS })
    }
    spend(file, creditsNeeded)
    const approved = file.planApprovedAt ? file : approve(file, files.at(), null)
    const after = files.lastNumber(file.organizationId)
    const split = splitIntoJobs(approved, files.at(), { after, shop })
    if (split) return files.keepWithJobs(split)
    // The jobs of an earlier round would hold it up for ever.
    files.keep(live({ ...approved, jobs: [] }, { do: 'run' }, files.at(), shop))
  }

  /** Runs the plan, or what stopped of its last run, which is paid for. */
  function run(id: string) {
    const file = get(id)
    const { startedAt, status, queueReason } = file.execution
    if (isInFlight(file)) {
      if (queueReason !== 'meta_limit') notNow('This is at work already.')
      return happen(id, { do: 'run' })
    }
    if (openPlan(file) || isPlanning(file)) return startNew(id)
    const stopped = stoppedJobs(file, jobsOf(file))
    for (const job of stopped) happen(job.id, { do: 'run' })
    if (stopped.length > 0) return undefined
    return startedAt && status !== 'done' ? happen(id, { do: 'run' }) : startNew(id)
  }

  /** Does it to the jobs under way, or to the chat itself when it has none. */
  function toWorking(id: string, input: { do: 'pause' } | { do: 'close round' }) {
    const working = jobsOf(get(id)).filter(isInFlight)
    for (const job of working) happen(job.id, input)
    if (working.length === 0) happen(id, input)
  }

  /** What made nothing yet costs nothing. */
  function leaveQueue(id: string) {
    const file = get(id)
    const plan = file.plans.at(-1)
    if (plan) spend(file, -priceOf(workOfPlan(plan)))
    const idle = { ...file, execution: { ...IDLE_EXECUTION, attempts: file.execution.attempts } }
    files.keep(turn(idle, { type: 'execution.cancelled', message: 'Out of the queue' }))
  }

  return {
    ...files,
    run,
    expectCredits,

    /** The next thing that a ticket does by itself. */
    goOn(id: string) {
      if (startsByItself(get(id))) run(id)
      else happen(id, { do: 'go on' })
    },

    /** Stops whatever goes on in a chat: its run, its jobs, its planning. */
    stop(id: string) {
      if (waitsToStart(get(id))) leaveQueue(id)
      else if (isInFlight(get(id))) toWorking(id, { do: 'pause' })
      if (isPlanning(get(id))) happen(id, { do: 'stop planning' })
    },

    /** Takes a waiting run out of the queue. */
    dequeue(id: string) {
      const { status } = get(id).execution
      if (status !== 'queued' && status !== 'pending_capacity') {
        return notNow('This does not wait for its start any more.')
      }
      // A run that stopped and waits to go on has made something already.
      return waitsToStart(get(id)) ? leaveQueue(id) : toWorking(id, { do: 'pause' })
    },

    /** Ends a round that waits for a review, since the operator wants something else. */
    closeRound(id: string) {
      const waits = ({ execution }: TicketFile) => execution.status === 'waiting_review'
      if ([get(id), ...jobsOf(get(id))].some(waits)) toWorking(id, { do: 'close round' })
    },

    /** Makes one more attempt at videos that were not made, by their numbers in the round. */
    makeAgain(id: string, indexes: number[]) {
      const { jobs, execution } = get(id)
      if (jobs.length === 0 && execution.status !== 'done') {
        return notNow('Run this again instead: it goes on where it stopped.')
      }
      const chosen = (execution.videos ?? []).filter(({ index }) => indexes.includes(index))
      if (chosen.length === 0 || chosen.some(({ state }) => state !== 'not_made')) {
        return notNow('This video is made or being made.')
      }
      expectCredits(
        id,
        chosen.reduce((sum, { creditsAgain }) => sum + (creditsAgain ?? 0), 0),
      )
      for (const { index } of chosen) {
        const parent = get(id)
        const found = placeInRound(parent, jobsOf(parent), index)
        const after = files.lastNumber(parent.organizationId)
        if (found) {
          files.keepWithJobs(remake(parent, found, files.at(), { after, shop }))
        } else {
          const result = parent.variants.findLast(({ position }) => position === index)
          happen(id, { do: 'retry', variantIds: result ? [result.id] : [] })
        }
      }
    },

    /** Stores everything and plans what comes next. */
    done() {
      for (const file of files.store()) if (!asleep) schedule(change, file, pace)
    },
  }
}

export const NO_CREDITS = 'There are not enough credits for this run.'

/** A chat's new run that has not begun. Jobs go on with their round. */
const waitsToStart = ({ execution, parentRemoteId }: TicketFile) =>
  (execution.status === 'queued' || execution.status === 'pending_capacity') &&
  execution.startedAt === null &&
  parentRemoteId === null
