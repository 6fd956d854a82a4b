import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountStep } from '../../campaigns/entry/account-steps.ts'
import { changeAccount, isOutdated } from '../../campaigns/entry/change-account.ts'
import { type ActionNotDone, type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import {
  changeOfSteps,
  objectsOf,
  sameObjects,
  type SuggestionChange,
  stepsOf,
} from '../engine/change.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import { type DoneBy, type DoneLogEntry, leftAlone } from '../marks/done-log.ts'
import { logEntryFor } from '../marks/entries.ts'
import { receiptFor } from '../marks/receipts.ts'
import type { SuggestionMark, SuggestionMarks } from '../marks/suggestion-marks.ts'
import { markFor } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { archiveTicket } from './archive-ticket.ts'
import { loadProposals, receiptContext } from './proposals.ts'
import { saveLog, saveMark } from './slots.ts'

const COPY = SUGGESTIONS_COPY.run

interface Run {
  /** With the change to make, which may be older than what the rule proposes now. */
  rule: SuggestionRule
  by: DoneBy
  /** Who or what decided. */
  note: string
  /** The change was begun, or put down for later. */
  waiting?: SuggestionMark | undefined
  /** One for each step: they make the change when they are run. */
  taskIds?: readonly string[] | undefined
  number?: number | undefined
  runTicket?: (ticketId: string) => Promise<ActionResult>
  /** Looks at the marks as they are at that very moment, so that of two windows only one goes on. */
  isTaken?: (marks: SuggestionMarks) => boolean
}

/** What was made, also before. */
interface Outcome {
  ran?: SuggestionChange | undefined
  refusal?: ActionNotDone | undefined
}

/**
 * Makes the change of a proposal, one step after another. The mark says at any time how far it has
 * come, so that another press, window or day can go on from there.
 */
export async function carryOut(run: Run): Promise<Outcome> {
  const { rule, by, waiting, taskIds, runTicket } = run
  const { executed, unitOf, markNow } = progressOf(run)
  const begun = await saveMark(rule.id, markNow(), run.isTaken)
  if (!begun.ok) return { refusal: withMessage(begun, COPY.notRecorded) }
  if (begun.taken) return { refusal: NOTHING }

  const asked = life
  const { made, left, refusal } = await changeAccount(
    () => stepsOf(rule.change).filter((step) => !executed.includes(unitOf(step))),
    {
      by: by === 'auto' ? by : undefined,
      send: taskIds && runTicket && ((step) => runTicket(unitOf(step))),
      async onMade(step) {
        executed.push(unitOf(step))
        await saveMark(rule.id, markNow())
      },
    },
  )
  if (asked !== life) return { refusal: NOTHING }
  const ran = changeOfSteps(rule.change, (step) => executed.includes(unitOf(step)))
  if (ran && (made.length > 0 || !refusal)) await note(run, ran, refusal !== undefined)

  const number = run.number ?? waiting?.number ?? nextCardNumber()
  const isRefused = by === 'auto' && refusal?.why === 'refused' && left.length > 0
  const marked = isRefused ? await leaveRefused(rule, left) : rule
  const ended = refusal
    ? markNow({ pending: true, number }, marked)
    : markNow({ st: 'done', doneAt: new Date().toISOString(), number })
  const isFree = isFreeAgain(run, { ran, refusal }, left.length > 0)
  await saveMark(rule.id, isFree ? undefined : ended)
  if (isFree || !refusal) {
    // Run later, these would change the account whatever it has become.
    const spare = taskIds?.filter((id) => !executed.includes(id)) ?? []
    await Promise.all(spare.map((id) => archiveTicket(id)))
  }
  await loadProposals()
  return { ran, refusal }
}

/** How far a change has come. `executed` names its steps by their tickets or else by their objects. */
function progressOf({ rule, by, waiting, taskIds }: Run) {
  const units = new Map(rule.change.steps.map(({ id }, at) => [id, taskIds?.[at] ?? id]))
  const executed = [...(waiting?.executed ?? [])]
  return {
    executed,
    unitOf: ({ id }: { id: string }) => units.get(id) ?? id,
    markNow: (fields: Partial<SuggestionMark> = { pending: true }, marked = rule) =>
      markFor(marked, {
        st: 'accepted',
        by: by === 'auto' ? by : undefined,
        movedAt: timeStamp(),
        taskId: taskIds?.[0] ?? waiting?.taskId,
        taskIds: taskIds && [...taskIds],
        executed: executed.length > 0 ? [...executed] : undefined,
        ...fields,
      }),
  }
}

/** Whether nothing was changed here, so that the proposal is offered as before. */
function isFreeAgain({ by, waiting, taskIds }: Run, { ran, refusal }: Outcome, wasSent: boolean) {
  // Others have done all of it before.
  if (!refusal) return !ran
  const hasBegun = ran || waiting || taskIds
  return isOutdated(refusal) || (!hasBegun && (by === 'you' || !wasSent))
}

/** What Meta refused to Autopilot is left to people. What was not tried has its turn without it. */
async function leaveRefused(
  rule: SuggestionRule,
  [refused, ...untried]: readonly AccountStep[],
): Promise<SuggestionRule> {
  if (refused) await saveLog((log) => leftAlone(log, [refused.id]))
  const tried = changeOfSteps(rule.change, ({ id }) => untried.every((step) => step.id !== id))
  return { ...rule, change: tried ?? rule.change }
}

/** Writes down what was changed. The rest of a change takes the place of its first part. */
export async function note(
  { rule, by, note: words }: Pick<Run, 'rule' | 'by' | 'note'>,
  ran: SuggestionChange,
  isPartial: boolean,
) {
  const receipt = receiptFor(rule, receiptContext())
  const done = { by, note: words, receipt, now: new Date() }
  const entry = { ...logEntryFor(rule, done, ran), ...(isPartial && { partial: true as const }) }
  const isPartOfIt = (other: DoneLogEntry) =>
    other.rule === rule.id &&
    other.partial === true &&
    !other.undone &&
    sameObjects(other.objects, entry.objects)
  const noted = await saveLog(({ done, log, ...rest }) => ({
    ...rest,
    log: [entry, ...log.filter((other) => !isPartOfIt(other))],
    done: entry.partial ? done : { ...done, [rule.id]: by === 'auto' ? 'auto' : true },
  }))
  if (noted.ok) unnoted.delete(rule.id)
  else unnoted.set(rule.id, objectsOf(rule.change))
}

/** Each signed-in user has their own. */
let life = {}
onSignOut(() => {
  life = {}
  unnoted.clear()
})

/** By the rule, what was changed here though the log could not say so. It is not changed again. */
const unnoted = new Map<string, readonly string[]>()

/** Whether a change was made here already, which only this window knows. */
export const isUnnoted = ({ id, change }: SuggestionRule) =>
  sameObjects(unnoted.get(id), objectsOf(change))

export const withMessage = (
  refusal: ActionNotDone,
  say: (reason: string) => string,
): ActionNotDone => ('message' in refusal ? { ...refusal, message: say(refusal.message) } : refusal)

/** Cards without a ticket are numbered after the last one. */
export const nextCardNumber = () =>
  Math.max(
    0,
    ...Object.values(usePlivan.getState().tickets).map(({ number }: TicketSummary) => number),
  ) + 1

/** The message of a change that needs nothing more. */
export const doneWords = ({ ran }: Outcome, { view }: Pick<SuggestionRule, 'view'>) =>
  ran ? (view.toast ?? '') : COPY.doneBefore

/** The message of a change that stopped: what was done before, and why it went no further. */
export function partlyDone(
  { ran, refusal }: Outcome,
  { change }: Pick<SuggestionRule, 'change'>,
): ActionNotDone {
  if (!refusal) return NOTHING
  if (!ran) return refusal
  const names = ran.steps.map(({ name }) => name)
  return withMessage(refusal, (reason) => COPY.partly(names, change.steps.length, reason))
}
