import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

type FactsProps = ComponentProps<'dl'> & {
  /** For side panels: two columns, each label above its value. */
  stacked?: boolean
}

/** A list of labelled facts about one item. */
export const Facts = ({ stacked = false, className, ...rest }: FactsProps) => (
  <dl
    data-slot="facts"
    data-variant={stacked ? 'stacked' : 'beside'}
    className={cn(
      'group/facts grid',
      stacked ? 'grid-cols-2 gap-x-4 gap-y-3 text-13' : 'gap-y-3 text-14',
      className,
    )}
    {...rest}
  />
)

type FactProps = ComponentProps<'div'> & { label: ReactNode }

export const Fact = ({ label, className, children, ...rest }: FactProps) => (
  <div
    data-slot="fact"
    className={cn(
      'min-w-0 group-data-[variant=beside]/facts:grid group-data-[variant=beside]/facts:grid-cols-[112px_minmax(0,640px)]',
      className,
    )}
    {...rest}
  >
    <dt className="text-ink-3 group-data-[variant=stacked]/facts:text-12">{label}</dt>
    <dd className="min-w-0 text-ink-1">{children}</dd>
  </div>
)
