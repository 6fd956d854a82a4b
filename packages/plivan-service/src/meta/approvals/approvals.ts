import {
  type ApprovalHold,
  ApproveChangeSchema,
  TEAM_ROLES,
} from '@plivan/contract/records/approval.ts'
import { z } from 'zod'
import { approvesAs } from '../../accounts/account.ts'
import { refuse } from '../../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../../module.ts'
import { type ApprovalRule, needsApproval, type StoredPolicy, usualPolicy } from './held-change.ts'

const PolicySchema = z.object({
  publishNeedsApproval: z.boolean(),
  campaignNeedsApproval: z.boolean(),
  flowNeedsApproval: z.boolean(),
  budgetNeedsApproval: z.boolean(),
  budgetThreshold: z.number().min(0).nullish(),
  approverRole: z.enum(TEAM_ROLES),
})

interface AskedChange {
  rule: ApprovalRule
  /** The content of the request, by which a repeated change is recognised. */
  request: object
  subjectId: string
  /** The increase of a daily budget, in the currency's main unit. */
  raise?: number
}

export type Approvals = ReturnType<typeof createApprovals>

/** Holds changes back until an approver agrees to them. */
export function createApprovals({ store, secrets }: Service) {
  const policyOf = (organizationId: string) =>
    store.get('approvalPolicies', organizationId) ?? usualPolicy(organizationId)

  function expectApprover({ account, organization }: Call) {
    const asked = TEAM_ROLES.indexOf(policyOf(organization.id).approverRole)
    // The roles are listed from highest to lowest.
    if (TEAM_ROLES.indexOf(approvesAs(account)) > asked) {
      refuse('FORBIDDEN', 'Only somebody who may approve changes can do this.')
    }
  }

  /**
   * Refuses a change that still needs approval. Otherwise returns the approval that the change uses
   * up, if it needed one.
   */
  function expectApproval(call: Call, { rule, request, subjectId, raise }: AskedChange) {
    const { organization } = call
    const policy = policyOf(organization.id)
    if (!needsApproval(policy, rule, raise)) return undefined

    const id = secrets.token(JSON.stringify([organization.id, rule, subjectId, request]))
    if (store.get('heldChanges', id)?.approved) return id
    const held = { id, organizationId: organization.id, rule, approved: false }
    store.commit((change) => change.put('heldChanges', held))
    const { approverRole } = policy
    const hold: ApprovalHold = { rule, changeHash: id, approverRole }
    const who = `one of the organisation's ${approverRole}s`
    return refuse('CONFLICT', `This needs an approval from ${who} before it goes to Meta.`, hold)
  }

  const routes: ServiceModule['routes'] = {
    'GET /api/approvals': ({ organization }) => answerOf(policyOf(organization.id)),
    'PATCH /api/approvals'(call) {
      expectApprover(call)
      const policy = { ...policyOf(call.organization.id), ...call.body(PolicySchema.partial()) }
      return answerOf(store.commit((change) => change.put('approvalPolicies', policy)))
    },
    'POST /api/approvals/approve'(call) {
      expectApprover(call)
      const { rule, changeHash } = call.body(ApproveChangeSchema)
      const held = store.get('heldChanges', changeHash)
      if (held?.organizationId !== call.organization.id || held.rule !== rule) {
        return refuse('CONFLICT', 'This change does not wait for an approval any more.')
      }
      store.commit((change) => {
        change.put('heldChanges', { ...held, approved: true })
      })
    },
  }
  return { expectApproval, routes }
}

const answerOf = (policy: StoredPolicy) => PolicySchema.parse(policy)
