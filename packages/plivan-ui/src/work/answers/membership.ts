import type { TeamMember } from '@plivan/contract/records/account.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

interface MembershipState extends ReadState {
  /** The signed-in user as a member of the organisation; null when not among its members. */
  member: TeamMember | null
}

const useMembershipStore = create<MembershipState>(() => ({ ...UNREAD, member: null }))

const { load } = createStoreRead(useMembershipStore, async (signal) => {
  const { members } = await api.team(signal)
  const user = usePlivan.getState().session?.user
  const isUser = ({ id, email }: TeamMember) =>
    id === user?.id || email.toLowerCase() === user?.email.toLowerCase()
  return { member: members.find(isUser) ?? null }
})

/** An owner may approve everything. Every member has at least the role "member". */
export const canApprove = (member: Pick<TeamMember, 'isOwner' | 'role'> | null, role = 'owner') =>
  member !== null &&
  (member.isOwner || role === 'member' || member.role?.toLowerCase() === role.toLowerCase())

/** Whether the signed-in member may approve what waits for the role. False until that is known. */
export function useCanApprove(role?: string) {
  const { status, member } = useMembershipStore()
  useEffect(() => {
    if (status === 'idle') void load()
  }, [status])
  return status === 'ready' && canApprove(member, role)
}
