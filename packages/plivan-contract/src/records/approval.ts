import { z } from 'zod'

/** The kinds of change at Meta that may wait for an approver. */
export const APPROVAL_RULES = ['publish', 'campaign', 'flow', 'budget'] as const

const heldChange = { rule: z.enum(APPROVAL_RULES), changeHash: z.string().min(1) }

/** In the details of a refusal: the change waits until an approver lets it through. */
export const ApprovalHoldSchema = z.object({
  ...heldChange,
  approverRole: z.string().min(1).optional(),
})

/** Approves a held change. The same request, sent once more, then passes. */
export const ApproveChangeSchema = z.object({ ...heldChange, summary: z.string().optional() })

/** Who may be named as the approver. An owner may approve everything. */
export const TEAM_ROLES = ['owner', 'admin', 'member'] as const

/** The highest `budgetThreshold` in dollars. Other currencies allow what is worth as much. */
export const APPROVAL_BUDGET_THRESHOLD_MAX = 10_000

/** Which changes at Meta wait for an approver, and for whom. */
export const ApprovalPolicySchema = z.looseObject({
  publishNeedsApproval: z.boolean(),
  campaignNeedsApproval: z.boolean(),
  flowNeedsApproval: z.boolean().optional(),
  budgetNeedsApproval: z.boolean().optional(),
  /** Raises of a daily budget up to this amount pass. Null when every change of a budget waits. */
  budgetThreshold: z.number().nullish(),
  approverRole: z.string(),
})

export type ApprovalHold = z.infer<typeof ApprovalHoldSchema>
export type ApproveChange = z.input<typeof ApproveChangeSchema>
export type ApprovalPolicy = z.infer<typeof ApprovalPolicySchema>
