import { ChartLegend } from '../../../kit/charts/chart-legend.tsx'
import { LineChart } from '../../../kit/charts/chart-line.tsx'
import { Skeleton } from '../../../kit/progress/skeleton.tsx'
import { cn } from '../../../lib/cn.ts'
import { COMPANY_COPY } from '../company-copy.ts'
import type { HomeAnalytics, HomeMetrics } from '../home-metrics.ts'
import { CardHead, HOME_CARD_CLASS } from '../home-parts.tsx'

const TRENDS = { good: 'text-green-text', bad: 'text-red-text', '': 'text-ink-3' }

interface MetricChartCardProps {
  chart: HomeAnalytics['chart']
  status: HomeMetrics['status']
}

/** The selected figure per day, compared with the preceding period. */
export const MetricChartCard = ({ chart, status }: MetricChartCardProps) => (
  <section className={cn(HOME_CARD_CLASS, 'flex flex-col pb-4')}>
    <CardHead title={chart.title}>
      <ChartLegend variant="data" cur={chart.legend.cur} prev={chart.legend.prev} />
    </CardHead>
    {status !== 'ready' ? (
      // While the figure is loading, a zero would look like a real value.
      status !== 'error' && <Skeleton className="mx-5 mt-2.5 h-5 w-24 rounded-pill" />
    ) : (
      <p className="flex items-baseline gap-2 px-5 pt-1">
        <span className="text-20 font-semibold tabular-nums">{chart.value}</span>
        <span className={cn('text-13 font-medium tabular-nums', TRENDS[chart.trend])}>
          {chart.deltaText}
        </span>
      </p>
    )}
    {/* The chart grows with the list next to it. */}
    <div className="mt-3 grid flex-1 px-5">
      <LineChart
        variant="data"
        cur={chart.cur}
        prev={chart.prev}
        xMax={chart.xMax}
        yMax={chart.yMax}
        xTicks={chart.xTicks}
        yTicks={chart.yTicks}
        nowX={chart.nowX}
        tipAt={(x) => chart.tips.find((tip) => tip.x === x)}
        ariaLabel={COMPANY_COPY.numbers.chartLabel(chart.title)}
        className="h-full min-h-[216px]"
      />
    </div>
  </section>
)
