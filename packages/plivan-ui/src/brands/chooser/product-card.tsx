import type { KeyboardEvent } from 'react'
import { Tick } from '../../kit/buttons/tick.tsx'
import { cn } from '../../lib/cn.ts'
import type { CreativeProduct } from '../entry/creative-product.ts'
import { photoCountOf } from '../entry/photo-count.ts'
import { ProductPicture } from '../entry/product-picture.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { walkCards } from './card-keys.ts'

const COPY = PRODUCTS_COPY.choose

interface ProductCardProps {
  product: CreativeProduct
  picked: boolean
  /** The product is already attached, so it cannot be chosen again. */
  attached: boolean
  onPick: (slug: string) => void
  onUse: (product: CreativeProduct) => void
}

/** A click picks the product; a double click uses it immediately. */
export function ProductCard({ product, picked, attached, onPick, onUse }: ProductCardProps) {
  const { slug, name, imageUrl } = product

  function onKeyDown(event: KeyboardEvent<HTMLButtonElement>) {
    if (event.key !== 'Enter') return walkCards(event)
    event.preventDefault()
    onUse(product)
  }

  return (
    <button
      type="button"
      data-card
      aria-pressed={picked}
      disabled={!imageUrl || attached}
      title={imageUrl ? name : COPY.noPhotoTitle}
      onClick={() => onPick(slug)}
      onDoubleClick={() => onUse(product)}
      onKeyDown={onKeyDown}
      className="group flex min-w-0 flex-col rounded-md text-left outline-none disabled:opacity-40"
    >
      <span
        className={cn(
          'relative mb-1.5 block aspect-square w-full rounded-md ring-offset-2 ring-offset-bg-4',
          'group-focus-visible:ring-2 group-focus-visible:ring-focus',
          picked && 'ring-2 ring-blue',
        )}
      >
        <span className="absolute inset-0 overflow-hidden rounded-md shadow-edge">
          <ProductPicture product={product} />
        </span>
        {picked && <Tick size="lg" className="absolute top-2 right-2" />}
      </span>
      <span className={cn('line-clamp-2 text-13 text-ink-1', picked && 'font-semibold')}>
        {name}
      </span>
      <span className="text-12 text-ink-3">{cardLine(product, attached)}</span>
    </button>
  )
}

function cardLine(product: CreativeProduct, attached: boolean) {
  if (attached) return COPY.attached
  if (!product.imageUrl) return COPY.noPhoto
  const photos = photoCountOf(product)
  return photos === undefined ? null : COPY.photos(photos)
}
