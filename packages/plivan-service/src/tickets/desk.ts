import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import { creditsOf, spendCredits } from '../billing/credits.ts'
import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'
import type { Change } from '../store/store.ts'
import type { Failure } from './life/failing.ts'
import { placeInRound, remake, rollUp, splitIntoJobs } from './life/jobs.ts'
import { type Input, live } from './life/live.ts'
import { workOfPlan } from './life/plan.ts'
import { approve } from './life/planning.ts'
import { type News, notNow, type Turn, turn } from './life/turn.ts'
import { priceOf } from './price.ts'
import { schedule, startsByItself } from './schedule.ts'
import type { Shop } from './shop.ts'
import { isInFlight, isPlanning, openPlan, type TicketFile } from './ticket-file.ts'

export type Desk = ReturnType<typeof openDesk>

const QUIET = new Set(['message.sent', 'variants.reviewed'])

export interface DeskOptions {
  /** How fast work goes: 2 for twice as fast. */
  pace: number
  /** First records are from earlier days, and their runs are paid for. */
  at?: string
  /** Nothing goes on by itself until somebody looks at the board. */
  asleep?: boolean
}

/**
 * Where tickets are worked on within one change of the store: lets things happen to them, keeps a
 * chat in step with its jobs, charges for runs, and sees to it that work goes on by itself.
 */
