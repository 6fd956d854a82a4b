import type { MouseEvent } from 'react'
import { Link } from 'react-router'
import { Button } from '../../kit/buttons/button.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Table, Tbody, Td, Th, Thead, Tr } from '../../kit/tables/table.tsx'
import { cn } from '../../lib/cn.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { CampaignRow, Cells } from '../figures/campaign-rows.ts'
import { TableFrame } from './table-frame.tsx'

const COPY = DATA_COPY.campaigns

/** The figures of every row, in the order of the columns. */
const COLUMNS = [
  'spend',
  'purchases',
  'roas',
  'cpa',
  'realRoas',
  'realCpa',
  'cpm',
  'ctr',
] as const satisfies readonly (keyof Cells)[]

interface CampaignTableProps {
  rows: readonly CampaignRow[]
  onToggle: (campaignId: string) => void
  /** Fills the board's card up to its edges. */
  bare?: boolean
}

/** The table of campaigns. Each row expands to show its ad sets. */
export const CampaignTable = ({ rows, onToggle, bare = false }: CampaignTableProps) => (
  <TableFrame bare={bare}>
    <Table className="[&_td]:px-3 [&_th]:px-3 [&_tr>:first-child]:pl-5">
      <Thead>
        <tr>
          <Th className="w-full min-w-56">{COPY.campaign}</Th>
          {COLUMNS.map((column) => (
            <Th key={column} num title={COPY.columns[column].hint}>
              {COPY.columns[column].label}
            </Th>
          ))}
          <Th className="w-px pl-0 print:hidden" />
        </tr>
      </Thead>
      <Tbody>
        {rows.map((row) => (
          <CampaignRows key={row.id} row={row} onToggle={onToggle} />
        ))}
      </Tbody>
    </Table>
  </TableFrame>
)

const CampaignRows = ({ row, onToggle }: { row: CampaignRow; onToggle: (id: string) => void }) => (
  <>
    <Tr clickable onClick={() => onToggle(row.id)}>
      <Td className="max-w-0">
        <div className="flex items-center gap-2.5">
          {/* A click anywhere on the row works; this button is for the keyboard. */}
          <button
            type="button"
            aria-expanded={row.open}
            className="flex min-w-0 flex-1 items-center gap-2.5 rounded-4 text-left"
          >
            <Icon
              name="chevron-right"
              size={14}
              className={cn(
                'shrink-0 text-ink-3 transition-transform duration-micro print:hidden',
                row.open && 'rotate-90',
              )}
            />
            <span className="truncate font-medium" title={row.name}>
              {row.name}
            </span>
          </button>
          <DataStatusBadge status={row.status} />
        </div>
      </Td>
      <NumberCells cells={row.cells} />
      <OpenCell to={row.route} title={COPY.open} />
    </Tr>
    {row.open &&
      row.adSets.map((adSet) => (
        <Tr key={adSet.id} className="text-ink-2">
          <Td className="max-w-0">
            <div className="min-w-0 pl-6">
              <div className="truncate" title={adSet.name}>
                {adSet.name}
              </div>
              {adSet.paused && <div className="text-12 text-ink-3">{COPY.status.paused}</div>}
            </div>
          </Td>
          <NumberCells cells={adSet.cells} />
          <OpenCell to={adSet.route} title={COPY.openAdSet} />
        </Tr>
      ))}
  </>
)

const NumberCells = ({ cells }: { cells: Cells }) =>
  COLUMNS.map((column) => (
    <Td key={column} num>
      {cells[column]}
    </Td>
  ))

const TONES = { active: 'green', learning: 'blue', paused: 'neutral' } as const

const DataStatusBadge = ({ status }: Pick<CampaignRow, 'status'>) => (
  <Badge tone={TONES[status]}>{COPY.status[status]}</Badge>
)

/** Campaigns of another ad account have no page here. */
const OpenCell = ({ to, title }: { to: string; title: string }) => (
  <Td className="pl-0 print:hidden">
    {to && (
      <Button asChild variant="ghost" size="icon-sm" title={title} aria-label={title}>
        <Link to={to} onClick={(event: MouseEvent) => event.stopPropagation()}>
          <Icon name="arrow-right" />
        </Link>
      </Button>
    )}
  </Td>
)
