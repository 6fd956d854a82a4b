import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

const FILLS = { blue: 'bg-blue', amber: 'bg-amber', red: 'bg-red' }
const TRACKS = { md: 'h-1', lg: 'h-2' }

type ProgressProps = ComponentProps<'div'> & {
  value: number
  max?: number
  tone?: keyof typeof FILLS
  size?: keyof typeof TRACKS
  label?: string
}

export function Progress({
  value,
  max = 100,
  tone = 'blue',
  size = 'md',
  label,
  className,
  ...rest
}: ProgressProps) {
  const percent = percentOf(value, max)
  return (
    <div
      data-slot="progress"
      data-tone={tone}
      data-size={size}
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      className={cn('w-full overflow-hidden rounded-pill bg-glass-3', TRACKS[size], className)}
      {...rest}
    >
      <div
        data-slot="progress-fill"
        className={cn(
          'h-full rounded-pill transition-[width] duration-container ease-fast motion-reduce:transition-none',
          FILLS[tone],
        )}
        style={{ width: `${percent}%` }}
      />
    </div>
  )
}

/** Returns a whole percentage from 0 to 100, and 0 when `max` is 0. */
export const percentOf = (value: number, max: number) =>
  max > 0 && value > 0 ? Math.round(Math.min(value / max, 1) * 100) : 0
