import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

/** An error line below the content that it belongs to. Screen readers announce it when it appears. */
export const InlineError = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="inline-error"
    role="alert"
    className={cn('text-12 text-red-text', className)}
    {...rest}
  />
)
