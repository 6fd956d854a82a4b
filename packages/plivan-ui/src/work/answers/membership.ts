import type { TeamMember } from '@plivan/contract/records/account.ts'
import { useQuery } from '@tanstack/react-query'
import { queryClient } from '../../core/reads/query-client.ts'
import { team } from '../../core/reads/team.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/** The website's roles that have the rights of an admin. */
const ADMIN_ROLES = ['admin', 'manager']

export const isAdmin = ({ role }: Pick<TeamMember, 'role'>) =>
  ADMIN_ROLES.includes(role?.trim().toLowerCase() ?? '')

/**
 * Whether a member may approve what needs the role. Owners may approve everything, and every member
 * has at least the role "member". If no role is named, admins may try, and the server decides.
 */
export function canApprove(member: Pick<TeamMember, 'isOwner' | 'role'> | null, role = 'admin') {
  if (member === null) return false
  const isNamed = member.role?.trim().toLowerCase() === role.toLowerCase()
  return member.isOwner || isNamed || role === 'member' || (role !== 'owner' && isAdmin(member))
}

/** Whether the signed-in member may approve what waits for the role; null until that is known. */
export function useCanApprove(role?: string) {
  const { data } = useQuery(team, queryClient)
  const user = usePlivan(({ session }) => session?.user)
  if (!data) return null
  const isUser = ({ id, email }: TeamMember) =>
    id === user?.id || email.toLowerCase() === user?.email.toLowerCase()
  return canApprove(data.members.find(isUser) ?? null, role)
}
