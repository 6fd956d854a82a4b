import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { type Tone, toneFillClass } from '../look/tones.ts'

type StatusDotProps = ComponentProps<'span'> & {
  tone?: Tone
  /** Makes a green dot pulse while work is in progress. */
  live?: boolean
  label?: string
}

export const StatusDot = ({
  tone = 'neutral',
  live = false,
  label,
  className,
  ...rest
}: StatusDotProps) => (
  <span
    data-slot="status-dot"
    data-tone={tone}
    {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    className={cn(
      'inline-block size-[7px] shrink-0 rounded-pill',
      toneFillClass(tone),
      live && tone === 'green' && 'animate-live text-green',
      className,
    )}
    {...rest}
  />
)
