import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { ContactUsSlot, useContactUs } from '../buttons/contact-us.tsx'
import { TASKS_COPY } from '../copy/status-copy.ts'
import { Icon } from '../look/icon.tsx'

type ErrorStateProps = Omit<ComponentProps<'div'>, 'title'> & {
  title?: ReactNode
  message?: ReactNode
  onRetry?: () => void
  retryLabel?: string
  retrying?: boolean
  /** Buttons shown after the retry button. */
  actions?: ReactNode
  /** An error code, included when the operator contacts support. */
  code?: string | undefined
}

export function ErrorState({
  title = 'Something went wrong',
  message,
  onRetry,
  retryLabel = TASKS_COPY.retry,
  retrying = false,
  actions,
  code,
  className,
  ...rest
}: ErrorStateProps) {
  const contact = useContactUs()
  return (
    <div
      data-slot="error-state"
      role="alert"
      className={cn(
        'mx-auto flex w-75 max-w-full flex-col gap-1 rounded-md bg-red-tint px-4 py-[13px] inset-shadow-[0_0_0_1px_var(--color-red-line)]',
        className,
      )}
      {...rest}
    >
      <div className="flex items-start gap-2 text-14 font-semibold text-ink-1">
        <Icon name="alert" size={16} className="mt-0.5 text-red-text" />
        <span className="min-w-0">{title}</span>
      </div>
      {message && <div className="text-13 text-ink-2">{message}</div>}
      {(onRetry || actions || contact) && (
        <div className="mt-1.5 flex flex-wrap items-center gap-2">
          {onRetry && (
            <Button type="button" size="sm" disabled={retrying} onClick={() => onRetry()}>
              <Icon name="refresh" className={cn(retrying && 'animate-spin')} />
              {retryLabel}
            </Button>
          )}
          {actions}
          <ContactUsSlot code={code} />
        </div>
      )}
    </div>
  )
}
