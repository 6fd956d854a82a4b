import { type CreativeProduct, productBadge } from '../../brands/entry/creative-product.ts'
import { ProductPicture } from '../../brands/entry/product-picture.tsx'
import { Tick } from '../../kit/buttons/tick.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { cn } from '../../lib/cn.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const BADGES = { now: PLIVAN_COPY.product.added, new: PLIVAN_COPY.product.addedBefore }

interface ProductTileProps {
  product: CreativeProduct
  on: boolean
  previewUrl: string | undefined
  onChoose: (product: CreativeProduct) => void
}

export function ProductTile({ product, on, previewUrl, onChoose }: ProductTileProps) {
  const badge = productBadge(product)
  return (
    <button
      type="button"
      aria-pressed={on}
      title={product.name}
      onClick={() => onChoose(product)}
      className="group min-w-0 rounded-md text-left"
    >
      <span
        className={cn(
          'relative block aspect-4/3 overflow-hidden rounded-md bg-glass-1 transition-shadow duration-micro',
          on && 'shadow-[0_0_0_2px_var(--surface,var(--color-bg-2)),0_0_0_4px_var(--color-blue)]',
        )}
      >
        <ProductPicture product={product} previewUrl={previewUrl} />
        {badge && (
          <Badge className="absolute bottom-1.5 left-1.5 bg-white text-[#15161b]">
            {BADGES[badge]}
          </Badge>
        )}
        {on && <Tick size="lg" className="absolute top-1.5 right-1.5" />}
      </span>
      <span
        className={cn(
          'mt-1.5 block truncate text-13',
          on ? 'font-semibold text-ink-1' : 'text-ink-2 group-hover:text-ink-1',
        )}
      >
        {product.name}
      </span>
    </button>
  )
}
