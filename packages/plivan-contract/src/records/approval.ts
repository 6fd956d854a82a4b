import { z } from 'zod'

/** The kinds of change at Meta that may need an approval. */
export const APPROVAL_RULES = ['publish', 'campaign', 'flow', 'budget'] as const

const heldChange = { rule: z.enum(APPROVAL_RULES), changeHash: z.string().min(1) }

/** The details of a refusal when the change needs an approval first. */
export const ApprovalHoldSchema = z.object({
  ...heldChange,
  approverRole: z.string().min(1).optional(),
})

/** Approves a held change. The original request then succeeds when it is sent again. */
export const ApproveChangeSchema = z.object({ ...heldChange, summary: z.string().optional() })

/** The roles that can be set as the approver, highest first. Higher roles may approve as well. */
export const TEAM_ROLES = ['owner', 'admin', 'member'] as const

/** The highest `budgetThreshold` in dollars. Other currencies have an equivalent limit. */
export const APPROVAL_BUDGET_THRESHOLD_MAX = 10_000

/** Which changes at Meta need an approval, and who may give it. */
export const ApprovalPolicySchema = z.looseObject({
  publishNeedsApproval: z.boolean(),
  campaignNeedsApproval: z.boolean(),
  flowNeedsApproval: z.boolean().optional(),
  budgetNeedsApproval: z.boolean().optional(),
  /**
   * Daily budget increases up to this amount need no approval. Null if every budget change needs
   * one.
   */
  budgetThreshold: z.number().nullish(),
  approverRole: z.string(),
})

export type ApprovalHold = z.infer<typeof ApprovalHoldSchema>
export type ApproveChange = z.input<typeof ApproveChangeSchema>
export type ApprovalPolicy = z.infer<typeof ApprovalPolicySchema>
