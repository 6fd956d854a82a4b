import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../../lib/cn.ts'

type EstimateProps = ComponentProps<'div'> & { icon: ReactNode }

/** A line with an estimate of what the current choices will bring. */
export const Estimate = ({ icon, className, children, ...rest }: EstimateProps) => (
  <div
    className={cn('flex items-center gap-3.5 rounded-md bg-glass-1 px-4 py-3', className)}
    {...rest}
  >
    <span className="flex size-5 shrink-0 items-center justify-center text-blue-text">{icon}</span>
    <div className="min-w-0 flex-1">{children}</div>
  </div>
)
