import type { CreativeProduct } from '../../../brands/entry/creative-product.ts'
import { useFreshProducts, useProducts } from '../../../brands/entry/use-products.ts'
import {
  DropdownMenuItem,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
} from '../../../kit/layers/menu.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { ProductThumb } from '../../parts/product-thumb.tsx'
import { PHOTO_PRODUCTS_COPY as COPY } from './products-copy.ts'

/** The texts that are shown instead of the products, by the state of the list. */
const NOTES: Partial<Record<string, string>> = {
  loading: COPY.loading,
  empty: COPY.empty,
  unsupported: COPY.unsupported,
}

interface ProductChoicesProps {
  /** The slug of the currently chosen product. */
  current: string | null
  onPick: (product: CreativeProduct) => void
}

/** The shop's products, in a menu. */
export function ProductChoices({ current, onPick }: ProductChoicesProps) {
  useFreshProducts()
  const { state, products, find, reload } = useProducts()
  if (state === 'error') {
    return (
      <>
        <DropdownMenuItem disabled>{COPY.failed}</DropdownMenuItem>
        <DropdownMenuItem
          onSelect={(event) => {
            event.preventDefault()
            void reload()
          }}
        >
          <Icon name="refresh" size={16} />
          {COPY.retry}
        </DropdownMenuItem>
      </>
    )
  }
  if (state !== 'ready') return <DropdownMenuItem disabled>{NOTES[state]}</DropdownMenuItem>
  const chosen = current === null ? undefined : find(current)
  return (
    <DropdownMenuRadioGroup value={chosen?.slug ?? ''}>
      {products.map((product) => (
        <DropdownMenuRadioItem
          key={product.slug}
          value={product.slug}
          onSelect={() => {
            if (product !== chosen) onPick(product)
          }}
        >
          <ProductThumb url={product.imageUrl} />
          <span className="truncate">{product.name}</span>
        </DropdownMenuRadioItem>
      ))}
    </DropdownMenuRadioGroup>
  )
}
