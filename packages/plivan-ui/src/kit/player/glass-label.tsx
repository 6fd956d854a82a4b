import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { badgeVariants } from '../look/badge.tsx'

/** Black glass is for information, the other looks call for attention. */
const LOOKS = {
  glass: '',
  white: 'bg-white font-semibold text-[#15161b]',
  blue: 'bg-accent font-semibold',
  amber: 'bg-amber font-semibold text-on-amber',
}

const SIZES = {
  /** For tiles. */
  sm: '',
  /** For the stage of a player. */
  md: 'h-6 gap-1.5 rounded-6 px-2 text-12 [&_svg]:size-3.5',
}

export type GlassLabelLook = keyof typeof LOOKS

type GlassLabelProps = ComponentProps<'span'> & {
  look?: GlassLabelLook
  size?: keyof typeof SIZES
}

/** A label on top of a picture. It looks the same in the light and the dark theme. */
export const GlassLabel = ({
  look = 'glass',
  size = 'sm',
  className,
  ...rest
}: GlassLabelProps) => (
  <span
    data-slot="glass-label"
    data-look={look}
    className={badgeVariants('overlay', 'tag', cn(LOOKS[look], SIZES[size], className))}
    {...rest}
  />
)
