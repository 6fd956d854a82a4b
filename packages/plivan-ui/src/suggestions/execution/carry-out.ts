import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { type ActionNotDone, type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import {
  changeOfSteps,
  objectsOf,
  sameObjects,
  type SuggestionChange,
  stepsOf,
} from '../engine/change.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import type { DoneBy, DoneLogEntry } from '../marks/done-log.ts'
import { logEntryFor } from '../marks/entries.ts'
import { receiptFor } from '../marks/receipts.ts'
import type { SuggestionMark, SuggestionMarks } from '../marks/suggestion-marks.ts'
import { markFor } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { isOutdated, noteChange, runStep } from './change-ads.ts'
import { receiptContext, reloadProposals } from './proposals.ts'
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

/** What was made. Without a refusal it is the whole change. */
interface Outcome {
  ran?: SuggestionChange | undefined
  refusal?: ActionNotDone
}

/**
 * Makes the change of a proposal, one step after another. The mark says at any time how far it has
 * come, so that another press, window or day can go on from there.
 */
export async function carryOut(run: Run): Promise<Outcome> {
  const { rule, waiting, taskIds } = run
  const before = waiting?.executed ?? []
  const executed = [...before]
  const number = () => run.number ?? waiting?.number ?? nextCardNumber()
  const markNow = (fields: Partial<SuggestionMark> = { pending: true }) =>
    markFor(rule, {
      st: 'accepted',
      movedAt: new Date().toISOString(),
      taskId: taskIds?.[0] ?? waiting?.taskId,
      taskIds: taskIds && [...taskIds],
      executed: executed.length > 0 ? [...executed] : undefined,
      ...fields,
    })

  const begun = await saveMark(rule.id, markNow(), run.isTaken)
  if (!begun.ok) return { refusal: withMessage(begun, COPY.notRecorded) }
  if (begun.taken) return { refusal: NOTHING }

  const asked = life
  const refusal = await runSteps(run, executed, () => saveMark(rule.id, markNow()))
  if (asked !== life) return { refusal: NOTHING }
  const ranOf = (units: readonly string[]) =>
    changeOfSteps(rule.change, ({ id }, at) => units.includes(taskIds?.[at] ?? id))
  const ran = ranOf(executed)
  const outcome = { ran, ...(refusal && { refusal }) }

  const isOver = refusal !== undefined && isOutdated(refusal)
  if (!ran && (isOver || (!waiting && !taskIds && run.by === 'you'))) {
    // Nothing has happened, so the proposal is as free as before.
    await saveMark(rule.id, undefined)
    await reloadProposals()
    return outcome
  }
  const fresh = ranOf(executed.filter((unit) => !before.includes(unit)))
  if (ran && fresh) await Promise.all([note(run, ran), noteChange(fresh, run.by)])
  await saveMark(
    rule.id,
    refusal
      ? markNow({ pending: true, number: number() })
      : markNow({ st: 'done', doneAt: new Date().toISOString(), number: number() }),
  )
  await reloadProposals()
  return outcome
}

/** Adds to `executed` what has run. Returns the refusal at which it stopped. */
async function runSteps(
  { rule, taskIds, runTicket }: Run,
  executed: string[],
  save: () => Promise<ActionResult>,
): Promise<ActionNotDone | undefined> {
  const asked = life
  for (const [at, step] of stepsOf(rule.change).entries()) {
    // What is left belongs to whoever has signed out.
    if (asked !== life) return NOTHING
    const ticketId = taskIds?.[at]
    const unit = ticketId ?? step.id
    if (executed.includes(unit)) continue
    /* oxlint-disable no-await-in-loop -- Meta takes an account's changes in their order */
    const result = await runStep(
      step,
      ticketId && runTicket ? () => runTicket(ticketId) : undefined,
    )
    if (!result.ok) return result
    executed.push(unit)
    await save()
    /* oxlint-enable no-await-in-loop */
  }
  return undefined
}

/** Writes down what was changed. The rest of a change takes the place of its first part. */
async function note({ rule, by, note: words }: Run, ran: SuggestionChange) {
  const receipt = receiptFor(rule, receiptContext())
  const entry = logEntryFor(rule, { by, note: words, receipt, now: new Date() }, ran)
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
