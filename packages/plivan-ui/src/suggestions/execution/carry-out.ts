import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountStep } from '../../campaigns/entry/account-steps.ts'
import { changeAccount, isOutdated } from '../../campaigns/entry/change-account.ts'
import { type ActionNotDone, type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { changeOfSteps, sameObjects, type SuggestionChange, stepsOf } from '../engine/change.ts'
import { autonomyModeFor } from '../engine/levels.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import { sharedNow } from '../marks/days.ts'
import { type DoneBy, type DoneLogEntry, withSkipped } from '../marks/done-log.ts'
import { logEntryFor } from '../marks/entries.ts'
import { receiptOfChange } from '../marks/receipts.ts'
import type { SuggestionMark, SuggestionMarks } from '../marks/suggestion-marks.ts'
import { markFor } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { archiveTicket } from './archive-ticket.ts'
import { loadProposals, receiptContext } from './proposals.ts'
import { levelsNow, saveLog, saveMark } from './slots.ts'

const COPY = SUGGESTIONS_COPY.run

interface Run {
  /** The proposal to carry out. It may be older than what the rule proposes now. */
  rule: SuggestionRule
  by: DoneBy
  /** Says who or what decided on the change. */
  note: string
  /** Set if the change was begun earlier or saved for later. */
  waiting?: SuggestionMark | undefined
  /** One ticket for each step. Running a ticket makes its step. */
  taskIds?: readonly string[] | undefined
  number?: number | undefined
  runTicket?: (ticketId: string) => Promise<ActionResult>
  /**
   * Whether the proposal is already taken. Checked at the moment of writing, so that only one of
   * two windows continues.
   */
  isTaken?: (marks: SuggestionMarks) => boolean
}

/** What has been changed so far, earlier attempts included, and why the rest was not. */
interface Outcome {
  ran?: SuggestionChange | undefined
  refusal?: ActionNotDone | undefined
}

/**
 * Makes the change of a proposal step by step. The mark always records the progress, so that
 * another press or window can continue from there.
 */
export async function carryOut(run: Run): Promise<Outcome> {
  const { rule, by, waiting, taskIds, runTicket } = run
  const { unitOf, markOf } = marksOf(run)
  const before = waiting?.executed ?? []
  const begun = await saveMark(rule.id, markOf(before), run.isTaken)
  if (!begun.ok) return { refusal: withMessage(begun, COPY.notRecorded) }
  if (begun.taken) return { refusal: NOTHING }

  const asked = life
  const sent = [...before]
  const rest = stepsOf(rule.change).filter((step) => !before.includes(unitOf(step)))
  const { made, left, refusal } = await changeAccount(() => inSafeOrder(rest), {
    by,
    send: taskIds && runTicket && ((step) => runTicket(unitOf(step))),
    async onSend(step) {
      // The operator may have lowered the level since the change began.
      if (by === 'auto' && autonomyModeFor(levelsNow(), rule.subject) !== 'auto') return NOTHING
      sent.push(unitOf(step))
      return saveMark(rule.id, markOf(sent))
    },
  })
  if (asked !== life) return { refusal: NOTHING }
  const executed = [...before, ...made.map(unitOf)]
  const ran = changeOfSteps(rule.change, (step) => executed.includes(unitOf(step)))
  const isNoted =
    !ran || (made.length === 0 && refusal) || (await logChange(run, ran, refusal !== undefined)).ok
  // Leaves the mark as if the window had closed here, so that the next window to check it records
  // the change.
  if (!isNoted || (by === 'auto' && refusal?.why === 'unknown')) return { ran, refusal }

  const number = run.number ?? waiting?.number ?? nextCardNumber()
  // Without the permission to change ads, Meta refuses every change. This says nothing about the ad.
  const isForbidden = refusal?.why === 'refused' && errorCodeOf(refusal.error) === 'FORBIDDEN'
  const isAboutAd = left.length > 0 && !isForbidden
  const isRefused = by === 'auto' && refusal?.why === 'refused' && isAboutAd
  const marked = isRefused ? await leaveRefused(rule, left) : rule
  const ended = refusal
    ? markOf(executed, { number }, marked)
    : markOf(executed, { st: 'done', pending: undefined, doneAt: timeStamp(), number })
  const isFree = isFreeAgain(run, { ran, refusal }, isAboutAd)
  await saveMark(rule.id, isFree ? undefined : ended)
  if (isFree || !refusal) {
    // Unused tickets could be run later and would change the account regardless of its state by
    // then.
    const spare = taskIds?.filter((id) => !executed.includes(id)) ?? []
    await Promise.all(spare.map((id) => archiveTicket(id)))
  }
  await loadProposals()
  return { ran, refusal }
}

/**
 * Rotates the steps so that one that turns an ad on comes first: the rest of a change must not
 * pause an ad before its replacement runs.
 */
function inSafeOrder(steps: readonly AccountStep[]) {
  const first = Math.max(
    0,
    steps.findIndex((step) => step.kind === 'status' && step.to === 'active'),
  )
  return [...steps.slice(first), ...steps.slice(0, first)]
}

/** Creates the marks of a change. Each step is identified by its ticket or else by its object. */
function marksOf({ rule, by, waiting, taskIds }: Run) {
  const units = new Map(rule.change.steps.map(({ id }, at) => [id, taskIds?.[at] ?? id]))
  return {
    unitOf: ({ id }: { id: string }) => units.get(id) ?? id,
    markOf: (
      executed: readonly string[],
      fields: Partial<SuggestionMark> = {},
      marked = rule,
    ): SuggestionMark =>
      markFor(marked, {
        st: 'accepted',
        pending: true,
        by: by === 'auto' ? by : undefined,
        movedAt: timeStamp(),
        taskId: taskIds?.[0] ?? waiting?.taskId,
        taskIds: taskIds && [...taskIds],
        executed: executed.length > 0 ? [...executed] : undefined,
        told: waiting?.executed,
        ...fields,
      }),
  }
}

/** Whether nothing was changed here, so that the proposal is offered as before. */
function isFreeAgain({ by, waiting, taskIds }: Run, { ran, refusal }: Outcome, isAboutAd: boolean) {
  // Without a refusal, `ran` is missing only if others had already made the whole change.
  if (!refusal) return !ran
  const hasBegun = ran || waiting || taskIds
  return isOutdated(refusal) || (!hasBegun && (by === 'you' || !isAboutAd))
}

/**
 * Leaves to people what Meta refused to Autopilot. Steps that were not tried are dropped from the
 * mark, so that they can be proposed again.
 */
async function leaveRefused(
  rule: SuggestionRule,
  [refused, ...untried]: readonly AccountStep[],
): Promise<SuggestionRule> {
  if (refused) await saveLog((log) => withSkipped(log, [refused.id]))
  const tried = changeOfSteps(rule.change, ({ id }) => untried.every((step) => step.id !== id))
  return { ...rule, change: tried ?? rule.change }
}

/** Records in the log what was changed. Replaces the entries of earlier parts of the same change. */
export async function logChange(
  { rule, by, note: words }: Pick<Run, 'rule' | 'by' | 'note'>,
  ran: SuggestionChange,
  isPartial: boolean,
) {
  const made = receiptOfChange(rule, ran, receiptContext())
  // The warning explains why approval is needed, which does not apply to what Autopilot does.
  const receipt = by === 'auto' ? { ...made, flagged: null } : made
  const done = { by, note: words, receipt, now: sharedNow() }
  const entry = { ...logEntryFor(rule, done, ran), ...(isPartial && { partial: true as const }) }
  const isPartOfIt = ({ rule: id, partial, undone, objects, change }: DoneLogEntry) =>
    id === rule.id &&
    partial === true &&
    !undone &&
    sameObjects(objects, entry.objects) &&
    (change?.steps.length ?? 0) < ran.steps.length
  return saveLog(({ done, log, ...rest }) => ({
    ...rest,
    log: [entry, ...log.filter((other) => !isPartOfIt(other))],
    done: entry.partial ? done : { ...done, [rule.id]: by === 'auto' ? 'auto' : true },
  }))
}

/** Replaced at sign-out, so that a running change can tell that its user has left. */
let life = {}
onSignOut(() => {
  life = {}
})

export const withMessage = (
  refusal: ActionNotDone,
  say: (reason: string) => string,
): ActionNotDone => ('message' in refusal ? { ...refusal, message: say(refusal.message) } : refusal)

/** The number for a card without a ticket: one more than that of the newest ticket. */
export const nextCardNumber = () =>
  Math.max(
    0,
    ...Object.values(usePlivan.getState().tickets).map(({ number }: TicketSummary) => number),
  ) + 1

/** The message of a finished change. */
export const doneWords = ({ ran }: Outcome, { view }: Pick<SuggestionRule, 'view'>) =>
  ran ? (view.toast ?? '') : COPY.doneBefore

/** The message for a change that stopped: what was done, and why the rest was not. */
export function partlyDone(
  { ran, refusal }: Outcome,
  { change }: Pick<SuggestionRule, 'change'>,
): ActionNotDone {
  if (!refusal) return NOTHING
  if (!ran) return refusal
  const names = ran.steps.map(({ name }) => name)
  return withMessage(refusal, (reason) => COPY.partly(names, change.steps.length, reason))
}
