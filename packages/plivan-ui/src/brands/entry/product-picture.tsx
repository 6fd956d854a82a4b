import { useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { cn } from '../../lib/cn.ts'
import type { CreativeProduct } from './creative-product.ts'

/** The background for cut-out product pictures, light enough for dark products. */
export const PICTURE_GROUND = 'bg-[#e9e5de]'

type Pictured = Pick<CreativeProduct, 'name' | 'imageUrl'>

interface ProductPictureProps {
  product: Pictured
  /** A picture on this device, shown while the product has none. */
  previewUrl?: string | null | undefined
  /** "row" is for small pictures in a line of text. */
  size?: 'tile' | 'row'
}

/** Fills its box with the product's picture, or with an icon if there is none. */
export function ProductPicture({ product, previewUrl, size = 'tile' }: ProductPictureProps) {
  const [failed, setFailed] = useState<string>()
  const src = product.imageUrl ?? previewUrl
  if (!src || src === failed) {
    return (
      <span
        title={product.name}
        className="flex size-full items-center justify-center bg-glass-1 text-ink-4"
      >
        <Icon name="package" size={size === 'tile' ? 24 : 14} />
      </span>
    )
  }
  return (
    <CdnImg
      src={src}
      alt={product.name}
      drawn="fluid"
      draggable={false}
      className={cn('block size-full object-cover', PICTURE_GROUND)}
      onError={() => setFailed(src)}
    />
  )
}

/** The product's picture in a list. */
export const ProductArt = ({ product }: { product: Pictured }) => (
  <span className="flex size-11 shrink-0 items-center justify-center overflow-hidden rounded-sm bg-glass-1 text-ink-4">
    {product.imageUrl ? (
      <CdnImg
        src={product.imageUrl}
        alt=""
        drawn={44}
        className={cn('size-full object-cover', PICTURE_GROUND)}
      />
    ) : (
      <Icon name="package" size={20} />
    )}
  </span>
)
