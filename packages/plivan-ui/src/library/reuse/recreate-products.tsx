import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { useProducts } from '../../brands/entry/use-products.ts'
import { Tick } from '../../kit/buttons/tick.tsx'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { cn } from '../../lib/cn.ts'
import { REUSE_COPY } from './reuse-copy.ts'
import { recreateChoices } from './reuse-tickets.ts'

const COPY = REUSE_COPY.recreate

interface RecreateProductsProps {
  item: LibraryItem
  /** The slug of the selected product, or empty. */
  picked: string
  disabled: boolean
  onPick: (slug: string) => void
}

export function RecreateProducts({ item, picked, disabled, onPick }: RecreateProductsProps) {
  const [query, setQuery] = useState('')
  const { state, error, products, reload } = useProducts()
  const choices = recreateChoices(products, item, query)

  function search(words: string) {
    setQuery(words)
    // Deselects a product that the search hides, because the order button does not name it.
    const isShown = recreateChoices(products, item, words).some(({ slug }) => slug === picked)
    if (picked && !isShown) onPick('')
  }

  return (
    <div className="flex flex-col gap-3">
      <InputGroup icon={<Icon name="search" />}>
        <Input
          type="search"
          value={query}
          aria-label={COPY.search}
          placeholder={COPY.search}
          onChange={(event) => search(event.currentTarget.value)}
        />
      </InputGroup>
      <div
        role="group"
        aria-label={COPY.products}
        className="-mx-6 grid h-76 [scrollbar-gutter:stable] auto-rows-max grid-cols-4 gap-3 overflow-y-auto py-1 pr-4 pl-6"
      >
        {state === 'loading' &&
          Array.from({ length: 8 }, (_, at) => (
            <Skeleton key={at} className="aspect-square rounded-md" />
          ))}
        {state === 'error' && (
          <ErrorState
            title={COPY.loadFailed}
            message={error}
            retryLabel={COPY.retry}
            onRetry={() => void reload()}
            className="col-span-4"
          />
        )}
        {choices.map((product) => (
          <ProductChoice
            key={product.slug}
            product={product}
            picked={product.slug === picked}
            disabled={disabled}
            onPick={onPick}
          />
        ))}
        {choices.length === 0 && state !== 'loading' && state !== 'error' && (
          <p className="col-span-4 text-13 text-ink-3">
            {query.trim() ? COPY.noneFound : COPY.noProducts}
          </p>
        )}
      </div>
    </div>
  )
}

interface ProductChoiceProps {
  product: CreativeProduct
  picked: boolean
  disabled: boolean
  onPick: (slug: string) => void
}

const ProductChoice = ({ product, picked, disabled, onPick }: ProductChoiceProps) => (
  <button
    type="button"
    aria-pressed={picked}
    disabled={disabled}
    onClick={() => onPick(product.slug)}
    className="group min-w-0 rounded-md text-left outline-none disabled:opacity-40"
  >
    <span
      className={cn(
        'relative mb-1.5 grid aspect-square place-items-center rounded-md bg-glass-1 text-ink-4 ring-offset-2 ring-offset-bg-4 group-focus-visible:ring-2 group-focus-visible:ring-focus',
        picked && 'ring-2 ring-blue',
      )}
    >
      {product.imageUrl ? (
        <CdnImg
          src={product.imageUrl}
          alt=""
          drawn={180}
          className="absolute inset-0 size-full rounded-md object-cover"
        />
      ) : (
        <Icon name="tag" />
      )}
      {picked && <Tick size="lg" className="absolute top-2 right-2" />}
    </span>
    <span className={cn('line-clamp-2 text-13 text-ink-1', picked && 'font-semibold')}>
      {product.name}
    </span>
  </button>
)
