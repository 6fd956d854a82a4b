import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { AiMark } from '../look/ai-mark.tsx'
import { Icon, type IconName } from '../look/icon.tsx'
import type { Tone } from '../look/tones.ts'

/** A muted line below a card or a list. */
export const Note = ({ className, ...rest }: ComponentProps<'p'>) => (
  <p data-slot="note" className={cn('text-13 text-ink-3', className)} {...rest} />
)

type AiNoteProps = ComponentProps<'div'> & { tone?: Tone; size?: 'sm' | 'md' }

export const AiNote = ({
  tone = 'blue',
  size = 'md',
  className,
  children,
  ...rest
}: AiNoteProps) => (
  <div
    data-slot="ai-note"
    data-tone={tone}
    data-size={size}
    className={cn(
      'flex min-w-0 items-start text-ink-1',
      size === 'sm' ? 'gap-2 text-13' : 'gap-2.5 text-14',
      className,
    )}
    {...rest}
  >
    <AiMark tone={tone} />
    <div className="min-w-0 flex-1">{children}</div>
  </div>
)

type EvidenceProps = { icon: IconName; children?: ReactNode }

/** A fact that supports a statement. */
export const Evidence = ({ icon, children }: EvidenceProps) => (
  <div data-slot="evidence" className="flex items-start gap-2 text-13 text-ink-2">
    <Icon name={icon} size={16} className="mt-px text-ink-3" />
    <span className="min-w-0">{children}</span>
  </div>
)
