import { Button } from '../../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../kit/layers/menu.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { showResult } from '../../../work/answers/show-result.ts'
import { campaigns } from '../../entry/campaigns.ts'
import { ALL_CAMPAIGNS_GROUP, type CampaignView } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.campaigns

interface CampaignMenuProps {
  campaign: CampaignView
  onMove: (campaign: CampaignView) => void
}

/** The menu that moves a campaign to another group or out of its group. */
export function CampaignMenu({ campaign, onMove }: CampaignMenuProps) {
  const takeOut = async () =>
    showResult(
      await campaigns().moveCampaign(campaign.id, ALL_CAMPAIGNS_GROUP),
      'campaign_take_out',
    )
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="ghost" size="icon-sm" aria-label={ARRANGE_COPY.ads.more(campaign.name)}>
          <Icon name="more-vertical" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => onMove(campaign)}>
          <Icon name="move" />
          {COPY.move}
        </DropdownMenuItem>
        {campaign.groupId !== ALL_CAMPAIGNS_GROUP && (
          <DropdownMenuItem onSelect={() => void takeOut()}>
            <Icon name="folder" />
            {COPY.takeOut}
          </DropdownMenuItem>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
