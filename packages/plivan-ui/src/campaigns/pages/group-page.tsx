import { SectionHead } from '../../kit/section.tsx'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { campaignRows } from '../rows/campaign-rows.ts'
import { groupName } from '../rows/where.ts'
import type { CampaignsData, GroupView } from '../state/campaigns-data.ts'
import { CampaignsTable } from './campaigns-table.tsx'
import { FiguresTime } from './figures-time.tsx'
import { LevelPage } from './level-page.tsx'

export function GroupPage({ data, group }: { data: CampaignsData; group: GroupView }) {
  const campaigns = campaignRows(data, group.id)
  return (
    <LevelPage trail={[{ label: groupName(group, data), to: '' }]} details={group.link}>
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
        currency={data.currency}
        message={COPY.group.empty}
      />
    </LevelPage>
  )
}
