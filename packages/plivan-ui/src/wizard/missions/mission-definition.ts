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

/** The texts and the icon that the frame shows for a mission. */
export const missionDefinition = (kind: MissionId) => ({
  kind,
  icon: ICONS[kind],
  ...missionsCopy.missions[kind],
})

export const presetStep = ({ step }: MissionPreset) => step
