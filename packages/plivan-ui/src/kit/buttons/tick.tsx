import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'

const SIZES = {
  sm: { box: 'size-3.5', glyph: 10 },
  md: { box: 'size-[18px]', glyph: 11 },
  /** For ticks on top of pictures. */
  lg: { box: 'size-5', glyph: 12 },
} as const

/** Purple marks items that the service picked. */
const TONES = { blue: 'bg-blue', purple: 'bg-purple' }

type TickProps = ComponentProps<'span'> & {
  size?: keyof typeof SIZES
  tone?: keyof typeof TONES
}

/** Marks a chosen card. Hidden from screen readers, because the card itself says that it is chosen. */
export const Tick = ({ size = 'md', tone = 'blue', className, ...rest }: TickProps) => (
  <span
    data-slot="tick"
    aria-hidden
    className={cn(
      'grid shrink-0 animate-pop place-items-center rounded-pill text-white',
      SIZES[size].box,
      TONES[tone],
      className,
    )}
    {...rest}
  >
    <Icon name="check" size={SIZES[size].glyph} strokeWidth={3} />
  </span>
)
