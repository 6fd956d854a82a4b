import type { ComponentProps } from 'react'
import { cn } from '../lib/cn.ts'

/** Stands where content is loading; the caller gives it the exact size of what comes. */
export const Skeleton = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="skeleton"
    aria-hidden
    className={cn('animate-shimmer rounded-sm bg-shimmer', className)}
    {...rest}
  />
)
