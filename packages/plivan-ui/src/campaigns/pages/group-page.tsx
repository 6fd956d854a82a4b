import { Button } from '../../kit/buttons/button.tsx'
import { SectionHead } from '../../kit/layout/section.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { useNewCampaign } from '../entry/new-campaign.ts'
import { groupName } from '../entry/where.ts'
import { campaignRows } from '../rows/campaign-rows.ts'
import { ALL_CAMPAIGNS_GROUP, type CampaignsData, type GroupView } from '../state/campaigns-data.ts'
import { FiguresTime } from './figures-time.tsx'
import { CampaignsTable } from './groups/campaigns-table.tsx'
import { GroupMenu } from './groups/group-menu.tsx'
import { LevelPage } from './level-page.tsx'

export function GroupPage({ data, group }: { data: CampaignsData; group: GroupView }) {
  const newCampaign = useNewCampaign(({ open }) => open)
  const campaigns = campaignRows(data, group.id)
  const isOwn = group.id !== ALL_CAMPAIGNS_GROUP
  return (
    <LevelPage
      trail={[{ label: groupName(group, data), to: '' }]}
      details={group.link}
      actions={
        <>
          {isOwn && <GroupMenu group={group} data={data} />}
          <Button
            variant="primary"
            onClick={() => newCampaign({ from: 'header', ...(isOwn && { groupId: group.id }) })}
          >
            <Icon name="plus" />
            {COPY.newCampaign}
          </Button>
        </>
      }
    >
      <SectionHead
        first
        title={COPY.group.section}
        meta={campaigns.length}
        right={<FiguresTime />}
      />
      <CampaignsTable
        label={COPY.group.section}
        head={COPY.columns.campaign}
        rows={campaigns}
        campaigns={campaigns}
        data={data}
        message={COPY.group.empty}
      />
    </LevelPage>
  )
}
