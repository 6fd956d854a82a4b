import { MiniChart } from '../../kit/charts/chart-mini.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { Table, Tbody, Td, Th, Thead, Tr } from '../../kit/tables/table.tsx'
import { DATA_COPY } from '../data-copy.ts'
import type { BoardChart, TableChart } from '../figures/board-chart.ts'
import type { AdsDashboard } from '../figures/dashboard.ts'
import { BreakdownTable } from '../sections/breakdown-table.tsx'
import { CampaignTable } from '../sections/campaign-table.tsx'
import { KeyMetrics } from '../sections/key-metrics.tsx'
import { PerformancePlot } from '../sections/performance-plot.tsx'
import { PulseCards } from '../sections/pulse-cards.tsx'
import { SourceRows } from '../sections/source-rows.tsx'
import type { BoardItem } from './catalogue.ts'

const COPY = DATA_COPY.board

/** The data that the board's charts need from the page. */
export interface BoardNumbers {
  dashboard: AdsDashboard
  /** `off` means that Meta is not connected. */
  meta: 'pending' | 'off' | 'error' | 'on'
  onToggleCampaign: (campaignId: string) => void
}

interface BoardChartViewProps {
  item: Pick<BoardItem, 'chart' | 'title' | 'ofMeta'>
  numbers: BoardNumbers
}

export function BoardChartView({ item, numbers }: BoardChartViewProps) {
  const { chart, title, ofMeta } = item
  const { meta, dashboard } = numbers
  if (chart.kind === 'ads' || chart.kind === 'sources' || ofMeta) {
    if (meta === 'pending') return <Skeleton className="h-35 w-full rounded-md" />
    if (meta === 'error') return <Note text={COPY.numbersFailed} />
    if (meta === 'off' && chart.kind !== 'sources') return <Note text={COPY.connectMeta} />
  }
  if (chart.kind === 'ads') return <PagePart part={chart.part} {...numbers} />
  if (chart.kind === 'table') return <PlainTable chart={chart} />
  if (chart.kind !== 'sources') return <MiniChart data={chart} ariaLabel={title} />
  return <SourceRows sources={meta === 'on' ? dashboard.sources : dashboard.sourcesWithoutMeta} />
}

const Note = ({ text }: { text: string }) => <p className="text-13 text-ink-3">{text}</p>

/** A part of the Data page, small enough for a card. */
function PagePart({
  part,
  dashboard,
  onToggleCampaign,
}: BoardNumbers & { part: Extract<BoardChart, { kind: 'ads' }>['part'] }) {
  switch (part) {
    case 'km':
      return <KeyMetrics cells={dashboard.keyMetrics} compact />
    case 'chart':
      return <PerformancePlot chart={dashboard.chart} className="h-45" />
    case 'cb':
      return <CampaignTable rows={dashboard.campaigns} onToggle={onToggleCampaign} bare />
    case 'brk':
      return <BreakdownTable breakdown={dashboard.breakdown} bare />
    case 'pulse':
      return <PulseCards cards={dashboard.pulse.cards.slice(0, 3)} onBoard />
    default:
      return null
  }
}

const PlainTable = ({ chart }: { chart: TableChart }) => (
  <div className="-mx-(--card-pad) min-w-0 overflow-x-auto print:overflow-visible">
    <Table>
      <Thead>
        <tr>
          {chart.columns.map((title, column) => (
            <Th key={title} num={column > 0}>
              {title}
            </Th>
          ))}
        </tr>
      </Thead>
      <Tbody>
        {chart.rows.map((cells, row) => (
          <Tr key={row}>
            {cells.map((cell, column) => (
              <Td key={chart.columns[column]} num={column > 0}>
                {cell}
              </Td>
            ))}
          </Tr>
        ))}
      </Tbody>
    </Table>
  </div>
)
