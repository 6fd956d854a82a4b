import { useNavigate } from 'react-router'
import { useCampaigns } from '../../../campaigns/entry/campaigns.ts'
import { whereOf } from '../../../campaigns/entry/where.ts'
import { ROUTES } from '../../../core/routes.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { usdShort } from '../../../lib/figures.ts'
import type { MissionCreative } from '../frame/mission-creatives.ts'
import { RenderTile } from '../frame/render-tile.tsx'
import { DoneView, MissionListRow } from '../frame/result.tsx'
import { missionsCopy } from '../missions-copy.ts'
import type { MadeCampaign } from './use-make-campaign.ts'

const COPY = missionsCopy.ads

interface NewCampaignViewProps {
  made: MadeCampaign
  creative: MissionCreative
  /** The daily budget, shown until the account lists the campaign. */
  budget: number
  /** Closes the finished mission. */
  onLeave: () => void
}

/** The new campaign, with a link to it or to the list where the creative waits to be published. */
export function NewCampaignView({ made, creative, budget, onLeave }: NewCampaignViewProps) {
  const { campaignId, adsetId, route = ROUTES.campaigns } = made
  const { data, pending } = useCampaigns()
  const navigate = useNavigate()
  const campaign = data?.campaigns.find(({ id }) => id === campaignId)
  const isListed = pending.some((row) => row.adsetId === adsetId && row.creativeId === creative.id)
  const list = isListed && data && adsetId ? whereOf(data, { campaignId, adsetId }).route : null
  const money = usdShort(campaign?.budget || budget, data?.currency)

  function open(page: string) {
    onLeave()
    void navigate(page)
  }

  return (
    <DoneView title={COPY.made} sub={COPY.madeSub(campaign?.name ?? creative.title, money)}>
      <div>
        <MissionListRow
          leading={<RenderTile creative={creative} />}
          title={creative.title}
          sub={list ? COPY.waits : COPY.inCampaigns}
          right={
            <Button size="sm" onClick={() => open(list ?? route)}>
              {list ? COPY.openList : COPY.openCampaign}
            </Button>
          }
        />
      </div>
    </DoneView>
  )
}
