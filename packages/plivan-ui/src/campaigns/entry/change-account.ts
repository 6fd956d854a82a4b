import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { type ActionNotDone, type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { readAnew } from '../../core/reads/query-client.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { OPERATIONS_COPY } from '../operations/operations-copy.ts'
import type { ActivityEntry } from '../state/campaigns-state.ts'
import { refuseWithCode, writeErrorCode } from '../state/refusals.ts'
import { type AccountStep, placeOf, standingOf } from './account-steps.ts'
import { changeAtMeta } from './change-at-meta.ts'
import { heldTree, LONG_RANGE, readAccount, reloadTrees, treeFor } from './meta-tree.ts'
import { noteSteps } from './note-steps.ts'
import { keepOwnSteps } from './own-steps.ts'

const COPY = OPERATIONS_COPY.account

/** What is to be changed, worked out from the account as it is now, or why nothing is. */
type Plan<Step extends AccountStep> = (tree: MetaTree) => readonly Step[] | ActionNotDone

interface Options {
  by?: ActivityEntry['by']
  /** Takes the place of the usual request, such as the run of a ticket. */
  send?: ((step: AccountStep) => Promise<ActionResult>) | undefined
  /** Notes a step that is about to be sent. When that fails, it is not. */
  onSend?: ((step: AccountStep) => Promise<ActionResult>) | undefined
  /** Tells Campaigns what was made. Never fails. */
  note?: (made: readonly AccountStep[]) => Promise<unknown>
}

export interface Changed<Step extends AccountStep = AccountStep> {
  steps: readonly Step[]
  /** What this change has made, which can be taken back. Others may have done the rest before. */
  made: readonly Step[]
  refusal?: ActionNotDone
  /** The step that was refused and those after it. None when nothing was sent. */
  left: readonly Step[]
}

/**
 * The only way to change budgets and to do what was decided earlier. The account is read first, and
 * nothing is sent when one of the steps no longer fits it. Stops at the first refusal.
 */
export async function changeAccount<Step extends AccountStep>(
  plan: Plan<Step>,
  { by, send = sendStep, onSend, note = (made) => noteSteps(made, { by }) }: Options = {},
): Promise<Changed<Step>> {
  const read = await readAccount()
  const steps = read.ok ? plan(read.tree) : read
  if ('ok' in steps) return { steps: [], made: [], left: [], refusal: steps }
  await readPlaces(steps)
  if (steps.some((step) => standingOf(step) === 'outdated')) {
    // What pages offer may come from older figures over other days.
    await reloadTrees()
    return { steps, made: [], left: [], refusal: refuseWithCode(OUTDATED, COPY.changedSince) }
  }

  const made: Step[] = []
  let stop: Pick<Changed<Step>, 'refusal' | 'left'> = { left: [] }
  const asked = life
  for (const [at, step] of steps.entries()) {
    const isDone = standingOf(step) === 'done'
    if (isDone && !unanswered.has(keyOf(step))) continue
    /* oxlint-disable no-await-in-loop -- Meta takes an account's changes in their order */
    const noted = await onSend?.(step)
    if (noted && !noted.ok) {
      stop = { refusal: noted, left: [] }
      break
    }
    const result = isDone ? DONE : await settled(step, await send(step))
    if (!result.ok) {
      stop = { refusal: result, left: steps.slice(at) }
      break
    }
    unanswered.delete(keyOf(step))
    made.push(step)
    // What is left belongs to whoever has signed out.
    if (asked !== life) return { steps, made, left: [], refusal: NOTHING }
    /* oxlint-enable no-await-in-loop */
  }
  keepOwnSteps(made)
  await Promise.all([made.length > 0 && note(made), reloadTrees()])
  return { steps, made, ...stop }
}

const DONE: ActionResult = { ok: true }

/** What has not run for a month may be missing in the account that all pages show. */
async function readPlaces(steps: readonly AccountStep[]) {
  const tree = heldTree()
  if (steps.some(({ id }) => !placeOf(id, tree))) await readAnew(treeFor(LONG_RANGE))
}

/** By what they change, the steps of which no answer has told what became of them. */
const unanswered = new Set<string>()
/** Each signed-in user has their own. */
let life = {}
onSignOut(() => {
  life = {}
  unanswered.clear()
})
const keyOf = (step: AccountStep) => `${step.id} ${step.kind === 'copy' ? step.copyName : step.to}`

/** Without an answer only the account tells whether the change was made. */
async function settled(step: AccountStep, result: ActionResult): Promise<ActionResult> {
  if (result.ok || result.why !== 'unknown') return result
  const read = await readAccount()
  await readPlaces([step])
  if (read.ok && standingOf(step) === 'done') return DONE
  unanswered.add(keyOf(step))
  return result
}

async function sendStep(step: AccountStep): Promise<ActionResult> {
  const { id } = step
  switch (step.kind) {
    case 'status':
      return changeAtMeta(api.meta.setStatus({ id, status: step.to }))
    case 'budget':
      return changeAtMeta(api.meta.setBudget({ id, dailyBudget: step.to }))
    case 'copy':
      return refuseWithCode('COPY', COPY.copyNeedsTickets)
  }
}

const OUTDATED = 'OUTDATED'

/** Whether nothing was changed because the account is no longer as it was. */
export const isOutdated = (refusal: ActionNotDone | undefined) =>
  refusal !== undefined && writeErrorCode(refusal) === OUTDATED
