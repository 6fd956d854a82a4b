import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { Icon, type IconName } from '../look/icon.tsx'
import { TileIcon } from '../tiles/tile-icon.tsx'

type LoadNoticeProps = Omit<ComponentProps<'div'>, 'title'> & {
  icon: IconName
  title: ReactNode
  /** Says what happens in the meantime. */
  message: ReactNode
  onRetry: () => void
  /** Buttons shown before "Try again". */
  actions?: ReactNode
}

/** Explains why content has not loaded yet. With `role="alert"` it says that loading has failed. */
export const LoadNotice = ({
  icon,
  title,
  message,
  onRetry,
  actions,
  className,
  ...rest
}: LoadNoticeProps) => (
  <div
    data-slot="load-notice"
    role="status"
    className={cn('flex min-h-14 flex-wrap items-center gap-3 py-2', className)}
    {...rest}
  >
    <TileIcon>
      <Icon name={icon} />
    </TileIcon>
    <div className="min-w-40 flex-1">
      <div className="text-14 font-semibold text-ink-1">{title}</div>
      <div className="text-12 text-ink-3">{message}</div>
    </div>
    <div className="flex shrink-0 items-center gap-2">
      {actions}
      <Button size="sm" variant="primary" onClick={onRetry}>
        <Icon name="refresh" />
        {PIECES_COPY.notice.retry}
      </Button>
    </div>
  </div>
)
