import type { ApprovalPolicy } from '@plivan/contract/records/approval.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { orMade } from '../../core/actions/or-made.ts'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { APPROVALS_COPY } from '../../work/answers/approvals-copy.ts'

interface PolicyState extends ReadState {
  policy: ApprovalPolicy | null
  saving: boolean
}

const usePolicyStore = create<PolicyState>(() => ({ ...UNREAD, policy: null, saving: false }))

const {
  load: loadApprovalPolicy,
  refresh,
  change,
} = createStoreRead(usePolicyStore, async () => {
  try {
    return { policy: await api.approvals.policy() }
  } catch (error) {
    // The answer came, but says too little.
    const isUnreadable = isPlivanApiError(error) && error.status === 200
    throw isUnreadable ? new Error(APPROVALS_COPY.policyUnread) : error
  }
})

/** Fails when the server refuses; the old policy then stays. */
async function saveApprovalPolicy(changes: Partial<ApprovalPolicy>) {
  usePolicyStore.setState({ saving: true })
  try {
    const policy = await orMade(api.approvals.setPolicy(changes), async () => {
      const now = await api.approvals.policy()
      return Object.entries(changes).every(([rule, value]) => now[rule] === value) ? now : undefined
    })
    change(() => ({ policy }))
    return policy
  } finally {
    usePolicyStore.setState({ saving: false })
  }
}

/** Which changes at Meta wait for an approver. */
export function useApprovalPolicy() {
  const state = usePolicyStore()
  // Another member may have changed it since.
  useEffect(() => void refresh(), [])
  return { ...state, reload: () => loadApprovalPolicy({ force: true }), save: saveApprovalPolicy }
}
