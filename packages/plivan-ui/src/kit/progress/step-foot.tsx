import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

/** The strip below a step's content: its price on the left, its buttons on the right. */
export const StepFoot = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="step-foot"
    className={cn(
      'flex min-h-14 items-center justify-end gap-2 px-(--card-pad,0px) py-2.5 shadow-hairline-t',
      // A long price wraps before the buttons do.
      '*:not-first:shrink-0 *:first:not-last:mr-auto',
      className,
    )}
    {...rest}
  />
)
