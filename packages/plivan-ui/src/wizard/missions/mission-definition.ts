import type { IconName } from '../../kit/look/icon.tsx'
import type { MissionId, MissionPreset } from '../entry/missions.ts'
import { missionsCopy } from './missions-copy.ts'

const ICONS: Record<MissionId, IconName> = {
  ads: 'megaphone',
  post: 'send',
  email: 'mail',
  numbers: 'chart',
  own: 'tasks',
}

/** What the frame says of a mission, whatever it is about. */
export const missionDefinition = (kind: MissionId) => ({
  kind,
  icon: ICONS[kind],
  ...missionsCopy.missions[kind],
})

export const presetStep = ({ step }: MissionPreset) => step
