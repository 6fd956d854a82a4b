import type { AdChange } from '@plivan/contract/records/ad-change.ts'
import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import { planIsLive } from '../billing/live-plan.ts'
import { applyAdChange } from '../meta/changes/apply-ad-change.ts'
import type { Service } from '../module.ts'
import { mayQuote } from '../orders/quotes.ts'
import { ordersNothing } from '../orders/why-impossible.ts'
import { addProductFromPhoto } from '../products/add-product-from-photo.ts'
import { productId } from '../products/stored-product.ts'
import { asksBeforeSpending } from '../settings/spend-approval.ts'
import type { Change } from '../store/store.ts'
import { intentOf, wantsOtherIdea } from '../words/intent.ts'
import { textBegins } from '../words/sayings.ts'
import { mayStartAlone } from './autopilot.ts'
import { unusedCreditsOf } from './held-credits.ts'
import { type ChangeDelivered, type Input, applyInput } from './life/apply-input.ts'
import { failRun } from './life/failing.ts'
import { finishWith } from './life/finishing.ts'
import { remake, splitIntoJobs } from './life/jobs.ts'
import { type SavedAs, withKeptResults, withSavedAs } from './life/kept-results.ts'
import { asksQuestion } from './life/message-intent.ts'
import { openingIn } from './life/own-idea.ts'
import { NO_NAME, photographedProduct } from './life/photographed-product.ts'
import { approve, planWithChanges } from './life/planning.ts'
import { missingBesideRemakes, placeInRound, stoppedJobs } from './life/round.ts'
import { withTally } from './life/tally.ts'
import { notNow, turn } from './life/turn.ts'
import { filmWithMusic, musicAt } from './music.ts'
import { openFiles } from './open-files.ts'
import { priceOfPlan } from './price.ts'
import { openPurse } from './purse.ts'
import { timeToNextStep, schedule, startsByItself } from './schedule.ts'
import type { Shop } from './shop.ts'
import {
  freshPlan,
  isInFlight,
  isPlanning,
  isStoppedHalfway,
  latestRequest,
  openRequests,
  roundOf,
  type TicketFile,
  withRun,
} from './ticket-file.ts'
import { workOfPlan } from './work.ts'

export type Desk = ReturnType<typeof openDesk>

export interface DeskOptions {
  /** The speed of all work: 2 is twice as fast. */
  pace: number
  /**
   * The time at which a story in the past begins, such as that of a first record. Its runs cost no
   * credits.
   */
  at?: string
  /** Whether the tickets schedule no work until the board is opened. */
  asleep?: boolean
}

/**
 * Changes tickets within one commit of the store: starts and stops runs, charges credits for them,
 * and schedules the work that follows.
 */
