import type { CreativeProduct } from '../../../brands/entry/creative-product.ts'
import { useProducts } from '../../../brands/entry/use-products.ts'
import { CdnImg } from '../../../kit/cdn-img.tsx'
import { Icon } from '../../../kit/icon.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../kit/menu.tsx'
import { cn } from '../../../lib/cn.ts'
import { TILE_PICTURE } from './attachment-tile.tsx'
import { COMPOSE_COPY } from './compose-copy.ts'
import { PRODUCT_PLACE } from './take-files.ts'

const COPY = COMPOSE_COPY.slot

interface ProductSlotProps {
  disabled: boolean
  onPhoto: () => void
  onProduct: (product: CreativeProduct) => void
}

/** The empty place of the product that a new chat is about. */
export function ProductSlot({ disabled, onPhoto, onProduct }: ProductSlotProps) {
  const { products } = useProducts()
  const pictured = products.filter(({ imageUrl }) => imageUrl !== null)
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        data-drop={PRODUCT_PLACE}
        disabled={disabled}
        title={COPY.hint}
        className={cn(
          'flex flex-col items-center justify-center gap-1.5 border border-dashed border-line-4 text-12 text-ink-3 transition-colors duration-micro',
          'hover:bg-glass-1 hover:text-ink-1 data-[state=open]:bg-glass-1',
          'group-data-[over=product]:border-transparent group-data-[over=product]:shadow-ring-select',
          TILE_PICTURE,
        )}
      >
        <Icon name="plus" />
        {COPY.label}
      </DropdownMenuTrigger>
      <DropdownMenuContent align="start" className="w-64">
        <DropdownMenuItem onSelect={onPhoto}>
          <Icon name="upload" size={16} />
          {COPY.photo}
        </DropdownMenuItem>
        {pictured.length > 0 && <DropdownMenuSeparator />}
        {pictured.map((product) => (
          <DropdownMenuItem key={product.slug} onSelect={() => onProduct(product)}>
            <CdnImg
              src={product.imageUrl ?? ''}
              alt=""
              drawn={24}
              loading="eager"
              className="size-6 shrink-0 rounded-6 bg-glass-2 object-cover"
            />
            <span className="truncate">{product.name}</span>
          </DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
