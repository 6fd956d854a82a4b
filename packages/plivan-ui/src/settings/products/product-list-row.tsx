import { Link } from 'react-router'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { ProductArt } from '../../brands/entry/product-picture.tsx'
import { ROUTES } from '../../core/routes.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { ListRow } from '../../kit/tables/row.tsx'
import { cn } from '../../lib/cn.ts'
import { productLine } from './product-list.ts'
import { SETTINGS_PRODUCTS_COPY as COPY } from './settings-products-copy.ts'

interface ProductListRowProps {
  product: CreativeProduct
  /** Undefined if the product cannot be edited. */
  onEdit: (() => void) | undefined
}

/** Clicking the row opens the product for editing. */
export const ProductListRow = ({ product, onEdit }: ProductListRowProps) => (
  <ListRow
    data-testid="settings-product"
    data-product={product.slug}
    onSelect={onEdit}
    aria-label={onEdit && COPY.edit(product.name)}
    className={cn('group/product', product.isNew && 'animate-fade-in')}
    leading={<ProductArt product={product} />}
    title={
      <span className="flex items-center gap-2">
        <span className="truncate">{product.name}</span>
        {onEdit && (
          <Icon
            name="edit"
            size={14}
            className="text-ink-3 opacity-0 group-hover/product:opacity-100 group-focus-visible/product:opacity-100"
          />
        )}
      </span>
    }
    sub={productLine(product)}
    right={
      <Button asChild size="sm" variant="ai" data-testid="settings-product-make">
        <Link to={ROUTES.plivanProduct(product.slug)} aria-label={COPY.makeFor(product.name)}>
          <Icon name="sparkle" />
          {COPY.make}
        </Link>
      </Button>
    }
  />
)
