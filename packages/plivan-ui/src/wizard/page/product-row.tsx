import { useRef } from 'react'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import type { useProducts } from '../../brands/entry/use-products.ts'
import { Chip } from '../../kit/fields/chip.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { useBoxSize } from '../../kit/watch/box-size.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import type { WizardState } from '../state/wizard-state.ts'
import { ProductTile } from './product-tile.tsx'
import { productRowTiles, productsInRow } from './products-in-row.ts'

const COPY = PLIVAN_COPY.product

interface PlivanProductRowProps {
  catalogue: Pick<
    ReturnType<typeof useProducts>,
    'state' | 'products' | 'error' | 'errorCode' | 'reload'
  >
  /** The slug of the plan's product. */
  chosen: string
  photos: WizardState['photos']
  onChoose: (product: CreativeProduct) => void
  onAll: () => void
  onAdd: () => void
}

/** The shop's products, as many as fit in one row. */
export function PlivanProductRow(props: PlivanProductRowProps) {
  const { catalogue, chosen, photos, onChoose, onAll, onAdd } = props
  const { state, products, error, errorCode, reload } = catalogue
  const row = useRef<HTMLDivElement>(null)
  const tiles = productRowTiles(useBoxSize(row).width)
  const failed = state === 'error' && products.length === 0
  return (
    <div
      ref={row}
      role="group"
      aria-label={COPY.label}
      style={{ gridTemplateColumns: `repeat(${tiles + 1}, minmax(0, 1fr))` }}
      className="mb-4 grid gap-2.5"
    >
      {failed && (
        <ErrorState
          title={COPY.loadFailed}
          message={error}
          code={errorCode}
          retryLabel={COPY.retry}
          onRetry={() => void reload()}
          style={{ gridColumn: `span ${tiles}` }}
        />
      )}
      {state === 'loading' && products.length === 0
        ? Array.from({ length: tiles }, (_, at) => <TileSkeleton key={at} />)
        : productsInRow(products, chosen, tiles).map((product) => (
            <ProductTile
              key={product.slug}
              product={product}
              on={product.slug === chosen}
              previewUrl={photos[product.slug]?.previewUrl}
              onChoose={onChoose}
            />
          ))}
      <div className="flex flex-col gap-2 pb-6 *:h-auto *:flex-1 *:justify-start *:rounded-md">
        <Chip icon={<Icon name="grid" />} disabled={products.length === 0} onClick={onAll}>
          {COPY.all(products.length)}
        </Chip>
        <Chip dashed icon={<Icon name="plus" />} onClick={onAdd}>
          {COPY.add}
        </Chip>
      </div>
    </div>
  )
}

const TileSkeleton = () => (
  <div aria-hidden>
    <Skeleton className="aspect-4/3 rounded-md" />
    <Skeleton className="mt-2.5 mb-1 h-2.5 w-2/3 rounded-pill" />
  </div>
)
