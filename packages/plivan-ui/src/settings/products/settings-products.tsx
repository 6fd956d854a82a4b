import { useState } from 'react'
import { Link } from 'react-router'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { EditProductDialog } from '../../brands/entry/edit-product-dialog.tsx'
import { useProductsSearch } from '../../brands/entry/use-products-search.ts'
import { useFreshProducts, useProducts } from '../../brands/entry/use-products.ts'
import { ROUTES } from '../../core/routes.ts'
import { useEnterpriseModules } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { FilterSearch } from '../../kit/filters/filter-search.tsx'
import { Card, CardHeader, CardMeta, CardTitle } from '../../kit/layout/card.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { List } from '../../kit/tables/list.tsx'
import { RowsSkeleton } from '../../kit/tables/row.tsx'
import { LoadError } from '../parts/load-error.tsx'
import { SettingsView, ViewHead } from '../parts/settings-view.tsx'
import { ProductListRow } from './product-list-row.tsx'
import { filterProducts, newestFirst } from './product-list.ts'
import { SETTINGS_PRODUCTS_COPY as COPY } from './settings-products-copy.ts'

/** The products that the account sells. */
export function SettingsProducts() {
  useFreshProducts()
  const { state, products, error, errorCode, reload } = useProducts()

  function content() {
    switch (state) {
      case 'error':
        return (
          <LoadError
            title={COPY.loadFailed}
            message={error}
            code={errorCode}
            onRetry={() => void reload()}
          />
        )
      case 'unsupported':
        return (
          <EmptyState
            data-testid="settings-products-unsupported"
            icon={<Icon name="package" />}
            title={COPY.unsupportedTitle}
            description={COPY.unsupported}
          />
        )
      case 'empty':
        return (
          <EmptyState
            data-testid="settings-products-empty"
            icon={<Icon name="package" />}
            title={COPY.emptyTitle}
            description={COPY.empty}
            action={<AddLink main label={COPY.emptyAdd} testId="settings-products-empty-add" />}
          />
        )
      case 'loading':
      case 'ready':
        return <ProductsCard products={state === 'ready' ? products : null} />
    }
  }

  return (
    <SettingsView data-testid="settings-products" data-state={state}>
      <ViewHead title={COPY.title}>
        {state !== 'unsupported' && (
          <AddLink main={state !== 'empty'} label={COPY.add} testId="settings-products-add" />
        )}
      </ViewHead>
      {content()}
    </SettingsView>
  )
}

/** `main` makes this the primary button of the page. */
const AddLink = ({ main, label, testId }: { main: boolean; label: string; testId: string }) => (
  <Button asChild variant={main ? 'primary' : 'secondary'} data-testid={testId}>
    <Link to={ROUTES.plivanAdd}>
      <Icon name="plus" />
      {label}
    </Link>
  </Button>
)

/** Shows a placeholder while `products` is null. */
function ProductsCard({ products }: { products: readonly CreativeProduct[] | null }) {
  const company = useEnterpriseModules()
  const { typed, onTyped, input } = useProductsSearch()
  /** The product as it was when opened, because it may disappear from the list during editing. */
  const [edited, setEdited] = useState<CreativeProduct | null>(null)
  const found = products && filterProducts(newestFirst(products), typed)

  return (
    <Card data-testid="settings-products-card">
      <CardHeader className="min-h-[52px]">
        <CardTitle className="shrink-0">{COPY.listTitle}</CardTitle>
        {products && (
          <>
            <CardMeta className="ml-0 min-w-0 shrink truncate" data-testid="settings-products-meta">
              {[COPY.count(products.length), company && COPY.fromZorvelOs, COPY.meta]
                .filter(Boolean)
                .join(' · ')}
            </CardMeta>
            <FilterSearch
              ref={input}
              className="ml-auto"
              aria-label={COPY.search}
              value={typed}
              onValueChange={onTyped}
            />
          </>
        )}
      </CardHeader>
      <List data-testid="settings-products-list">
        {!found && <RowsSkeleton rows={3} />}
        {found?.map((product) => (
          <ProductListRow
            key={product.slug}
            product={product}
            onEdit={product.details && (() => setEdited(product))}
          />
        ))}
        {found?.length === 0 && (
          <div className="flex min-h-16 flex-wrap items-center gap-3 px-(--card-pad) text-13 text-ink-2">
            {COPY.nothingFound(typed.trim())}
            <Button size="sm" onClick={() => onTyped('')}>
              {COPY.clearSearch}
            </Button>
          </div>
        )}
      </List>
      <EditProductDialog
        product={edited?.details ? { ...edited, details: edited.details } : null}
        products={products ?? []}
        onClose={() => setEdited(null)}
      />
    </Card>
  )
}