export function openDesk(
  service: Service,
  shopOf: (organizationId: string) => Shop,
  change: Change,
  { pace, at: earlier, asleep = false }: DeskOptions,
) {
  const { store, files: publicFiles } = service
  const files = openFiles(store, change, shopOf, earlier ?? change.at)
  const { get, jobsOf } = files
  const purse = openPurse(store, change, files, earlier !== undefined)

  function happen(id: string, input: Input) {
    files.happen(id, input)
    if (input.do === 'fail') purse.takeBack(get(id), input.failure.creditsReturned ?? 0)
    const { execution, jobs } = get(id)
    // No films are made from key frames that were left out, so their credits are returned.
    if (execution.status === 'done' && jobs.length === 0) purse.refund(id)
    if (input.do === 'review' || input.do === 'retry') restInArchive(get(id))
  }

  /** A verdict may arrive just after its chat was archived. The work that follows is paused. */
  function restInArchive(file: TicketFile) {
    const chat = files.parentOf(file) ?? file
    if (chat.archivedAt && timeToNextStep(file) !== undefined) happen(file.id, { do: 'pause' })
  }

  function switchMusic(id: string, variantId: string, on: boolean, film: string) {
    const url = filmWithMusic(publicFiles, film, on)
    if (!url) return notNow(NO_FILM)
    return happen(id, { do: 'switch music', variantId, on, film, url })
  }

  /**
   * Every new version is made with music, even if the operator has removed it from the previous
   * one.
   */
  function keepMusicOff(id: string) {
    for (const { id: variantId, music, url } of get(id).variants) {
      const isBack = music === 'removed' && url && musicAt(url, music) === 'on'
      if (isBack) switchMusic(id, variantId, false, url)
    }
  }

  /** Charges for a new plan and starts its run. */
  function startNew(id: string) {
    const file = get(id)
    const plan = freshPlan(file)
    if (!plan) return notNow('There is no plan to run yet.')
    const shop = shopOf(file.organizationId)
    purse.refund(id)
    // Without enough credits the new run fails, but still replaces the earlier one, whose results
    // are kept here.
    const kept = withKeptResults(file, jobsOf(file), shop)
    const fresh = newRun(file.planApprovedAt ? kept : approve(kept, files.at(), null))
    const creditsNeeded = priceOfPlan(plan)
    const creditsLeft = purse.balanceFor(file)
    if (creditsLeft < creditsNeeded) {
      const failure = { failureCode: 'not_enough_credits' as const, creditsNeeded, creditsLeft }
      files.keep({ file: fresh, news: [] })
      return happen(id, { do: 'fail', failure, why: NO_CREDITS })
    }
    purse.spend(file, creditsNeeded)
    const after = files.lastNumber(file.organizationId)
    const split = splitIntoJobs(fresh, files.at(), { after, shop })
    if (split) return files.keepWithJobs(split)
    const paid = earlier ? 0 : creditsNeeded
    files.keep(applyInput({ ...fresh, paid }, { do: 'run' }, files.at(), shop))
  }

  /** Whether a new plan may start without approval, because the member allows that and can pay. */
  function startsUnasked(file: TicketFile, plan: Plan) {
    const { organizationId, archivedAt, askedBy = file.createdByUserId } = file
    if (earlier || archivedAt || asksBeforeSpending(store, askedBy) || !file.isWhole) return false
    // Autopilot has ordered only the first plan. Later requests are the member's own orders.
    if (roundOf(file) === 0 && !mayStartAlone(store, file)) return false
    const shop = shopOf(organizationId)
    if (isTalk(file, shop)) return false
    // In "a video of this and one of the lamp", "this" may be misread as long as it has no name.
    const work = workOfPlan(plan)
    if (work.length > 1 && work.some(({ shown }) => shown?.name === NO_NAME)) return false
    // The run would replace a change to ads that has not been made yet, or work that was paid for.
    if ((file.adChange && file.execution.status === 'idle') || isStoppedHalfway(file)) return false
    // Words without quotation marks are only guessed, and would appear on a film that is paid for.
    if (plan.change && openRequests(file).some(({ text }) => mayQuote(text))) return false
    // "Add confetti" would be the first words of the film.
    if (textBegins('mayTellHow', openingIn(file, shop) ?? '')) return false
    const organization = store.get('organizations', organizationId)
    return (
      organization !== undefined &&
      planIsLive(organization, Date.parse(files.at())) &&
      purse.balanceFor(file) >= priceOfPlan(plan)
    )
  }

  /** A chat may have been archived while a request for it was being sent. */
  function expectInSight(file: TicketFile) {
    if ((files.parentOf(file) ?? file).archivedAt) notNow(IN_ARCHIVE)
  }

  /** Runs the approved plan, or continues a stopped run, which is already paid for. */
  function run(id: string) {
    const file = get(id)
    const { startedAt, status, queueReason, failureCode } = file.execution
    const plan = freshPlan(file)
    // Once the change to the ads is made or refused, the chat can be asked for other things.
    if (file.adChange && !(plan && status !== 'idle')) return changeAds(file, file.adChange)
    expectInSight(file)
    if (isInFlight(file)) {
      if (queueReason !== 'meta_limit') notNow('This is at work already.')
      return happen(id, { do: 'run' })
    }
    // The plan was approved and only lacked credits. A question asked since then has made it wait
    // for approval again.
    const isAgreed = plan?.approvedAt && failureCode === 'not_enough_credits'
    // Approving an earlier plan, or continuing an earlier run, does not approve this plan's price.
    if (plan?.status === 'proposed' && !isAgreed) return notNow(ASK_ANEW)
    if (plan || isPlanning(file)) return startNew(id)
    const stopped = stoppedJobs(file, jobsOf(file))
    const missing = status === 'done' ? missingBesideRemakes(file, jobsOf(file)) : []
    for (const job of stopped) runAgain(job)
    if (missing.length > 0) {
      makeAgain(
        id,
        missing.map(({ index }) => index),
      )
    }
    if (stopped.length + missing.length > 0) return undefined
    // A job was paid for with its chat, even if it was stopped before it started.
    const isPaid = startedAt !== null || file.parentRemoteId !== null
    return isPaid && status !== 'done' ? runAgain(file) : startNew(id)
  }

  /** Makes a change to running ads. The run is the change, and carries out no plan. */
  function changeAds(file: TicketFile, asked: AdChange) {
    if (file.execution.status === 'done') return notNow('This change is made already.')
    const outcome = applyAdChange(service, change, file.organizationId, asked)
    const attempts = file.execution.attempts + 1
    const begun = withRun(file, { attempts, startedAt: files.at() })
    if (!('done' in outcome)) {
      const failure = { failureCode: 'not_finished' } as const
      return files.keep(failRun(begun, files.at(), failure, outcome.refusal))
    }
    // New ads may have been ordered in the same chat. A plan that is older than the last run counts
    // as carried out.
    const waiting = freshPlan(file)
    const createdAt = new Date(Date.parse(files.at()) + 1).toISOString()
    const plans = file.plans.map((plan) => (plan === waiting ? { ...plan, createdAt } : plan))
    files.keep(finishWith({ ...begun, plans }, files.at(), outcome.done))
  }

  /** A stopped run is already paid for, unless its credits went back. */
  function runAgain({ id, execution }: TicketFile) {
    purse.expectCredits(id, execution.creditsReturned ?? 0)
    happen(id, { do: 'run' })
  }

  /** Makes a finished result again, for credits that were just paid. */
  function startOver(id: string, variantId: string, credits: number, input: Input) {
    happen(id, input)
    const file = get(id)
    const version = file.variants.find((variant) => variant.id === variantId)?.version ?? 1
    const others = (file.startedOver ?? []).filter((each) => each.variantId !== variantId)
    const startedOver = [...others, { variantId, version, credits }]
    files.keep({ file: { ...file, startedOver }, news: [] })
  }

  /** Retries failed videos, given by their numbers in the round. */
  function makeAgain(id: string, indexes: number[]) {
    const file = get(id)
    expectInSight(file)
    const { jobs, execution } = file
    if (freshPlan(file) || isPlanning(file)) return notNow(ASK_ANEW)
    if (jobs.length === 0 && execution.status !== 'done') {
      return notNow('Run this again instead: it goes on where it stopped.')
    }
    const chosen = (execution.videos ?? []).filter(({ index }) => indexes.includes(index))
    if (chosen.length === 0 || chosen.some(({ state }) => state !== 'not_made')) {
      return notNow('This video is made or being made.')
    }
    purse.expectCredits(
      id,
      chosen.reduce((sum, { creditsAgain }) => sum + (creditsAgain ?? 0), 0),
    )
    for (const { index, creditsAgain } of chosen) {
      const parent = get(id)
      const jobs = jobsOf(parent)
      const found = placeInRound(parent, jobs, index)
      const after = files.lastNumber(parent.organizationId)
      const credits = creditsAgain ?? 0
      if (found) {
        const shop = shopOf(parent.organizationId)
        const more = { after, shop, credits, beside: jobs }
        files.keepWithJobs(remake(parent, found, files.at(), more))
      } else {
        const result = parent.variants.findLast(({ position }) => position === index)
        if (!result) return notNow('There is nothing of this video to make again.')
        // The credits for this result were returned, and have just been charged again.
        const passedOn = parent.passedOn?.filter((place) => place !== index) ?? []
        files.keep({ file: { ...parent, passedOn }, news: [] })
        startOver(id, result.id, credits, { do: 'retry', variantIds: [result.id] })
      }
    }
  }

  /** Sends the input to all working jobs, or to the chat itself when it has none. */
  function toWorking(id: string, input: { do: 'pause' } | { do: 'close round' }) {
    const working = jobsOf(get(id)).filter(isInFlight)
    for (const job of working) happen(job.id, input)
    if (working.length === 0) happen(id, input)
  }

  /** Stops a chat's run, its jobs and its planning. */
  function stop(id: string) {
    if (waitsToStart(get(id))) leaveQueue(id)
    else if (isInFlight(get(id))) toWorking(id, { do: 'pause' })
    if (isPlanning(get(id))) happen(id, { do: 'stop planning' })
  }

  function leaveQueue(id: string) {
    purse.refund(id)
    const file = get(id)
    const idle = { ...file, execution: { ...IDLE_EXECUTION, attempts: file.execution.attempts } }
    files.keep(turn(idle, { type: 'execution.cancelled', message: 'Out of the queue' }))
  }

  /** Adds a product to the shop if a request came with a photo of it. */
  function keepShown(file: TicketFile, plan: Plan) {
    // It may be another photo of a product that the shop lists.
    if (workOfPlan(plan).every(({ product }) => product !== null)) return
    const shown = photographedProduct(file)
    const upload = shown?.key ? store.get('uploads', shown.key) : undefined
    if (!shown?.isNamed || !upload || earlier) return
    const { organizationId, createdByUserId: userId } = file
    const { name, kind } = shown.product
    addProductFromPhoto(store, change, { organizationId, userId: userId ?? '', upload, name, kind })
  }

  return {
    ...files,
    happen,
    run,
    makeAgain,

    /**
     * Plans again if a product in the waiting plan has changed. Returns whether there is a new
     * plan.
     */
    planWithChanges(id: string) {
      const file = get(id)
      const { organizationId } = file
      const plan = freshPlan(file)
      if (!plan || plan.change) return false
      const isChanged = workOfPlan(plan).some(({ product }) => {
        const now = store.get('products', productId(organizationId, product ?? ''))
        return now && now.updatedAt > now.createdAt && now.updatedAt > plan.createdAt
      })
      if (!isChanged) return false
      const next = planWithChanges(file, plan, files.at(), shopOf(organizationId))
      if (next) files.keep(next)
      return next !== undefined
    },

    /** Makes the paid change to a finished video that the operator has asked for. */
    changeDelivered(id: string, credits: number, asked: ChangeDelivered) {
      expectInSight(get(id))
      purse.expectCredits(id, credits)
      startOver(id, asked.variantId, credits, { do: 'change delivered', ...asked })
    },

    /** Runs the next scheduled step of a ticket. */
    goOn(id: string) {
      const file = get(id)
      if (startsByItself(file)) {
        // Only the first plan was ordered. The operator has not seen the price of later requests.
        const isOrdered = roundOf(file) === 0 && mayStartAlone(store, file)
        if (isOrdered && file.isWhole) return startNew(id)
        // From now on the plan waits like any other.
        const waiting = { ...file, autoExecute: false }
        return files.keep(turn(waiting, { type: 'ticket.reordered', message: file.title }))
      }
      happen(id, { do: 'go on' })
      keepMusicOff(id)
      const plan = freshPlan(get(id))
      if (!plan) return
      if (!plan.change) keepShown(get(id), plan)
      // The earlier run cannot continue, so the credits that it holds pay for the new plan.
      purse.refund(id)
      // A plan that existed before still waits for approval, even after a question about it.
      const isKnown = file.plans.some(({ id: known }) => known === plan.id)
      if (!isKnown && startsUnasked(get(id), plan)) startNew(id)
    },

    stop,

    /**
     * Stops the work in progress of a chat that is archived. A chat or job that waits for an answer
     * or a verdict is restored as it was.
     */
    stopWorkInProgress(id: string) {
      for (const run of [get(id), ...jobsOf(get(id))].filter(isAtWork)) stop(run.id)
    },

    /** Returns unused credits when a chat is deleted or archived, or its failure is dismissed. */
    giveBack: purse.refund,

    /** Takes a waiting run out of the queue. */
    dequeue(id: string) {
      const { status } = get(id).execution
      if (status !== 'queued' && status !== 'pending_capacity') {
        return notNow('This does not wait for its start any more.')
      }
      // A run that was stopped before may have made something, so its credits are not returned.
      return waitsToStart(get(id)) ? leaveQueue(id) : toWorking(id, { do: 'pause' })
    },

    /** Ends a round that waits for a review, because the operator has asked for something else. */
    closeRound(id: string) {
      // A round that is still running stays open, because it may have pictures that the operator
      // has not seen yet.
      if (get(id).execution.status === 'waiting_review') toWorking(id, { do: 'close round' })
    },

    /**
     * Updates a result after it was renamed in the Library, or another version was chosen there.
     */
    changeSaved(id: string, variantId: string, change: SavedAs) {
      const file = withTally(withSavedAs(get(id), variantId, change))
      files.keep({ file, news: [{ type: 'variants.reviewed', message: file.title }] })
    },

    /** Turns the music of a result on or off. If no film is given, the newest version's is used. */
    switchMusic(id: string, variantId: string, on: boolean, given?: string) {
      const film = given ?? get(id).variants.find((variant) => variant.id === variantId)?.url
      return film ? switchMusic(id, variantId, on, film) : notNow(NO_FILM)
    },

    /** Stores all changes and schedules the work that follows. */
    done() {
      purse.close()
      for (const file of files.store()) if (!asleep) schedule(change, file, pace)
    },
  }
}

