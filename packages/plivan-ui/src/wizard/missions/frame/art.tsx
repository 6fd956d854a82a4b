import type { ReactNode } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import { drawnArtClass } from '../../../kit/tiles/drawn-art.ts'
import { TilePicture } from '../../../kit/tiles/tile-picture.tsx'
import { cn } from '../../../lib/cn.ts'

const SIZES = {
  row: 'size-11 rounded-10',
  tile: 'size-12 rounded-10',
  wide: 'aspect-5/2 w-full rounded-md',
  portrait: 'aspect-9/16 w-full rounded-md',
}
export type ArtSize = keyof typeof SIZES

interface ArtProps {
  /** The name of a drawing, for a product without a picture. */
  art?: string
  src?: string | null
  size?: ArtSize
  dim?: boolean
  children?: ReactNode
}

/** A product's picture, or a placeholder if it has none. */
export function Art({ art, src, size = 'row', dim = false, children }: ArtProps) {
  const drawn = src ? undefined : drawnArtClass(art)
  const isSmall = size === 'row' || size === 'tile'
  return (
    <span
      aria-hidden
      className={cn(
        'relative flex shrink-0 items-center justify-center overflow-hidden bg-glass-2 text-ink-3 inset-shadow-edge',
        SIZES[size],
        drawn,
        dim && 'opacity-50 saturate-50',
      )}
    >
      {src ? (
        <TilePicture src={src} alt="" className="size-full object-cover" />
      ) : (
        !drawn && <Icon name="box" size={isSmall ? 18 : 16} />
      )}
      {children}
    </span>
  )
}
