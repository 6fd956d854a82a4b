import { Badge } from '../kit/look/badge.tsx'
import type { Tone } from '../kit/look/tones.ts'
import { CAMPAIGNS_COPY as COPY } from './campaigns-copy.ts'
import type { CampaignView } from './state/campaigns-data.ts'

const TONES: Record<CampaignView['status'], Tone> = {
  active: 'green',
  learning: 'blue',
  paused: 'neutral',
}

type CampaignStatusProps = Pick<CampaignView, 'status'> & {
  /** The number of campaigns with this status. */
  count?: number
}

export const CampaignStatus = ({ status, count }: CampaignStatusProps) => (
  <Badge tone={TONES[status]}>
    {COPY.status[status]} {count}
  </Badge>
)

export const OnOff = ({ on }: { on: boolean }) => (
  <Badge tone={on ? 'green' : 'neutral'}>{on ? COPY.on : COPY.off}</Badge>
)