export function openDesk(
  { store }: Service,
  shop: Shop,
  change: Change,
  { pace, at: earlier, asleep = false }: DeskOptions,
) {
  let at = earlier ?? change.at
  const files = new Map<string, TicketFile>()
  const find = (id: string) => files.get(id) ?? store.get('tickets', id)

  function get(id: string) {
    const file = find(id)
    if (!file) throw new Error(`There is no ticket ${id}`)
    return file
  }

  function jobsOf(parent: TicketFile) {
    const all = new Map([...store.all('tickets'), ...files.values()].map((file) => [file.id, file]))
    const wanted = new Set(parent.jobs.map(({ remoteId }) => remoteId))
    return [...all.values()].filter(({ remoteId }) => wanted.has(remoteId))
  }

  function parentOf({ parentRemoteId }: TicketFile) {
    if (parentRemoteId === null) return undefined
    const all = [...files.values(), ...store.all('tickets')]
    return all.find(({ remoteId }) => remoteId === parentRemoteId)
  }

  function keep({ file, news }: Turn) {
    const isChange = news.some(({ type }) => type !== 'execution.progress')
    const revision = (store.get('tickets', file.id)?.revision ?? 0) + 1
    files.set(file.id, isChange ? { ...file, lastChange: revision } : file)
    // For what operators do themselves the pages do not read the board again, unless told to.
    const isQuiet = isChange && news.every(({ type }) => QUIET.has(type))
    const moved: News[] = isQuiet ? [{ type: 'ticket.reordered', message: file.title }] : []
    for (const entry of [...news, ...moved]) {
      change.emit(file.organizationId, { ...entry, ticketId: file.id }, at)
    }
  }

  function keepWithParent(turn: Turn) {
    keep(turn)
    const parent = parentOf(turn.file)
    if (parent?.jobs.some(({ remoteId }) => remoteId === turn.file.remoteId)) {
      keep(rollUp(parent, jobsOf(parent), at))
    }
  }

  const lastNumber = (organizationId: string) =>
    [...store.all('tickets'), ...files.values()].reduce(
      (last, file) => (file.organizationId === organizationId ? Math.max(last, file.number) : last),
      0,
    )

  const happen = (id: string, input: Input) => keepWithParent(live(get(id), input, at, shop))

  /** Starts the run of a new plan, which costs credits. */
  function startNew(id: string) {
    const file = get(id)
    const plan = file.plans.at(-1)
    if (!plan) return notNow('There is no plan to run yet.')
    const credits = priceOf(workOfPlan(plan))
    const { balance } = creditsOf(store, file.organizationId)
    if (!earlier && balance < credits) {
      const failure: Failure = {
        failureCode: 'not_enough_credits',
        creditsNeeded: credits,
        creditsLeft: balance,
      }
      return happen(id, { do: 'fail', failure, why: 'There are not enough credits for this run.' })
    }
    spend(file, credits)
    if (!file.planApprovedAt) files.set(id, approve(file, at, null))
    const split = splitIntoJobs(get(id), at, { after: lastNumber(file.organizationId), shop })
    if (!split) return happen(id, { do: 'run' })
    files.set(id, split.parent)
    for (const turn of split.turns) keep(turn)
    keep(rollUp(split.parent, jobsOf(split.parent), at))
  }

  function spend({ organizationId, title }: TicketFile, credits: number) {
    if (credits !== 0 && !earlier) spendCredits(change, organizationId, credits, title, at)
  }

  /** Takes the credits, or refuses what they do not cover. */
  function expectCredits(id: string, credits: number) {
    const { balance } = creditsOf(store, get(id).organizationId)
    if (balance < credits) {
      const details = { cause: 'not_enough_credits', credits, needed: credits }
      refuse('CONFLICT', `This costs ${credits} credits and you have ${balance}.`, details)
    }
    spend(get(id), credits)
  }

  /** Runs the plan, or what stopped of its last run, which is paid for. */
  function run(id: string) {
    const file = get(id)
    const { startedAt, status, queueReason } = file.execution
    if (isInFlight(file)) {
      if (queueReason !== 'meta_limit') notNow('This is at work already.')
      return happen(id, { do: 'run' })
    }
    const isStopped = ({ execution }: TicketFile) =>
      execution.status === 'failed' || execution.status === 'cancelled'
    const stopped = openPlan(file) ? [] : jobsOf(file).filter(isStopped)
    for (const job of stopped) happen(job.id, { do: 'run' })
    if (stopped.length > 0) return undefined
    if (!openPlan(file) && startedAt && status !== 'done') return happen(id, { do: 'run' })
    return startNew(id)
  }

  function pause(id: string) {
    const working = jobsOf(get(id)).filter(isInFlight)
    for (const job of working) happen(job.id, { do: 'pause' })
    if (working.length === 0) happen(id, { do: 'pause' })
  }

  return {
    at: () => at,
    /** Lets time pass before what comes next. */
    wait(ms: number) {
      at = new Date(Date.parse(at) + ms).toISOString()
    },
    get,
    jobsOf,
    parentOf,
    lastNumber,
    happen,
    run,
    expectCredits,

    /** Takes what became of a ticket outside its life, such as a new title. */
    keep: keepWithParent,

    /** The next thing that a ticket does by itself. */
    goOn(id: string) {
      const file = get(id)
      if (startsByItself(file)) run(id)
      else happen(id, { do: 'go on' })
    },

    /** Stops whatever goes on in a chat: its run, its jobs, its planning. */
    stop(id: string) {
      if (isInFlight(get(id))) pause(id)
      if (isPlanning(get(id))) happen(id, { do: 'stop planning' })
    },

    /** Ends a round that waits for a review, since the operator wants something else. */
    closeRound(id: string) {
      const working = jobsOf(get(id)).filter(isInFlight)
      if (!isInFlight(get(id))) return
      for (const job of working) happen(job.id, { do: 'close round' })
      if (working.length === 0) happen(id, { do: 'close round' })
    },

    /** Takes a waiting run out of the queue. What made nothing yet costs nothing. */
    dequeue(id: string) {
      const file = get(id)
      const plan = file.plans.at(-1)
      const { status, attempts, startedAt } = file.execution
      if (!plan || (status !== 'queued' && status !== 'pending_capacity')) {
        return notNow('This does not wait for its start any more.')
      }
      // A run that stopped and waits to go on has made something already.
      if (startedAt) return pause(id)
      spend(file, -priceOf(workOfPlan(plan)))
      const idle = { ...file, execution: { ...IDLE_EXECUTION, attempts } }
      return keepWithParent(
        turn(idle, { type: 'execution.cancelled', message: 'Out of the queue' }),
      )
    },

    /** Makes one more attempt at videos that were not made, by their numbers in the round. */
    makeAgain(id: string, indexes: number[]) {
      const videos = get(id).execution.videos ?? []
      const chosen = videos.filter(({ index }) => indexes.includes(index))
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
        const after = lastNumber(parent.organizationId)
        if (found) {
          const made = remake(parent, found, at, { after, shop })
          files.set(id, made.parent)
          for (const remade of made.turns) keepWithParent(remade)
        } else {
          const result = parent.variants.findLast(({ position }) => position === index)
          happen(id, { do: 'retry', variantIds: result ? [result.id] : [] })
        }
      }
    },

    /** Stores everything and plans what comes next. */
    done() {
      for (const file of files.values()) {
        change.put('tickets', file, at)
        if (!asleep) schedule(change, file, pace)
      }
    },
  }
}
