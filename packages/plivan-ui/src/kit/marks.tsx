import { cn } from '../lib/cn.ts'
import { MARKETING_ICON_SVG, MARKS } from './marks-pictures.ts'

type SocialMarkProps = {
  name: keyof typeof MARKS
  size?: 20 | 30
  /** Without one the mark is decoration. */
  title?: string
  className?: string
}

export const SocialMark = ({ name, size = 30, title = '', className }: SocialMarkProps) => (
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
  />
)

export const ProductIcon = ({ size, className }: { size: 30 | 40; className?: string }) => (
  <img
    data-slot="product-icon"
    src={MARKETING_ICON_SVG}
    alt=""
    width={size}
    height={size}
    draggable={false}
    className={cn('block shrink-0', className)}
  />
)
