import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { Icon, type IconName } from '../look/icon.tsx'

const TONES = {
  neutral: { icon: 'info', look: 'bg-glass-1 inset-ring-line-2 [&>svg]:text-ink-3' },
  blue: { icon: 'sparkle', look: 'bg-blue-tint inset-ring-blue-line [&>svg]:text-blue-text' },
  green: {
    icon: 'check-circle',
    look: 'bg-green-tint inset-ring-green-line [&>svg]:text-green-text',
  },
  amber: { icon: 'clock', look: 'bg-amber-tint inset-ring-amber-line [&>svg]:text-amber-text' },
  red: { icon: 'alert', look: 'bg-red-tint inset-ring-red-line [&>svg]:text-red-text' },
} as const satisfies Record<string, { icon: IconName; look: string }>

type BannerProps = Omit<ComponentProps<'div'>, 'title'> & {
  tone?: keyof typeof TONES
  icon?: IconName
  title: ReactNode
  action?: ReactNode
  onClose?: () => void
}

/** A line above a page's content. A page shows only the most urgent one. */
export const Banner = ({
  tone = 'neutral',
  icon = TONES[tone].icon,
  title,
  action,
  onClose,
  className,
  children,
  ...rest
}: BannerProps) => (
  <div
    data-slot="banner"
    data-tone={tone}
    role={tone === 'red' ? 'alert' : 'status'}
    className={cn(
      'flex min-h-11 animate-fade-in items-center gap-2 rounded-md py-[7px] pr-[7px] pl-4 text-14 inset-ring',
      TONES[tone].look,
      className,
    )}
    {...rest}
  >
    <Icon name={icon} size={16} />
    <p className="min-w-0 flex-1 text-ink-2">
      <strong className="font-semibold text-ink-1">{title}</strong> {children}
    </p>
    {action}
    {onClose && (
      <Button
        size="icon-sm"
        variant="ghost"
        aria-label={PIECES_COPY.notice.close}
        title={PIECES_COPY.notice.close}
        onClick={onClose}
      >
        <Icon name="x" />
      </Button>
    )}
  </div>
)
