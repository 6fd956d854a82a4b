import type { ComponentProps } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { makesWords } from '../entry/credit-costs.ts'
import type { CreditsView } from '../entry/credits.ts'
import { PlanRows } from '../entry/plan-rows.tsx'
import { CostList } from './cost-list.tsx'
import { CREDITS_COPY } from './credits-copy.ts'
import { CreditsWait } from './credits-wait.tsx'

const COPY = CREDITS_COPY.panel

interface CreditsPanelProps extends ComponentProps<'div'> {
  credits: CreditsView
  onHistory: () => void
  onBuy: () => void
  onPlans?: () => void
}

/** The balance, what it pays for, and the ways to buy more. */
export function CreditsPanel({
  credits,
  onHistory,
  onBuy,
  onPlans,
  className,
  ...rest
}: CreditsPanelProps) {
  const { balance, balanceText, priceList, pricesKnown, source, monthlyLeft } = credits
  const line = balance === null ? COPY.noPlan : pricesKnown && makesWords(balance, priceList)
  return (
    <div className={cn('flex flex-col gap-4', className)} {...rest}>
      <div>
        <p className="text-12 text-ink-3">{COPY.left}</p>
        <p className="text-32 font-semibold tabular-nums">{balanceText}</p>
        <p className="text-13 text-ink-2">{line}</p>
      </div>
      <CreditsWait />
      {source === 'zorvel' && monthlyLeft !== null && (
        <div className="border-t border-line-1 pt-4">
          <PlanRows credits={credits} />
        </div>
      )}
      {pricesKnown && <CostList prices={priceList} className="border-t border-line-1 pt-4" />}
      <div className="-mx-2 -mb-1 flex items-center border-t border-line-1 px-2 pt-3">
        <Button size="sm" variant="ghost" className="-ml-3" onClick={onHistory}>
          <Icon name="history" />
          {COPY.history}
        </Button>
        {onPlans && (
          <Button size="sm" variant="ghost" onClick={onPlans}>
            <Icon name="layers" />
            {COPY.plans}
          </Button>
        )}
        <Button size="sm" variant="primary" className="ml-auto" onClick={onBuy}>
          <Icon name="plus" />
          {COPY.buy}
        </Button>
      </div>
    </div>
  )
}
