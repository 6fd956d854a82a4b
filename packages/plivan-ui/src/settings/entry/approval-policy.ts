import type { ApprovalPolicy } from '@plivan/contract/records/approval.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { APPROVALS_COPY } from '../../work/answers/approvals-copy.ts'

interface PolicyState extends ReadState {
  policy: ApprovalPolicy | null
}

const usePolicyStore = create<PolicyState>(() => ({ ...UNREAD, policy: null }))

const {
  load: loadApprovalPolicy,
  refresh,
  write,
} = createStoreRead(usePolicyStore, async () => {
  try {
    return { policy: await api.approvals.policy() }
  } catch (error) {
    // The server responded, but its response is incomplete.
    const isUnreadable = isPlivanApiError(error) && error.status === 200
    throw isUnreadable ? new Error(APPROVALS_COPY.policyUnread) : error
  }
})

/**
 * Applies the changes optimistically. If the server rejects them, restores the old policy and
 * throws.
 */
async function saveApprovalPolicy(changes: Partial<ApprovalPolicy>) {
  await write(
    ({ policy }) => ({ policy: policy && { ...policy, ...changes } }),
    async () => ({ policy: await api.approvals.setPolicy(changes) }),
  )
}

/** Which changes at Meta need an approval. */
export function useApprovalPolicy() {
  const state = usePolicyStore()
  // Another member may have changed the policy since it was loaded.
  useEffect(() => void refresh(), [])
  return { ...state, reload: () => loadApprovalPolicy({ force: true }), save: saveApprovalPolicy }
}
