import { Icon } from '../../../kit/look/icon.tsx'
import type { TableColumn } from '../../../kit/tables/data-table-column.ts'
import { usdShort, usd } from '../../../lib/figures.ts'
import { CampaignStatus } from '../../campaign-status.tsx'
import { CAMPAIGNS_COPY as COPY } from '../../campaigns-copy.ts'
import { costOf, sumTotals, type Totals } from '../../entry/totals.ts'
import type { CampaignRow, GroupRow } from '../../rows/campaign-rows.ts'
import {
  ALL_CAMPAIGNS_GROUP,
  type CampaignsData,
  type CampaignView,
} from '../../state/campaigns-data.ts'
import type { TableSize } from '../use-table-size.ts'
import { BudgetCell } from './budget-cell.tsx'
import { CampaignMenu } from './campaign-menu.tsx'
import { CampaignName, GroupName } from './campaign-names.tsx'
import { GroupMenu } from './group-menu.tsx'

/** Groups and their campaigns share one table. */
export type TableRow = GroupRow | CampaignRow

export const costWords = (totals: Totals, currency: string) => {
  const cost = costOf(totals)
  return cost === null ? COPY.none : usd(cost, currency)
}

export const budgetWords = (budget: number, currency: string) =>
  budget > 0 ? COPY.aDay(usdShort(budget, currency)) : COPY.none

const WIDTHS = {
  wide: { status: 200, budget: 124, spend: 96, purchases: 104, cost: 148, open: 48 },
  small: { status: 176, budget: 108, spend: 84, purchases: 100, cost: 138, open: 48 },
  tight: { status: 96, budget: 92, spend: 88, purchases: 92, cost: 88, open: 44 },
}

interface ColumnsInput {
  /** The heading of the name column. */
  head: string
  /** The campaigns that the last row totals. */
  campaigns: readonly CampaignRow[]
  data: CampaignsData
  size: TableSize
  onMove: (campaign: CampaignView) => void
}

export function campaignColumns({
  head,
  campaigns,
  data,
  size,
  onMove,
}: ColumnsInput): TableColumn<TableRow>[] {
  const { currency } = data
  const widths = WIDTHS[size]
  const isTight = size === 'tight'
  const { columns } = COPY
  const sum = sumTotals(campaigns.map(({ totals }) => totals))
  const running = campaigns.filter(({ campaign }) => campaign.status !== 'paused')
  const budget = running.reduce((total, { campaign }) => total + campaign.budget, 0)
  const figure = (row: TableRow, words: string) =>
    row.kind === 'group' ? <span className="font-semibold">{words}</span> : words

  return [
    {
      id: 'name',
      head,
      cell: (row) => (row.kind === 'group' ? <GroupName row={row} /> : <CampaignName row={row} />),
      sortBy: ({ name }) => name,
      total: COPY.groups.total(campaigns.length),
    },
    {
      id: 'status',
      head: columns.status,
      width: widths.status,
      cell: (row) => (
        <span className="flex flex-wrap gap-1">
          {row.kind === 'campaign' && <CampaignStatus status={row.campaign.status} />}
          {row.kind === 'group' &&
            !isTight &&
            row.statuses.map((status) => <CampaignStatus key={status.status} {...status} />)}
        </span>
      ),
    },
    {
      id: 'budget',
      head: isTight ? columns.budget : columns.dailyBudget,
      width: widths.budget,
      num: true,
      cell: (row) =>
        row.kind === 'campaign' && <BudgetCell campaign={row.campaign} currency={currency} />,
      total: usdShort(budget, currency),
    },
    {
      id: 'spend',
      head: columns.spend,
      width: widths.spend,
      num: true,
      cell: (row) => figure(row, usd(row.totals.spend, currency)),
      sortBy: ({ totals }) => totals.spend,
      total: usd(sum.spend, currency),
    },
    {
      id: 'purchases',
      head: columns.purchases,
      width: widths.purchases,
      num: true,
      cell: (row) => figure(row, row.totals.orders.toLocaleString('en-US')),
      sortBy: ({ totals }) => totals.orders,
      total: sum.orders.toLocaleString('en-US'),
    },
    {
      id: 'cost',
      head: isTight ? columns.costShort : columns.cost,
      hint: isTight ? columns.cost : undefined,
      width: widths.cost,
      num: true,
      cell: (row) => figure(row, costWords(row.totals, currency)),
      sortBy: ({ totals }) => costOf(totals),
      total: costWords(sum, currency),
    },
    {
      id: 'open',
      head: '',
      width: widths.open,
      cell: (row) => (
        // A menu's button is wider than its icon. Centring lines the icon up with the arrows of
        // rows without a menu.
        <span className="flex min-w-0 flex-1 justify-center">
          <ActionsCell row={row} data={data} onMove={onMove} />
        </span>
      ),
    },
  ]
}

type ActionsCellProps = Pick<ColumnsInput, 'data' | 'onMove'> & { row: TableRow }

function ActionsCell({ row, data, onMove }: ActionsCellProps) {
  if (row.kind === 'group') {
    const isOwn = row.id !== ALL_CAMPAIGNS_GROUP
    return isOwn ? <GroupMenu group={row.group} data={data} /> : <RowArrow />
  }
  return <CampaignMenu campaign={row.campaign} onMove={onMove} />
}

/** Indicates that a click on the row opens it. */
export const RowArrow = () => <Icon name="chevron-right" size={16} className="text-ink-3" />
