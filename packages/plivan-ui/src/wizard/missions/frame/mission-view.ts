import type { MissionCard, MissionPreset } from '../../entry/missions.ts'

/** What the host hands to every mission. */
export interface MissionViewProps {
  preset: MissionPreset
  /** `via` names what closed it. */
  onClose: (via: string) => void
  /** `again` asks for one more of the same. */
  onFinish: (card: MissionCard | undefined, again: boolean) => void
}
