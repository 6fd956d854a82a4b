import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { type Tone, toneSoftClass } from '../look/tones.ts'

const SIZES = {
  36: 'size-9 rounded-10 text-12 [&_svg]:size-[18px]',
  32: 'size-8 rounded-sm text-12 [&_svg]:size-4',
  30: 'size-[30px] rounded-sm text-12 [&_svg]:size-[15px]',
  28: 'size-7 rounded-7 text-11 [&_svg]:size-3.5',
}

type TileIconProps = ComponentProps<'span'> & { tone?: Tone; size?: keyof typeof SIZES }

/** A square tile with an icon or a letter, at the start of rows and dialogs. */
export const TileIcon = ({ tone = 'neutral', size = 36, className, ...rest }: TileIconProps) => (
  <span
    data-slot="tile-icon"
    data-tone={tone}
    className={cn(
      'inline-flex shrink-0 items-center justify-center font-semibold',
      toneSoftClass(tone),
      tone === 'neutral' && 'inset-shadow-edge',
      SIZES[size],
      className,
    )}
    {...rest}
  />
)
