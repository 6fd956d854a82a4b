import type { ApprovalHold } from '@plivan/contract/records/approval.ts'

export type ApprovalRule = ApprovalHold['rule']

/** Which changes an organisation holds back until an approver agrees. */
export interface StoredPolicy {
  /** The organisation's id. */
  id: string
  publishNeedsApproval: boolean
  campaignNeedsApproval: boolean
  flowNeedsApproval: boolean
  budgetNeedsApproval: boolean
  approverRole: string
}

/** A change that was held back. Once approved, the same request passes one time. */
export interface HeldChange {
  /** Names the change by its content. */
  id: string
  organizationId: string
  rule: ApprovalRule
  /** What it would change. The ads of one list are held one by one, and approved together. */
  subjectId: string
  /** Who asked for it last. */
  accountId: string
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

export const needsApproval = (policy: StoredPolicy, rule: ApprovalRule) =>
  policy[`${rule}NeedsApproval`]
