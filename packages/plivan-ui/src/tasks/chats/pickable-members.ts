import type { TeamMember } from '@plivan/contract/records/account.ts'

/** The operator's colleagues, each under the name that the picker shows. */
export const pickableMembers = (members: readonly TeamMember[], ownId: string | undefined) =>
  members
    .filter(({ id }) => id !== ownId)
    .map(({ id, name, email }) => ({ id, name: name.trim() || email }))
    .toSorted((a, b) => a.name.localeCompare(b.name))
