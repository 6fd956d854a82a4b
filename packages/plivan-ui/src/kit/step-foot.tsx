import type { ComponentProps } from 'react'
import { cn } from '../lib/cn.ts'

/** The strip below a step's content: what it costs at the left, the way on at the right. */
export const StepFoot = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="step-foot"
    className={cn(
      'flex min-h-14 flex-wrap items-center justify-end gap-2 px-(--card-pad,0px) py-2.5 shadow-hairline-t *:first:not-last:mr-auto',
      className,
    )}
    {...rest}
  />
)
