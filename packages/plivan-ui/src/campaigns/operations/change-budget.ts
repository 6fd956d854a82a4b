import { type ActionNotDone, type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { usdShort } from '../../lib/figures.ts'
import { reloadTrees, treeOver } from '../entry/meta-tree.ts'
import { logActivity, unlog } from '../state/activity-log.ts'
import type { ActivityEntry } from '../state/campaigns-state.ts'
import { amountError, type BudgetStep, budgetSteps } from './budget-steps.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'
import { changeAtMeta, refusedAs } from './refusals.ts'

const COPY = OPERATIONS_COPY.budget

const changes = createOneAtATime()

/** Changes what a campaign may spend a day. What Meta changed only in part can be undone too. */
export const setBudget = (campaignId: string, amount: number) =>
  changes.run(campaignId, () => changeBudget(campaignId, amount))

async function changeBudget(
  campaignId: string,
  amount: number,
): Promise<ActionResult<{ partly?: boolean }>> {
  const { currency } = heldTree() ?? {}
  const error = amountError(amount, currency)
  if (error) return refusedAs('BUDGET', error)
  // Another member may have changed the budgets that this one is shared by.
  await treeOver().reload()
  const tree = heldTree()
  const campaign = tree?.campaigns.find(({ id }) => id === campaignId)
  if (!tree || !campaign) return refusedAs('BUDGET', COPY.gone)
  const steps = budgetSteps(campaign, tree.adsets, amount)

  const { made, refusal } = await runBudgets(steps)
  if (made.length === 0) return refusal ?? NOTHING
  const money = usdShort(amount, currency)
  const entry: ActivityEntry = {
    kind: 'budget',
    campaignId,
    at: new Date().toISOString(),
    note: COPY.logged(money),
  }
  await logActivity([entry])
  const undo = () => undoBudgets(made, entry)
  if (!refusal) return { ok: true, message: COPY.changed(campaign.name, money), undo }
  const reason = 'message' in refusal ? refusal.message : ''
  const message = COPY.partly(campaign.name, made.length, steps.length, reason)
  return { ok: true, partly: true, message, undo }
}

async function undoBudgets(
  made: readonly BudgetStep[],
  entry: ActivityEntry,
): Promise<ActionResult> {
  await treeOver().reload()
  if (!made.every(isMade)) return refusedAs('BUDGET', COPY.changedSince)
  const { refusal } = await runBudgets(
    made.map((step) => ({ ...step, from: step.to, to: step.from })),
  )
  if (refusal) return refusal
  await unlog(entry)
  return { ok: true, message: OPERATIONS_COPY.undone }
}

interface Run {
  made: readonly BudgetStep[]
  refusal?: ActionNotDone
}

/** Stops at the first refusal. Afterwards the pages show what the account has. */
async function runBudgets(steps: readonly BudgetStep[]): Promise<Run> {
  const made: BudgetStep[] = []
  for (const step of steps) {
    const change = api.meta.setBudget({ id: step.id, dailyBudget: step.to })
    // Meta takes the changes of an account one after another.
    // oxlint-disable-next-line no-await-in-loop
    const result = await changeAtMeta(change)
    if (result.ok) {
      made.push(step)
      continue
    }
    // oxlint-disable-next-line no-await-in-loop
    await reloadTrees()
    // Without an answer only the account tells whether the budget has changed.
    if (result.why === 'unknown' && isMade(step)) made.push(step)
    return made.length === steps.length ? { made } : { made, refusal: result }
  }
  await reloadTrees()
  return { made }
}

const heldTree = () => treeOver().useStore.getState().tree

function isMade({ id, to }: BudgetStep) {
  const tree = heldTree()
  const holders = [...(tree?.campaigns ?? []), ...(tree?.adsets ?? [])]
  return holders.some((holder) => holder.id === id && holder.dailyBudget === to)
}
