import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { type ActionNotDone, type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { refetchQuery } from '../../core/reads/query-client.ts'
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

/** Calculates the steps from the current account, or returns why there is nothing to change. */
type Plan<Step extends AccountStep> = (tree: MetaTree) => readonly Step[] | ActionNotDone

interface Options {
  by?: ActivityEntry['by']
  /** Makes a step in another way than with a direct request, for example by running a ticket. */
  send?: ((step: AccountStep) => Promise<ActionResult>) | undefined
  /** Called before each step is sent. If it fails, the step is not sent. */
  onSend?: ((step: AccountStep) => Promise<ActionResult>) | undefined
  /** Updates the activity log for the completed steps. Never rejects. */
  note?: (made: readonly AccountStep[]) => Promise<unknown>
}

export interface Changed<Step extends AccountStep = AccountStep> {
  steps: readonly Step[]
  /**
   * The steps that this call completed, which can be undone. Steps that were already done are left
   * out.
   */
  made: readonly Step[]
  refusal?: ActionNotDone
  /** The refused step and those after it. Empty if `onSend` has refused the step. */
  left: readonly Step[]
}

/**
 * Budget changes and changes that were decided earlier must go through this function. Reads the
 * account first, and sends nothing if one of the steps no longer fits it. Stops at the first
 * refusal.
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
    // The page that offered these steps may still show outdated figures.
    await reloadTrees()
    return { steps, made: [], left: [], refusal: refuseWithCode(OUTDATED, COPY.changedSince) }
  }

  const made: Step[] = []
  let stop: Pick<Changed<Step>, 'refusal' | 'left'> = { left: [] }
  const asked = life
  for (const [at, step] of steps.entries()) {
    const isDone = standingOf(step) === 'done'
    if (isDone && !unanswered.has(keyOf(step))) continue
    /* oxlint-disable no-await-in-loop -- an account's changes must reach Meta in order */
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
    // The operator has signed out, so the remaining steps are dropped.
    if (asked !== life) return { steps, made, left: [], refusal: NOTHING }
    /* oxlint-enable no-await-in-loop */
  }
  keepOwnSteps(made)
  await Promise.all([made.length > 0 && note(made), reloadTrees()])
  return { steps, made, ...stop }
}

const DONE: ActionResult = { ok: true }

/** The account that all pages share may lack campaigns and ads that have not run for a month. */
async function readPlaces(steps: readonly AccountStep[]) {
  const tree = heldTree()
  if (steps.some(({ id }) => !placeOf(id, tree))) await refetchQuery(treeFor(LONG_RANGE))
}

/** The keys of steps whose requests were never answered. Their outcome is unknown. */
const unanswered = new Set<string>()
/** Replaced at sign-out, so that a running change can detect that its user has left. */
let life = {}
onSignOut(() => {
  life = {}
  unanswered.clear()
})
const keyOf = (step: AccountStep) => `${step.id} ${step.kind === 'copy' ? step.copyName : step.to}`

/** If the answer was lost, only the account shows whether the change was made. */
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

/** Whether a change was refused because the account had changed since it was planned. */
export const isOutdated = (refusal: ActionNotDone | undefined) =>
  refusal !== undefined && writeErrorCode(refusal) === OUTDATED
