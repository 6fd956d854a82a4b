import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { MARKETING_ICON_SVG, MARKS } from './marks-pictures.ts'

type SocialMarkProps = Omit<ComponentProps<'img'>, 'name'> & {
  name: keyof typeof MARKS
  size?: 20 | 30
  /** The accessible name. Without it, the mark is decorative. */
  title?: string
}

export const SocialMark = ({
  name,
  size = 30,
  title = '',
  className,
  ...rest
}: SocialMarkProps) => (
  <img
    data-slot="social-mark"
    data-mark={name}
    src={MARKS[name]}
    alt={title}
    width={size}
    height={size}
    draggable={false}
    // TikTok's mark is white and would be lost on a light page.
    className={cn('block shrink-0', name === 'tiktok' && 'light:invert', className)}
    {...rest}
  />
)

type ProductIconProps = ComponentProps<'img'> & { size: 30 | 40 }

export const ProductIcon = ({ size, className, ...rest }: ProductIconProps) => (
  <img
    data-slot="product-icon"
    src={MARKETING_ICON_SVG}
    alt=""
    width={size}
    height={size}
    draggable={false}
    className={cn('block shrink-0', className)}
    {...rest}
  />
)
