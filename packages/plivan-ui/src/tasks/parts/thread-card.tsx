import type { ComponentProps, ReactNode } from 'react'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { toneSoftClass } from '../../kit/look/tones.ts'
import { cn } from '../../lib/cn.ts'

/** The card for the agent's questions, plans and offers. */
export const ThreadCard = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="thread-card"
    className={cn(
      'flex min-w-0 flex-col rounded-14 bg-bg-3 p-5 text-14 shadow-card [--surface:var(--color-bg-3)]',
      className,
    )}
    {...rest}
  />
)

type ThreadCardHeadProps = ComponentProps<'div'> & { aside?: ReactNode }

export const ThreadCardHead = ({ aside, className, children, ...rest }: ThreadCardHeadProps) => (
  <div
    data-slot="thread-card-head"
    className={cn('flex items-baseline gap-3 text-15 font-semibold text-ink-1', className)}
    {...rest}
  >
    <div className="min-w-0 flex-1 wrap-anywhere">{children}</div>
    {aside && <span className="shrink-0 text-12 font-normal text-ink-3 tabular-nums">{aside}</span>}
  </div>
)

type ThreadLineProps = ComponentProps<'div'> & { icon?: IconName }

/** A subdued line between messages. */
export const ThreadLine = ({ icon = 'check', className, children, ...rest }: ThreadLineProps) => (
  <div
    data-slot="thread-line"
    className={cn('flex min-w-0 items-center gap-3 text-13 text-ink-3', className)}
    {...rest}
  >
    <span className="flex size-6 shrink-0 items-center justify-center">
      <Icon name={icon} size={14} />
    </span>
    {children}
  </div>
)

export const ThreadAlert = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    role="alert"
    data-slot="thread-alert"
    className={cn('rounded-md px-4 py-3 text-14', toneSoftClass('red'), className)}
    {...rest}
  />
)
