import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

/**
 * A placeholder for content that is loading. The caller gives it the exact size of that content. It
 * is a `span`, so that it can be used in a paragraph.
 */
export const Skeleton = ({ className, ...rest }: ComponentProps<'span'>) => (
  <span
    data-slot="skeleton"
    aria-hidden
    className={cn('block animate-shimmer rounded-sm bg-shimmer', className)}
    {...rest}
  />
)
