import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { usdShort } from '../../lib/figures.ts'
import { type BudgetStep, inverted, standingOf } from '../entry/account-steps.ts'
import { unlog } from '../entry/activity-log.ts'
import { changeAccount } from '../entry/change-account.ts'
import { heldTree } from '../entry/meta-tree.ts'
import { noteSteps } from '../entry/note-steps.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { amountError, budgetSteps } from './budget-steps.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

const COPY = OPERATIONS_COPY.budget

/** A budget change that stopped before all ad sets sharing the budget were changed. */
interface BudgetRun {
  amount: number
  steps: readonly BudgetStep[]
  made: readonly BudgetStep[]
  at: string
}

/**
 * By campaign id. Asking for the same amount again continues the unfinished change instead of
 * splitting the amount again.
 */
const unfinished = new Map<string, BudgetRun>()
onSignOut(() => unfinished.clear())

const changes = createOneAtATime()

/**
 * Changes a campaign's daily budget. A change that Meta made only partly can be undone too. `from`
 * is the budget from which the amount was calculated: if the campaign's budget has changed since,
 * the change is refused.
 */
export const setBudget = (campaignId: string, amount: number, from?: number) =>
  changes.run(campaignId, () => changeBudget(campaignId, amount, from))

async function changeBudget(
  campaignId: string,
  amount: number,
  from?: number,
): Promise<ActionResult<{ partly?: boolean }>> {
  const error = amountError(amount, heldTree()?.currency)
  if (error) return refuseWithCode('BUDGET', error)

  let run: BudgetRun = { amount, steps: [], made: [], at: timeStamp() }
  function plan(tree: MetaTree) {
    const campaign = tree.campaigns.find(({ id }) => id === campaignId)
    if (!campaign) return refuseWithCode('BUDGET', COPY.gone)
    const stopped = stoppedRun(campaignId, amount, tree)
    run = stopped ?? { ...run, steps: budgetSteps(campaign, tree.adsets, amount, tree.currency) }
    const now = inCents(run.steps.reduce((sum, step) => sum + step.from, 0))
    // An earlier attempt whose answer was lost may already have set the new amount.
    if (!stopped && from !== undefined && ![inCents(from), inCents(amount)].includes(now)) {
      const money = usdShort(now / 100, tree.currency)
      return refuseWithCode('BUDGET', COPY.otherByNow(campaign.name, money))
    }
    return run.steps
  }
  const { made: more, refusal } = await changeAccount(plan, {
    note: (steps) => noteSteps(steps, { at: run.at }),
  })

  const { steps, at } = run
  const made = [...run.made, ...more]
  if (refusal && made.length === 0) return refusal
  if (steps.length === 0) return NOTHING
  if (refusal) unfinished.set(campaignId, { ...run, made })
  else unfinished.delete(campaignId)

  const undo = () => undoBudgets(campaignId, made, at)
  const name = heldTree()?.campaigns.find(({ id }) => id === campaignId)?.name ?? ''
  if (!refusal) {
    const message = COPY.changed(name, usdShort(amount, heldTree()?.currency))
    return { ok: true, message, ...(made.length > 0 && { undo }) }
  }
  // After the approval, asking for the same amount again changes the remaining ad sets.
  if (refusal.why === 'held') return { ...refusal, partly: true }
  const reason = 'message' in refusal ? refusal.message : ''
  const message = COPY.partly(name, made.length, steps.length, reason)
  return { ok: true, partly: true, message, undo }
}

const inCents = (amount: number) => Math.round(amount * 100)

function stoppedRun(campaignId: string, amount: number, tree: MetaTree) {
  const run = unfinished.get(campaignId)
  const fits = run?.steps.every((step) => standingOf(step, tree) !== 'outdated')
  return fits && run?.amount === amount ? run : undefined
}

async function undoBudgets(
  campaignId: string,
  made: readonly BudgetStep[],
  at: string,
): Promise<ActionResult> {
  const { refusal } = await changeAccount(() => made.map(inverted), {
    note: () => unlog({ kind: 'budget', campaignId, at }),
  })
  if (refusal) return refusal
  unfinished.delete(campaignId)
  return { ok: true, message: OPERATIONS_COPY.undone }
}
