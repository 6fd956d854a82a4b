import { FIRST_RUN_COPY } from './first-run-copy.ts'
import { SalesChart } from './lines.tsx'
import { Board, Visual } from './visual-parts.tsx'

const COPY = FIRST_RUN_COPY.data.visual

/** Illustrates the shop's sales and their sources. */
export const DataVisual = () => (
  <Visual label={COPY.label}>
    <div className="grid grid-cols-4 gap-3">
      {COPY.kpis.map(({ label, value, delta }) => (
        <div key={label} className="min-w-0 rounded-md bg-glass-1 px-3.5 py-3">
          <div className="truncate text-12 text-ink-3">{label}</div>
          <div className="truncate text-20 font-semibold tabular-nums">{value}</div>
          <div className="text-12 text-green-text">{delta}</div>
        </div>
      ))}
    </div>
    <Board title={COPY.chart}>
      <SalesChart />
    </Board>
    <div className="grid grid-cols-3 gap-3">
      {COPY.sources.map(({ name, value }) => (
        <div
          key={name}
          className="flex min-w-0 justify-between gap-2 rounded-md bg-glass-1 px-3.5 py-4 text-13"
        >
          <b className="truncate font-semibold">{name}</b>
          <span className="text-ink-2 tabular-nums">{value}</span>
        </div>
      ))}
    </div>
  </Visual>
)
