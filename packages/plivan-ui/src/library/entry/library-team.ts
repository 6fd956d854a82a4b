import type { TeamMember } from '@plivan/contract/records/account.ts'
import { useQuery } from '@tanstack/react-query'
import { queryClient } from '../../core/reads/query-client.ts'
import { team } from '../../core/reads/team.ts'

const NOBODY: readonly TeamMember[] = []

/** The members of the organisation, used to name the creator of an item. */
export const useLibraryTeam = () => useQuery(team, queryClient).data?.members ?? NOBODY
