import type { TeamMember } from '@plivan/contract/records/account.ts'
import { isAdmin } from '../../work/answers/membership.ts'
import { TEAM_COPY as COPY } from './team-copy.ts'

export function roleName(member: Pick<TeamMember, 'isOwner' | 'role'>) {
  if (member.isOwner) return COPY.roles.owner
  return isAdmin(member) ? COPY.roles.admin : COPY.roles.member
}

/** The line below a member's name. Leaves out a title that only repeats the role. */
export function memberSub(member: TeamMember) {
  const title = member.title?.trim() ?? ''
  const repeats = [member.role?.trim(), roleName(member)].some(
    (role) => role?.toLowerCase() === title.toLowerCase(),
  )
  return [member.email, !repeats && title, member.status === 'suspended' && COPY.suspended]
    .filter(Boolean)
    .join(' · ')
}
