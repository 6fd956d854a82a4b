import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

/** The column layout of every settings page. */
export const SettingsView = ({ className, ...rest }: ComponentProps<'section'>) => (
  <section className={cn('flex max-w-full min-w-0 flex-col gap-3', className)} {...rest} />
)

/** The heading of a settings page. Its height is the same with and without an action. */
export const ViewHead = ({ title, children }: { title: ReactNode; children?: ReactNode }) => (
  <div className="mb-1 flex min-h-9 items-center justify-between gap-4">
    <h2 className="text-16 font-semibold">{title}</h2>
    {children}
  </div>
)
