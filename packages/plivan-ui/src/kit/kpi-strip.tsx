import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../lib/cn.ts'
import { KEY_FIGURE_SPACING } from './style-fragments.ts'

/** Key figures side by side. */
export const KpiStrip = ({ className, ...rest }: ComponentProps<'dl'>) => (
  <dl
    data-slot="kpi-strip"
    className={cn('flex rounded-14 bg-bg-3 py-4 shadow-card', className)}
    {...rest}
  />
)

type KpiStripItemProps = Omit<ComponentProps<'div'>, 'children'> & {
  label: ReactNode
  value: ReactNode
}

export const KpiStripItem = ({ label, value, className, ...rest }: KpiStripItemProps) => (
  <div
    data-slot="kpi-strip-item"
    className={cn('min-w-0 flex-1 px-5 not-first:shadow-hairline-l', className)}
    {...rest}
  >
    <dt className="truncate text-12 text-ink-3">{label}</dt>
    <dd className={cn('truncate text-18 font-semibold tabular-nums', KEY_FIGURE_SPACING)}>
      {value}
    </dd>
  </div>
)
