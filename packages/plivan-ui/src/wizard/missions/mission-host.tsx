import { type ComponentType, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import {
  type MissionCard,
  type MissionId,
  type MissionPreset,
  useMissions,
} from '../entry/missions.ts'
import { AdsMission } from './ads/ads-mission.tsx'
import { EmailMission } from './email/email-mission.tsx'
import { MissionTrailContext, openingTrail } from './frame/mission-trail.ts'
import type { MissionViewProps } from './frame/mission-view.ts'
import { NumbersMission } from './numbers/numbers-mission.tsx'
import { OwnMission } from './own/own-mission.tsx'
import { PostMission } from './post/post-mission.tsx'
import { saveMissionCard } from './save-mission-card.ts'

const MISSION_OF: Record<MissionId, ComponentType<MissionViewProps>> = {
  ads: AdsMission,
  post: PostMission,
  email: EmailMission,
  numbers: NumbersMission,
  own: OwnMission,
}

/** The open mission, shown over the page. Each opening starts with fresh state. */
export function MissionHost() {
  const { mission, seq } = useMissions()
  return mission && <OpenMission key={seq} {...mission} />
}

interface OpenMissionProps {
  kind: MissionId
  preset: MissionPreset
}

function OpenMission({ kind, preset }: OpenMissionProps) {
  const [trail] = useState(openingTrail)
  const [heldPreset] = useState(() => ({ ...preset, onDone: once(preset.onDone) }))
  const { open, close } = useMissions()

  function leave(via: string) {
    const { step, phase, taskCreated } = trail.getState()
    track('mission_closed', { mission: kind, step, phase, task_created: taskCreated, via })
    close()
  }

  function finish(card: MissionCard | undefined, again: boolean) {
    const next = card?.next
    track('mission_completed', {
      mission: kind,
      again,
      next_kind: next?.kind,
      has_task: trail.getState().taskCreated || (card !== undefined && 'taskId' in card),
    })
    close()
    if (card) {
      void saveMissionCard(card)
      heldPreset.onDone(card)
    }
    if (next) {
      const { kind: nextKind, ...about } = next
      open(nextKind, { ...(preset.from && { from: preset.from }), ...about })
    } else if (again) open(kind, presetForAnother(preset))
  }

  const View = MISSION_OF[kind]
  return (
    <MissionTrailContext value={trail}>
      <View preset={heldPreset} onClose={leave} onFinish={finish} />
    </MissionTrailContext>
  )
}

/** Missions report when their work succeeds and again when they are left. Only the first counts. */
function once(onDone: MissionPreset['onDone']) {
  let isTold = false
  return (card: MissionCard) => {
    if (!isTold) onDone?.(card)
    isTold = true
  }
}

/** Drops everything that belongs to the finished task. */
const presetForAnother = (preset: MissionPreset): MissionPreset => ({
  ...preset,
  title: undefined,
  onDone: undefined,
  step: undefined,
})
