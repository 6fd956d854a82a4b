import type { TeamMember } from '@plivan/contract/records/account.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

interface TeamState extends ReadState {
  members: readonly TeamMember[]
}

/** The members of the organisation, for the names of those who made something. */
export const teamStore = create<TeamState>(() => ({ ...UNREAD, members: [] }))

export const useLibraryTeam = () => teamStore(({ members }) => members)

/** Never fails. After a failure makers have no names. */
export const { load: loadLibraryTeam } = createStoreRead(teamStore, async (signal) => {
  const { members } = await api.team(signal)
  return { members }
})
