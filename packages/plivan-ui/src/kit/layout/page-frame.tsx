import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

const COLUMN = 'mx-auto w-[calc(100%-56px)] pt-top pb-16 @max-[680px]/page:w-[calc(100%-32px)]'
const WIDTHS = {
  page: `${COLUMN} max-w-page`,
  wide: `${COLUMN} max-w-page-wide`,
  full: 'w-full',
}

type PageInnerProps = ComponentProps<'div'> & { width?: keyof typeof WIDTHS }

/** Holds the content of every page. */
export const PageInner = ({ width = 'page', className, ...rest }: PageInnerProps) => (
  <div
    data-slot="page-inner"
    data-width={width}
    className={cn('min-w-0 animate-page-in', WIDTHS[width], className)}
    {...rest}
  />
)
