import { create } from 'zustand'

export type MissionId = 'creative' | 'ads' | 'numbers' | 'own' | 'post' | 'email'

/** What a page already knows when it opens a mission. */
export interface MissionPreset {
  from: string
  date?: string
  purpose?: string
  tentpole?: string
}

interface Missions {
  mission: MissionId | null
  preset: MissionPreset | null
  open: (mission: MissionId, preset: MissionPreset) => void
}

/** The mission that is open over the pages. */
export const useMissions = create<Missions>()((set) => ({
  mission: null,
  preset: null,
  open: (mission, preset) => set({ mission, preset }),
}))
