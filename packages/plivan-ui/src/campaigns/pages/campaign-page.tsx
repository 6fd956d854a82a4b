import { useState } from 'react'
import { Link, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { SectionHead } from '../../kit/layout/section.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import type { TableColumn } from '../../kit/tables/data-table-column.ts'
import { DataTable } from '../../kit/tables/data-table.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { usd } from '../../lib/figures.ts'
import { CampaignStatus, OnOff } from '../campaign-status.tsx'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { groupName } from '../entry/where.ts'
import { NewAdSetDialog } from '../forms/new-ad-set-dialog.tsx'
import { type AdSetRow, adSetRows } from '../rows/campaign-rows.ts'
import {
  audienceWords,
  dayWords,
  objectiveWords,
  placesWords,
  wholeAudienceWords,
} from '../rows/words.ts'
import type { CampaignsData, CampaignView, GroupView } from '../state/campaigns-data.ts'
import { FiguresTime } from './figures-time.tsx'
import { budgetWords, RowArrow } from './groups/campaign-columns.tsx'
import { LevelPage } from './level-page.tsx'
import { useTableSize } from './use-table-size.ts'

interface CampaignPageProps {
  data: CampaignsData
  group: GroupView
  campaign: CampaignView
}

export function CampaignPage({ data, group, campaign }: CampaignPageProps) {
  const navigate = useNavigate()
  const rows = adSetRows(data, campaign)
  const [adding, setAdding] = useState(false)
  const { frame, size } = useTableSize()
  const columns = columnsIn(data.currency)
  return (
    <LevelPage
      trail={[
        { label: groupName(group, data), to: ROUTES.campaignGroup(group.id) },
        { label: campaign.name, to: '' },
      ]}
      badge={<CampaignStatus status={campaign.status} />}
      details={[
        budgetWords(campaign.budget, data.currency),
        objectiveWords(campaign.objective),
        COPY.since(dayWords(campaign.createdAt)),
      ].join(' · ')}
      actions={
        <Button variant="primary" onClick={() => setAdding(true)}>
          <Icon name="plus" />
          {COPY.campaign.addAdSet}
        </Button>
      }
    >
      <SectionHead first title={COPY.campaign.section} meta={rows.length} right={<FiguresTime />} />
      <div ref={frame}>
        <DataTable
          label={COPY.campaign.section}
          // Next to the assistant, there is no room for the placements. The ad set's own page shows
          // them too.
          columns={size === 'tight' ? columns.filter(({ id }) => id !== 'where') : columns}
          rows={rows}
          nameOf={({ adSet }) => adSet.name}
          onRowPress={({ route }) => void navigate(route)}
          rowHeight={64}
          message={COPY.campaign.empty}
        />
      </div>
      <NewAdSetDialog
        open={adding}
        campaign={campaign}
        data={data}
        onClose={() => setAdding(false)}
      />
    </LevelPage>
  )
}

const columnsIn = (currency: string): TableColumn<AdSetRow>[] => [
  {
    id: 'name',
    head: COPY.columns.adSet,
    cell: ({ adSet, route }) => (
      <span className="flex min-w-0 items-center gap-3">
        <TileIcon>
          <Icon name="users" />
        </TileIcon>
        <span className="min-w-0">
          <Link to={route} className="block truncate font-medium">
            {adSet.name}
          </Link>
          <span
            title={wholeAudienceWords(adSet.targeting)}
            className="block truncate text-12 text-ink-3"
          >
            {audienceWords(adSet.targeting)}
          </span>
        </span>
      </span>
    ),
    sortBy: ({ adSet }) => adSet.name,
  },
  {
    id: 'where',
    head: COPY.columns.where,
    width: 196,
    cell: ({ adSet }) => <span className="truncate">{placesWords(adSet.targeting)}</span>,
  },
  {
    id: 'ads',
    head: COPY.columns.ads,
    width: 72,
    num: true,
    cell: ({ adSet }) => adSet.totals.ads,
    sortBy: ({ adSet }) => adSet.totals.ads,
  },
  {
    id: 'budget',
    head: COPY.columns.budget,
    width: 124,
    num: true,
    cell: ({ adSet }) => budgetWords(adSet.budget, currency),
  },
  {
    id: 'spend',
    head: COPY.columns.spend,
    width: 96,
    num: true,
    cell: ({ adSet }) => usd(adSet.totals.spend, currency),
    sortBy: ({ adSet }) => adSet.totals.spend,
  },
  {
    id: 'purchases',
    head: COPY.columns.purchases,
    width: 104,
    num: true,
    cell: ({ adSet }) => adSet.totals.orders.toLocaleString('en-US'),
    sortBy: ({ adSet }) => adSet.totals.orders,
  },
  {
    id: 'status',
    head: COPY.columns.status,
    width: 92,
    cell: ({ adSet }) => <OnOff on={adSet.delivers} />,
  },
  { id: 'open', head: '', width: 44, cell: () => <RowArrow /> },
]
