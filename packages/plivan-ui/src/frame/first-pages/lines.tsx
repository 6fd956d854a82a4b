const SPARKLINE = { width: 117, height: 18, points: 9 }
const SALES = { width: 460, height: 100 }

/** The sales of each day, as a share of the drawing's height. */
const SALES_BY_DAY = [0.2, 0.29, 0.25, 0.42, 0.35, 0.58, 0.51, 0.67, 0.6, 0.78, 0.73, 0.89, 0.98]

/** The points of a rising line. The same seed always gives the same line. */
function sparklinePoints(seed: number) {
  const { width, height, points } = SPARKLINE
  return Array.from({ length: points }, (_, at) => {
    const share = at / (points - 1)
    const step = Math.sin(seed * 7 + at * 2.4) * 0.16
    const rise = 0.18 + 0.6 * share + step * (1 - share)
    return `${(share * width).toFixed(1)},${((1 - rise) * height).toFixed(1)}`
  }).join(' ')
}

const salesLinePoints = SALES_BY_DAY.map((value, at) => {
  const x = (at / (SALES_BY_DAY.length - 1)) * SALES.width
  return `${x.toFixed(1)},${((1 - value) * SALES.height).toFixed(1)}`
}).join(' ')

export const Sparkline = ({ seed }: { seed: number }) => (
  <svg
    viewBox={`0 0 ${SPARKLINE.width} ${SPARKLINE.height}`}
    preserveAspectRatio="none"
    aria-hidden
    className="mt-2 h-[18px] w-full overflow-visible fill-none stroke-blue stroke-[1.6]"
  >
    <polyline points={sparklinePoints(seed)} vectorEffect="non-scaling-stroke" />
  </svg>
)

export const SalesChart = () => (
  <svg
    viewBox={`0 0 ${SALES.width} ${SALES.height}`}
    preserveAspectRatio="none"
    aria-hidden
    className="h-30 w-full"
  >
    <polygon
      points={`${salesLinePoints} ${SALES.width},${SALES.height} 0,${SALES.height}`}
      className="fill-blue-tint"
    />
    <polyline
      points={salesLinePoints}
      vectorEffect="non-scaling-stroke"
      className="fill-none stroke-blue stroke-2"
    />
  </svg>
)
