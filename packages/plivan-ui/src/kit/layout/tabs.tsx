import { Tabs as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

export const Tabs = ({ className, ...rest }: ComponentProps<typeof Primitive.Root>) => (
  <Primitive.Root data-slot="tabs" className={cn('flex min-w-0 flex-col', className)} {...rest} />
)

export const TabsList = ({ className, ...rest }: ComponentProps<typeof Primitive.List>) => (
  <Primitive.List
    data-slot="tabs-list"
    className={cn('flex items-center gap-6 shadow-hairline-b', className)}
    {...rest}
  />
)

export const TabsTrigger = ({ className, ...rest }: ComponentProps<typeof Primitive.Trigger>) => (
  <Primitive.Trigger
    data-slot="tabs-trigger"
    className={cn(
      'relative inline-flex h-10 items-center gap-1.5 text-14 whitespace-nowrap text-ink-2 transition-colors duration-micro hover:text-ink-1',
      'data-[state=active]:font-semibold data-[state=active]:text-ink-1',
      'data-[state=active]:after:absolute data-[state=active]:after:inset-x-0 data-[state=active]:after:bottom-0 data-[state=active]:after:h-0.5 data-[state=active]:after:animate-tab-bar data-[state=active]:after:rounded-pill data-[state=active]:after:bg-blue',
      'disabled:pointer-events-none disabled:opacity-40',
      className,
    )}
    {...rest}
  />
)

/** The number of items in a tab, shown after its name. */
export const TabsCount = ({ className, ...rest }: ComponentProps<'span'>) => (
  <span
    data-slot="tabs-count"
    className={cn('text-12 font-normal text-ink-3 tabular-nums', className)}
    {...rest}
  />
)

export const TabsContent = ({ className, ...rest }: ComponentProps<typeof Primitive.Content>) => (
  <Primitive.Content data-slot="tabs-content" className={cn('min-w-0', className)} {...rest} />
)
