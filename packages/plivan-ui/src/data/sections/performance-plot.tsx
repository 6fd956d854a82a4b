import { LineChart } from '../../kit/charts/chart-line.tsx'
import { chartsCopy } from '../../kit/copy/charts-copy.ts'
import type { PerformanceChart } from '../figures/chart.ts'

interface PerformancePlotProps {
  chart: PerformanceChart
  className?: string
}

/** A figure over the range, against the period before. */
export function PerformancePlot({ chart, className }: PerformancePlotProps) {
  const { cur, prev, n, last, max, xTicks, yTicks, tips, curName, prevName, ariaLabel } = chart
  return (
    <LineChart
      variant="data"
      cur={cur.slice(0, last + 1).map((value, slot) => [slot, value])}
      prev={prev.map((value, slot) => [slot, value])}
      xMax={n - 1}
      yMax={max}
      xTicks={xTicks.map(({ index, label }) => ({ x: index, label, later: index > last }))}
      yTicks={yTicks}
      tipAt={(slot) => {
        const tip = tips[slot]
        return (
          tip && {
            head: tip.head,
            rows: [
              { key: 'cur', label: curName, value: tip.has ? tip.cur : chartsCopy.noValue },
              { key: 'prev', label: prevName, value: tip.prev },
            ],
            cy: tip.has ? cur[slot] : null,
            py: prev[slot],
          }
        )
      }}
      ariaLabel={ariaLabel}
      className={className}
    />
  )
}
