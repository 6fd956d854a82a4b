import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

/** A vertical list of rows, with the card's spacing above and below. */
export const List = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="list"
    className={cn(
      'flex min-w-0 flex-col py-[calc(var(--card-pad,0px)*0.4)] not-first:pt-1',
      className,
    )}
    {...rest}
  />
)
