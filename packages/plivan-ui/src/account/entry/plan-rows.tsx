import type { ReactNode } from 'react'
import { Progress } from '../../kit/progress/progress.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { CREDITS_COPY } from '../credits/credits-copy.ts'
import type { CreditsView } from './credits.ts'
import { usePaymentFailed } from './payment-due.ts'
import { planMonth, planName } from './plan-catalogue.ts'

const COPY = CREDITS_COPY.rows

interface PlanRowsProps {
  credits: Pick<CreditsView, 'plan' | 'monthly' | 'monthlyLeft' | 'resetsAt' | 'bought'>
  bar?: 'md' | 'lg'
  className?: string
}

/** Shows where the balance comes from: the plan's monthly credits and those bought on top. */
export function PlanRows({ credits, bar = 'lg', className }: PlanRowsProps) {
  const { plan, monthly, monthlyLeft, resetsAt, bought } = credits
  const name = planName(plan ?? 'free')
  const month = planMonth(monthly, monthlyLeft, resetsAt)
  const stopped = usePaymentFailed()
  return (
    <div className={cn('flex flex-col gap-3', className)}>
      {month ? (
        <div>
          <Row label={COPY.planMonth(name)}>
            {num(month.left)}{' '}
            <span className="text-12 font-normal text-ink-3">
              {COPY.ofMonthly(num(month.monthly))}
            </span>
          </Row>
          <Progress
            className="my-1.5"
            value={month.left}
            max={month.monthly}
            size={bar}
            label={COPY.planMonth(name)}
          />
          <p className="text-12 text-ink-3">{month.note}</p>
        </div>
      ) : (
        <CreditsRow
          label={stopped ? COPY.stopped : COPY.planNoMonthlyRow(name)}
          note={stopped ? COPY.stoppedNote : COPY.noPlanNote}
        />
      )}
      <CreditsRow label={COPY.bought} note={COPY.boughtNote}>
        {bought === null ? '-' : num(bought)}
      </CreditsRow>
    </div>
  )
}

interface CreditsRowProps {
  label: string
  note?: string | undefined
  children?: ReactNode
}

/** A row with one part of the balance, or with the total. */
export const CreditsRow = ({ label, note, children }: CreditsRowProps) => (
  <div>
    <Row label={label}>{children}</Row>
    {note && <p className="text-12 text-ink-3">{note}</p>}
  </div>
)

const Row = ({ label, children }: { label: string; children?: ReactNode }) => (
  <p className="flex items-baseline justify-between gap-3 text-13">
    {label}
    <span className="font-semibold tabular-nums">{children}</span>
  </p>
)
