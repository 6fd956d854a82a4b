import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { payable } from '../../lib/figures.ts'
import { dollarWorth } from './dollar-worth.ts'
import { heldTree } from './meta-tree.ts'

/** More than this a day is a slip of the finger rather than a shop's budget. */
const MAX_DOLLARS = 10_000
const DEFAULT_DOLLARS = 10

/** The highest daily budget in the account's money. There is none while nothing tells its worth. */
export const dailyBudgetMax = (tree: MetaTree | undefined = heldTree()) =>
  tree ? MAX_DOLLARS * (dollarWorth(tree) ?? Infinity) : MAX_DOLLARS

/** What something new may spend a day unless the operator says otherwise, if anything tells it. */
export function defaultBudget(tree: MetaTree | undefined = heldTree()) {
  const dollar = tree ? dollarWorth(tree) : 1
  return dollar && payable(DEFAULT_DOLLARS * dollar, tree?.currency)
}
