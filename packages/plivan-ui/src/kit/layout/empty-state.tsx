import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

type EmptyStateProps = Omit<ComponentProps<'div'>, 'title'> & {
  icon?: ReactNode
  title: ReactNode
  description?: ReactNode
  action?: ReactNode
  size?: 'default' | 'compact'
}

export const EmptyState = ({
  icon,
  title,
  description,
  action,
  size = 'default',
  className,
  ...rest
}: EmptyStateProps) => (
  <div
    data-slot="empty-state"
    data-size={size}
    className={cn(
      'flex flex-col items-center px-6 text-center',
      // The compact size is for cards and dialogs, which already have an edge.
      size === 'compact' ? 'py-5' : 'rounded-14 py-8 inset-shadow-edge',
      className,
    )}
    {...rest}
  >
    {icon && <span className="mb-3 flex text-ink-3 [&_svg]:size-7">{icon}</span>}
    <div className="max-w-full text-16 font-semibold text-ink-1">{title}</div>
    {description && (
      <div className="mt-1 max-w-[min(420px,100%)] text-13 text-balance text-ink-3">
        {description}
      </div>
    )}
    {action && (
      <div className="mt-4 flex flex-wrap items-center justify-center gap-2">{action}</div>
    )}
  </div>
)
