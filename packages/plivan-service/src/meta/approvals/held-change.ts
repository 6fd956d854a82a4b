import type { ApprovalHold, TEAM_ROLES } from '@plivan/contract/records/approval.ts'

export type ApprovalRule = ApprovalHold['rule']

/** The kinds of changes that an organisation holds back until an approver agrees to them. */
export interface StoredPolicy {
  /** The organisation's id. */
  id: string
  publishNeedsApproval: boolean
  campaignNeedsApproval: boolean
  flowNeedsApproval: boolean
  budgetNeedsApproval: boolean
  /**
   * The highest increase of a daily budget that needs no approval. If there is no threshold, every
   * budget change needs approval.
   */
  budgetThreshold?: number | null
  approverRole: (typeof TEAM_ROLES)[number]
}

/** A change that was held back. Once approved, the same request is allowed one time. */
export interface HeldChange {
  /** Derived from the content of the change. */
  id: string
  organizationId: string
  rule: ApprovalRule
  approved: boolean
}

export const usualPolicy = (id: string): StoredPolicy => ({
  id,
  publishNeedsApproval: false,
  campaignNeedsApproval: false,
  flowNeedsApproval: false,
  budgetNeedsApproval: false,
  approverRole: 'owner',
})

export function needsApproval(policy: StoredPolicy, rule: ApprovalRule, raise = Infinity) {
  const passes = rule === 'budget' && raise <= (policy.budgetThreshold ?? -Infinity)
  return policy[`${rule}NeedsApproval`] && !passes
}
