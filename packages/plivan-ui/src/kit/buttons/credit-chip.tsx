import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'

type CreditCostProps = ComponentProps<'span'> & { divided?: boolean }

/** An amount of credits after a coin icon. `divided` separates it from a button's label. */
export const CreditCost = ({ divided = false, className, children, ...rest }: CreditCostProps) => (
  <span
    data-slot="credit-cost"
    className={cn(
      'inline-flex items-center gap-1 font-semibold tabular-nums',
      divided && 'mr-1 border-r border-white/28 pr-2',
      className,
    )}
    {...rest}
  >
    {/* The coin keeps its size in buttons of every size. */}
    <Icon name="credit" size={14} className="size-3.5!" />
    {children}
    {/* Screen readers need the word, because they do not read out the coin. */}
    <span className="sr-only"> credits</span>
  </span>
)

type CreditLineProps = ComponentProps<'span'> & {
  cost: string | number
  unit?: string
  detail?: ReactNode
  leftAfter?: string | number
  /** Whether to show the coin. */
  mark?: boolean
  /** Replaces the whole text. */
  children?: ReactNode
}

export const CreditLine = ({
  cost,
  unit = 'credits',
  detail,
  leftAfter,
  mark = true,
  className,
  children,
  ...rest
}: CreditLineProps) => (
  <span
    data-slot="credit-line"
    className={cn('inline-flex items-center gap-1.5 text-12 text-ink-3 tabular-nums', className)}
    {...rest}
  >
    {mark && <Icon name="credit" size={14} className="text-blue" />}
    <span>
      {children ?? (
        <>
          <span className="font-semibold text-ink-1">{`${cost}\u00a0${unit}`}</span>
          {detail != null && <> · {detail}</>}
          {leftAfter != null && <> · {leftAfter} left after</>}
        </>
      )}
    </span>
  </span>
)
