import type { MissionCard, MissionPreset } from '../../entry/missions.ts'

/** The props that the host passes to every mission. */
export interface MissionViewProps {
  preset: MissionPreset
  /** `via` says how the mission was closed. */
  onClose: (via: string) => void
  /** `again` starts another mission of the same kind. */
  onFinish: (card: MissionCard | undefined, again: boolean) => void
}
