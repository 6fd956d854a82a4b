import { useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import type { CreativeProduct } from '../entry/creative-product.ts'
import { useFreshProducts, type useProducts } from '../entry/use-products.ts'
import { usedLastSlugs } from '../entry/used-products.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { AddCard } from './add-card.tsx'
import { ProductCard } from './product-card.tsx'

const COPY = PRODUCTS_COPY.choose

interface ProductCardsProps {
  catalogue: ReturnType<typeof useProducts>
  attached: readonly string[]
  onUse: (product: CreativeProduct) => void
  onAdd: (photo?: File) => void
}

export function ProductCards({ catalogue, attached, onUse, onAdd }: ProductCardsProps) {
  const { state, error, errorCode, products, find, reload } = catalogue
  useFreshProducts()
  // Keeps the order stable while the operator looks for a product.
  const [usedLast] = useState(ownUsedLast)
  const [pickedSlug, setPickedSlug] = useState('')
  const picked = find(pickedSlug)

  return (
    <>
      <div
        role="group"
        aria-label={COPY.title}
        data-slot="product-cards"
        className="-mx-6 -mt-1.5 -mb-5 grid h-[470px] scroll-py-1.5 [scrollbar-gutter:stable] auto-rows-max grid-cols-5 gap-x-3.5 gap-y-4 overflow-y-auto py-1.5 pr-4 pl-6 max-sm:grid-cols-2 [@media(max-height:760px)]:h-[420px]"
      >
        <AddCard onAdd={onAdd} />
        {state === 'loading' && Array.from({ length: 10 }, (_, at) => <CardSkeleton key={at} />)}
        {state === 'error' ? (
          <ErrorState
            title={COPY.loadFailed}
            message={error}
            code={errorCode}
            onRetry={() => void reload()}
            retryLabel={COPY.retry}
            className="col-span-4 h-fit"
          />
        ) : (
          inOrder(products, usedLast).map((product) => (
            <ProductCard
              key={product.slug}
              product={product}
              picked={product === picked}
              attached={attached.includes(product.slug)}
              onPick={setPickedSlug}
              onUse={onUse}
            />
          ))
        )}
      </div>
      <DialogFooter className="-mx-6 mt-0 -mb-2 px-6 pt-4 shadow-hairline-t">
        <DialogClose asChild>
          <Button variant="ghost">{PRODUCTS_COPY.cancel}</Button>
        </DialogClose>
        <Button variant="primary" disabled={!picked} onClick={() => picked && onUse(picked)}>
          <span className="max-w-80 truncate">
            {picked ? COPY.namedUse(picked.name) : COPY.use}
          </span>
        </Button>
      </DialogFooter>
    </>
  )
}

function ownUsedLast() {
  const { tickets, session } = usePlivan.getState()
  return usedLastSlugs(Object.values(tickets), session?.user?.id)
}

function inOrder(products: readonly CreativeProduct[], first: readonly string[]) {
  const placeOf = ({ slug }: CreativeProduct) => {
    const place = first.indexOf(slug)
    return place < 0 ? first.length : place
  }
  return products.toSorted((one, other) => placeOf(one) - placeOf(other))
}

const CardSkeleton = () => (
  <div className="flex flex-col gap-2">
    <Skeleton className="aspect-square w-full rounded-md" />
    <Skeleton className="h-3.5 w-4/5" />
    <Skeleton className="h-3 w-1/2" />
  </div>
)
