import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { GLYPHS, type GlyphShape } from './icon-glyphs.ts'

export type IconName = keyof typeof GLYPHS
export type IconSize = 10 | 11 | 12 | 13 | 14 | 15 | 16 | 18 | 20 | 22 | 24 | 28 | 36

export const GLYPH_VIEW_BOX = '0 0 24 24'
export const GLYPH_STROKE_WIDTH = 1.6
export const ICON_DEFAULT_SIZE = 18

/** Checks icon names that come from data. */
export const isIconName = (value: unknown): value is IconName =>
  typeof value === 'string' && Object.hasOwn(GLYPHS, value)

type IconProps = Omit<ComponentProps<'svg'>, 'name'> & {
  name: IconName
  size?: IconSize
  filled?: boolean
  /** The accessible name. Without it, the icon is decorative. */
  title?: string
}

export function Icon({
  name,
  size = ICON_DEFAULT_SIZE,
  filled = false,
  title,
  className,
  ...rest
}: IconProps) {
  const shapes: GlyphShape[] = isIconName(name) ? GLYPHS[name] : GLYPHS.circle
  return (
    <svg
      data-slot="icon"
      data-icon={name}
      viewBox={GLYPH_VIEW_BOX}
      width={size}
      height={size}
      fill={filled ? 'currentColor' : 'none'}
      stroke={filled ? 'none' : 'currentColor'}
      strokeWidth={GLYPH_STROKE_WIDTH}
      strokeLinecap="round"
      strokeLinejoin="round"
      focusable="false"
      {...(title ? { role: 'img', 'aria-label': title } : { 'aria-hidden': true })}
      className={cn('inline-block shrink-0 align-middle', className)}
      {...rest}
    >
      {title && <title>{title}</title>}
      {shapes.map((shape, index) => (
        <Shape key={index} shape={shape} />
      ))}
    </svg>
  )
}

export function Shape({ shape }: { shape: GlyphShape }) {
  switch (shape.tag) {
    case 'path':
      return <path d={shape.d} {...(shape.solid && { fill: 'currentColor', stroke: 'none' })} />
    case 'circle':
      return <circle cx={shape.cx} cy={shape.cy} r={shape.r} />
    case 'rect':
      return (
        <rect x={shape.x} y={shape.y} width={shape.width} height={shape.height} rx={shape.rx} />
      )
  }
}
