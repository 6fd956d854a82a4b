import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { type Tone, toneSoftClass } from './tones.ts'

/** "overlay" is for badges on top of a picture or a video. */
export type BadgeTone = Tone | 'overlay'
export type BadgeShape = 'tag' | 'pill'

const SHAPES: Record<BadgeShape, string> = {
  tag: 'h-5 rounded-xs px-[7px]',
  pill: 'h-[22px] rounded-pill px-2',
}

const PILL_RINGS: Record<BadgeTone, string> = {
  neutral: 'bg-transparent inset-ring-line-3',
  blue: 'inset-ring-blue-line',
  green: 'inset-ring-green-line',
  amber: 'inset-ring-amber-line',
  red: 'inset-ring-red-line',
  purple: 'inset-ring-purple-line',
  gold: 'inset-ring-gold-line',
  violet: 'inset-ring-violet-line',
  cyan: 'inset-ring-cyan-line',
  pink: 'inset-ring-pink-line',
  coral: 'inset-ring-coral-line',
  overlay: 'inset-ring-white/28',
}

export const badgeVariants = (
  tone: BadgeTone = 'neutral',
  shape: BadgeShape = 'tag',
  className?: string,
) =>
  cn(
    'inline-flex shrink-0 items-center gap-1 text-11 font-medium whitespace-nowrap tabular-nums [&_svg]:size-3',
    tone === 'overlay' ? 'bg-black/55 text-white' : toneSoftClass(tone),
    SHAPES[shape],
    shape === 'pill' && ['inset-ring', PILL_RINGS[tone]].join(' '),
    className,
  )

type BadgeProps = ComponentProps<'span'> & { tone?: BadgeTone; shape?: BadgeShape }

export const Badge = ({ tone = 'neutral', shape = 'tag', className, ...rest }: BadgeProps) => (
  <span
    data-slot="badge"
    data-tone={tone}
    data-variant={shape}
    className={badgeVariants(tone, shape, className)}
    {...rest}
  />
)
