import type { Insights } from '@plivan/contract/records/insights.ts'
import type { Remote } from '../../../data/entry/use-remote.ts'
import { VBars } from '../../../kit/charts/chart-vbars.tsx'
import { PIECES_COPY } from '../../../kit/copy/pieces-copy.ts'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { Skeleton } from '../../../kit/progress/skeleton.tsx'
import { cn } from '../../../lib/cn.ts'
import { moneyText, num, usdShort } from '../../../lib/figures.ts'
import { StepForm } from '../frame/step-form.tsx'
import { missionsCopy } from '../missions-copy.ts'
import { type WeekRead, weekReadOf } from './week-read.ts'

const COPY = missionsCopy.numbers

/** Rounds to whole units, since cents do not matter in the sum of a week. */
export const weekMoney = (currency?: string) => (amount: number) =>
  moneyText(Math.round(amount), currency)

interface WeekStepProps {
  week: Remote<Insights>
  onRetry: () => void
}

export const WeekStep = ({ week, onRetry }: WeekStepProps) => (
  <StepForm title={COPY.title} sub={COPY.sub}>
    {week.state === 'loading' && (
      <div role="status" aria-label={COPY.reading} className="flex flex-col gap-6">
        <Skeleton className="h-20 rounded-md" />
        <Skeleton className="h-50 rounded-md" />
      </div>
    )}
    {week.state === 'error' && (
      <ErrorState
        title={COPY.failed}
        message={week.message}
        retryLabel={PIECES_COPY.notice.retry}
        onRetry={onRetry}
      />
    )}
    {week.state === 'ready' && (
      <Figures read={weekReadOf(week.data)} currency={week.data.currency} />
    )}
  </StepForm>
)

function Figures({ read, currency }: { read: WeekRead; currency: string }) {
  const money = weekMoney(currency)
  return (
    <>
      <dl className="grid grid-cols-4 gap-4">
        <Cell
          label={COPY.cells.sales}
          value={money(read.total)}
          delta={COPY.before(money(read.previous))}
          up={read.up > 0}
        />
        <Cell
          label={COPY.cells.purchases}
          value={num(read.orders)}
          delta={COPY.before(num(read.previousOrders))}
          up={read.orders > read.previousOrders}
        />
        <Cell
          label={COPY.cells.spend}
          value={money(read.spend)}
          delta={COPY.before(money(read.previousSpend))}
        />
        <Cell
          label={COPY.cells.cost}
          value={read.cpo === undefined ? '-' : usdShort(read.cpo, currency)}
          delta={read.aov === undefined ? '' : COPY.basket(usdShort(read.aov, currency))}
        />
      </dl>
      <VBars
        aria-label={COPY.cells.sales}
        width={616}
        height={200}
        rows={read.days.map(({ d, v }) => ({ label: d, value: v, text: money(v) }))}
      />
    </>
  )
}

interface CellProps {
  label: string
  value: string
  delta: string
  /** Whether the value is better than the week before. */
  up?: boolean
}

const Cell = ({ label, value, delta, up = false }: CellProps) => (
  <div className="min-w-0">
    <dt className="text-13 text-ink-3">{label}</dt>
    <dd className="text-24 font-medium tabular-nums">{value}</dd>
    <dd className={cn('text-12', up ? 'font-medium text-green-text' : 'text-ink-3')}>{delta}</dd>
  </div>
)
