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

const { load: loadMembership } = createStoreRead(useMembershipStore, async (signal) => {
  const { members } = await api.team(signal)
  const user = usePlivan.getState().session?.user
  const isUser = ({ id, email }: TeamMember) =>
    id === user?.id || email.toLowerCase() === user?.email.toLowerCase()
  return { member: members.find(isUser) ?? null }
})

/** How the website names those who do what an admin does. */
const ADMIN_ROLES = ['admin', 'manager']

export const isAdmin = ({ role }: Pick<TeamMember, 'role'>) =>
  ADMIN_ROLES.includes(role?.trim().toLowerCase() ?? '')

/** An owner may approve everything. Every member has at least the role "member". */
export function canApprove(member: Pick<TeamMember, 'isOwner' | 'role'> | null, role = 'owner') {
  if (member === null) return false
  return member.isOwner || role === 'member' || (role !== 'owner' && isAdmin(member))
}

/** Whether the signed-in member may approve what waits for the role; null until that is known. */
export function useApprover(role?: string) {
  const { status, member } = useMembershipStore()
  useEffect(() => {
    if (status === 'idle') void loadMembership()
  }, [status])
  return status === 'ready' ? canApprove(member, role) : null
}

export const useCanApprove = (role?: string) => useApprover(role) === true
