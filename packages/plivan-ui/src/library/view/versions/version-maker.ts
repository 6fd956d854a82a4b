import type { TeamMember } from '@plivan/contract/records/account.ts'
import { LIBRARY_CREATOR_ME } from '@plivan/contract/records/library-query.ts'
import { VIEW_COPY } from '../view-copy.ts'

/** Matches ids of accounts and members, which mean nothing to the operator. */
const MEMBER_ID = /^(user|member|acct|account)[-_]|[-_](MUSER|MMEMBER)$|^[0-9a-f-]{20,}$/i

/** The name of a creator to display; null if it is unknown. */
export function libraryVersionMaker(
  createdBy: string | null | undefined,
  members: readonly Pick<TeamMember, 'id' | 'name'>[],
  myId: string | null,
) {
  const maker = createdBy?.trim()
  if (!maker) return null
  if (maker === LIBRARY_CREATOR_ME || maker === myId) return VIEW_COPY.you
  const member = members.find(({ id }) => id === maker)
  if (member) return member.name.trim() || null
  return MEMBER_ID.test(maker) ? null : maker
}
