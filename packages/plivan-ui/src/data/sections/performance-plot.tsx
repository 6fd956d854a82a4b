import { LineChart } from '../../kit/charts/chart-line.tsx'
import { chartsCopy } from '../../kit/copy/charts-copy.ts'
import type { PerformanceChart } from '../figures/chart.ts'

interface PerformancePlotProps {
  chart: PerformanceChart
  className?: string
}

/** A figure over the range, compared with an earlier period. */
export function PerformancePlot({ chart, className }: PerformancePlotProps) {
  const { cur, prev, n, last, max, xTicks, yTicks, tips, curName, prevName, ariaLabel } = chart
  return (
    <LineChart
      variant="data"
      cur={cur.slice(0, last + 1).map((value, at) => [at, value])}
      prev={prev.map((value, at) => [at, value])}
      xMax={n - 1}
      yMax={max}
      xTicks={xTicks.map(({ index, label }) => ({ x: index, label, later: index > last }))}
      yTicks={yTicks}
      tipAt={(at) => {
        const tip = tips[at]
        return (
          tip && {
            head: tip.head,
            rows: [
              { key: 'cur', label: curName, value: tip.has ? tip.cur : chartsCopy.noValue },
              { key: 'prev', label: prevName, value: tip.prev },
            ],
            cy: tip.has ? cur[at] : null,
            py: prev[at],
          }
        )
      }}
      ariaLabel={ariaLabel}
      className={className}
    />
  )
}
