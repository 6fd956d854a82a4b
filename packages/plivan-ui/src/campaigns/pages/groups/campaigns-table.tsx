import { type ReactNode, useState } from 'react'
import { useNavigate } from 'react-router'
import type { TableColumn } from '../../../kit/tables/data-table-column.ts'
import type { TableLevels } from '../../../kit/tables/data-table-lines.ts'
import { DataTable } from '../../../kit/tables/data-table.tsx'
import { MoveCampaignDialog } from '../../forms/move-campaign-dialog.tsx'
import type { CampaignRow } from '../../rows/campaign-rows.ts'
import type { CampaignsData, CampaignView } from '../../state/campaigns-data.ts'
import { useTableSize } from '../use-table-size.ts'
import { campaignColumns, type TableRow } from './campaign-columns.tsx'

const CAMPAIGN_PX = 52
const GROUP_PX = 64

interface CampaignsTableProps {
  label: string
  head: string
  rows: readonly TableRow[]
  /** The campaigns that the last row totals. */
  campaigns: readonly CampaignRow[]
  data: CampaignsData
  levels?: TableLevels<TableRow>
  message: ReactNode
}

/** A table of campaigns with their costs, with or without their groups. */
export function CampaignsTable({
  label,
  head,
  rows,
  campaigns,
  data,
  levels,
  message,
}: CampaignsTableProps) {
  const navigate = useNavigate()
  const { frame, size } = useTableSize()
  // Kept here because the row is unmounted as soon as its campaign is moved.
  const [moving, setMoving] = useState<CampaignView | null>(null)
  const columns = campaignColumns({ head, campaigns, data, size, onMove: setMoving })
  return (
    <div ref={frame} className="@container">
      <DataTable
        label={label}
        columns={campaigns.length > 0 ? columns : columns.map(withoutTotal)}
        rows={rows}
        nameOf={({ name }) => name}
        levels={levels}
        onRowPress={({ route }) => void navigate(route)}
        rowHeight={levels ? GROUP_PX : CAMPAIGN_PX}
        innerHeight={CAMPAIGN_PX}
        message={message}
      />
      <MoveCampaignDialog campaign={moving} data={data} onClose={() => setMoving(null)} />
    </div>
  )
}

const withoutTotal = (column: TableColumn<TableRow>) => ({ ...column, total: undefined })