const NO_FILM = 'There is no film to change yet.'
const ASK_ANEW = 'This chat has a new plan. Look at it first, or order this in a new chat.'
const IN_ARCHIVE = 'This chat is in the archive. Restore it first.'
export const NO_CREDITS = 'There are not enough credits for this run.'

/** A chat that lists jobs does not run itself, so the jobs of the earlier round must go. */
const newRun = (file: TicketFile): TicketFile => ({
  ...file,
  jobs: [],
  variants: [],
  adChange: null,
  execution: { ...IDLE_EXECUTION, attempts: file.execution.attempts },
  paid: 0,
  passedOn: [],
  startedOver: [],
})

/**
 * Whether the newest words order nothing, so that the plan must not start by itself: an answer such
 * as "Thank you" or "Which one is best?", or a later message such as "Looks good". "I don't like
 * it" does not order another idea either.
 */
function isTalk(file: TicketFile, { products }: Shop) {
  const { answer } = file.messages.findLast(({ role }) => role === 'user') ?? {}
  if (!answer) {
    const { text, attachmentIds } = latestRequest(file)
    const isOrder = !ordersNothing(text, products) && !wantsOtherIdea(text)
    return roundOf(file) > 0 && attachmentIds.length === 0 && !isOrder
  }
  const given = [answer, ...(answer.answers ?? [])]
  return given.some(({ text }) => text && (asksQuestion(text) || intentOf(text) === 'thanks'))
}

/** Whether a run has scheduled work, or holds credits for work that it has not begun. */
const isAtWork = (run: TicketFile) =>
  timeToNextStep(run) !== undefined || (isInFlight(run) && unusedCreditsOf(run) > 0)

/** Whether a chat's new run waits to start. Jobs do not count, because their round has started. */
const waitsToStart = (file: TicketFile) =>
  file.execution.startedAt === null && isInFlight(file) && file.parentRemoteId === null
