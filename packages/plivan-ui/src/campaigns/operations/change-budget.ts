import type { MetaCampaign } from '@plivan/contract/records/meta-tree.ts'
import { type ActionNotDone, type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { usdShort } from '../../lib/figures.ts'
import { logActivity, unlog } from '../entry/activity-log.ts'
import { changeAtMeta } from '../entry/change-at-meta.ts'
import { heldTree, reloadTrees } from '../entry/meta-tree.ts'
import type { ActivityEntry } from '../state/campaigns-state.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { amountError, type BudgetStep, budgetSteps } from './budget-steps.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

const COPY = OPERATIONS_COPY.budget

/** A change that stopped between the ad sets which share a budget. */
interface BudgetRun {
  amount: number
  steps: readonly BudgetStep[]
  made: readonly BudgetStep[]
  entry: ActivityEntry
}

/** By the campaign. The same amount goes on where it stopped, and is not shared anew. */
const unfinished = new Map<string, BudgetRun>()
onSignOut(() => unfinished.clear())

const changes = createOneAtATime()

/**
 * Changes what a campaign may spend a day. What Meta changed only in part can be undone too. With
 * `from`, the amount was reckoned from this budget and says nothing about any other.
 */
export const setBudget = (campaignId: string, amount: number, from?: number) =>
  changes.run(campaignId, () => changeBudget(campaignId, amount, from))

async function changeBudget(
  campaignId: string,
  amount: number,
  from?: number,
): Promise<ActionResult<{ partly?: boolean }>> {
  const { currency } = heldTree() ?? {}
  const error = amountError(amount, currency)
  if (error) return refuseWithCode('BUDGET', error)
  // Another member may have changed the budgets that this one is shared by.
  await reloadTrees()
  const campaign = heldTree()?.campaigns.find(({ id }) => id === campaignId)
  if (!campaign) return refuseWithCode('BUDGET', COPY.gone)

  const money = usdShort(amount, currency)
  const stopped = stoppedRun(campaignId, amount)
  const run = stopped ?? newRun(campaign, amount, COPY.logged(money))
  const now = inCents(run.steps.reduce((sum, step) => sum + step.from, 0))
  // An earlier try may have made the change without an answer.
  if (!stopped && from !== undefined && ![inCents(from), inCents(amount)].includes(now)) {
    return refuseWithCode('BUDGET', COPY.otherByNow(campaign.name, usdShort(now / 100, currency)))
  }
  const { steps, entry } = run
  const { made: more, refusal } = await runBudgets(steps.slice(run.made.length))
  const made = [...run.made, ...more]
  if (made.length === 0) return refusal ?? NOTHING
  if (made.length < steps.length) unfinished.set(campaignId, { ...run, made })
  else unfinished.delete(campaignId)
  await logActivity([entry])

  const undo = () => undoBudgets(campaignId, { ...run, made })
  if (!refusal) return { ok: true, message: COPY.changed(campaign.name, money), undo }
  // After the approval, the same amount changes what is left.
  if (refusal.why === 'held') return refusal
  const reason = 'message' in refusal ? refusal.message : ''
  const message = COPY.partly(campaign.name, made.length, steps.length, reason)
  return { ok: true, partly: true, message, undo }
}

const inCents = (amount: number) => Math.round(amount * 100)

function stoppedRun(campaignId: string, amount: number) {
  const run = unfinished.get(campaignId)
  return run?.amount === amount && run.made.every(isMade) ? run : undefined
}

const newRun = (campaign: MetaCampaign, amount: number, note: string): BudgetRun => ({
  amount,
  steps: budgetSteps(campaign, heldTree()?.adsets ?? [], amount),
  made: [],
  entry: { kind: 'budget', campaignId: campaign.id, at: timeStamp(), note },
})

async function undoBudgets(campaignId: string, { made, entry }: BudgetRun): Promise<ActionResult> {
  await reloadTrees()
  if (!made.every(isMade)) return refuseWithCode('BUDGET', COPY.changedSince)
  const { refusal } = await runBudgets(
    made.map((step) => ({ ...step, from: step.to, to: step.from })),
  )
  if (refusal) return refusal
  unfinished.delete(campaignId)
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

function isMade({ id, to }: BudgetStep) {
  const tree = heldTree()
  const holders = [...(tree?.campaigns ?? []), ...(tree?.adsets ?? [])]
  return holders.some((holder) => holder.id === id && holder.dailyBudget === to)
}
