import { useEffect } from 'react'
import { MemoryRouter } from 'react-router'
import { registerRealAdapters } from '../src/core/adapters/registry.ts'
import { api } from '../src/core/api/api.ts'
import { FEATURE_LATER } from '../src/core/feature-later.ts'
import { Button } from '../src/kit/buttons/button.tsx'
import { type MissionId, useMissions } from '../src/wizard/entry/missions.ts'
import { MissionHost } from '../src/wizard/missions/mission-host.tsx'
import { missionsCopy } from '../src/wizard/missions/missions-copy.ts'
import { installMissionShop } from './mission-shop.ts'
import { Row } from './specimen.tsx'

const MISSIONS: readonly MissionId[] = ['ads', 'post', 'email', 'numbers', 'own']

// Some missions need features that operators do not have yet.
Object.assign(FEATURE_LATER, { scheduleSend: true, postToSocial: true })
registerRealAdapters(api)
installMissionShop()

/** All missions, with a small mock shop that answers immediately */
export function Missions({ defaultOpen }: { defaultOpen?: true }) {
  const { open } = useMissions()
  useEffect(() => {
    if (defaultOpen) open('ads', { step: 2 })
  }, [defaultOpen, open])
  return (
    <MemoryRouter>
      <Row>
        {MISSIONS.map((kind) => (
          <Button key={kind} onClick={() => open(kind, { from: 'home' })}>
            {missionsCopy.missions[kind].name}
          </Button>
        ))}
      </Row>
      <MissionHost />
    </MemoryRouter>
  )
}
