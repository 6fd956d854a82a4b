import type { TeamMember } from '@plivan/contract/records/account.ts'
import { Avatar } from '../../kit/look/avatar.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { ListRow } from '../../kit/tables/row.tsx'
import { cn } from '../../lib/cn.ts'
import { memberSub, roleName } from './members.ts'

export function MemberRow({ member }: { member: TeamMember }) {
  const { id, name, initials, avatarUrl, role, isOwner, status } = member
  const suspended = status === 'suspended'
  return (
    <ListRow
      data-testid="team-member"
      data-member={id}
      data-status={suspended ? 'suspended' : 'active'}
      className={cn('min-h-14', suspended && 'opacity-60')}
      leading={
        <Avatar
          name={name}
          {...(initials && { initials })}
          {...(avatarUrl && { src: avatarUrl })}
        />
      }
      title={name}
      sub={memberSub(member)}
      right={
        <Badge
          tone={isOwner ? 'blue' : 'neutral'}
          title={role ?? undefined}
          data-testid={isOwner ? 'team-owner' : 'team-role'}
        >
          {roleName(member)}
        </Badge>
      }
    />
  )
}
