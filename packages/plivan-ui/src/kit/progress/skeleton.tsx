import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

/**
 * Stands where content is loading; the caller gives it the exact size of what comes. It may stand in
 * a paragraph.
 */
export const Skeleton = ({ className, ...rest }: ComponentProps<'span'>) => (
  <span
    data-slot="skeleton"
    aria-hidden
    className={cn('block animate-shimmer rounded-sm bg-shimmer', className)}
    {...rest}
  />
)
