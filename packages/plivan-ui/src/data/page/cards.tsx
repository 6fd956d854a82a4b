import { ChartLegend } from '../../kit/charts/chart-legend.tsx'
import { Segmented } from '../../kit/fields/segmented.tsx'
import { Card, CardContent, CardHeader, CardTitle } from '../../kit/layout/card.tsx'
import { AddToBoardButton } from '../board/add-to-board-button.tsx'
import { DATA_COPY as COPY } from '../data-copy.ts'
import type { PerformanceChart } from '../figures/chart.ts'
import { CHART_DEFS } from '../figures/measures.ts'
import type { SourcesBlock } from '../figures/sources.ts'
import { PerformancePlot } from '../sections/performance-plot.tsx'
import { SourceRows } from '../sections/source-rows.tsx'

const METRIC_OPTIONS = CHART_DEFS.map(({ id }) => ({ value: id, label: COPY.measures[id].label }))

interface PerformanceCardProps {
  chart: PerformanceChart
  onMetric: (metric: string) => void
  onAdd: () => void
}

export const PerformanceCard = ({ chart, onMetric, onAdd }: PerformanceCardProps) => (
  <Card className="break-inside-avoid">
    <CardHeader className="flex-wrap">
      <CardTitle className="mr-auto">{COPY.performance}</CardTitle>
      <Segmented
        size="sm"
        aria-label={COPY.performance}
        options={METRIC_OPTIONS}
        value={chart.metric}
        onValueChange={onMetric}
        className="print:hidden"
      />
      <AddToBoardButton section="performance" onAdd={onAdd} className="-mr-3 print:hidden" />
    </CardHeader>
    <CardContent className="gap-4">
      <div className="flex flex-wrap items-baseline gap-x-2.5 gap-y-1">
        <span className="text-28 font-semibold tabular-nums">{chart.total}</span>
        <span className="text-13 text-ink-3">{chart.sub}</span>
        <ChartLegend variant="data" cur={chart.curName} prev={chart.prevName} className="ml-auto" />
      </div>
      <PerformancePlot chart={chart} className="h-72" />
    </CardContent>
  </Card>
)

interface SourcesCardProps {
  sources: SourcesBlock
  onAdd: () => void
}

export const SourcesCard = ({ sources, onAdd }: SourcesCardProps) => (
  <Card className="break-inside-avoid">
    <CardHeader>
      <CardTitle className="mr-auto">{COPY.sources.title}</CardTitle>
      <AddToBoardButton section="sources" onAdd={onAdd} className="-mr-3 print:hidden" />
    </CardHeader>
    <CardContent className="gap-5">
      <div>
        <div className="text-28 font-semibold tabular-nums">{sources.total}</div>
        <div className="text-12 text-ink-3">{sources.sub}</div>
      </div>
      <SourceRows sources={sources} />
    </CardContent>
  </Card>
)
