import { useState } from 'react'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Chip } from '../../kit/fields/chip.tsx'
import { FilterSearch } from '../../kit/filters/filter-search.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { RadioChip, RadioChips } from '../parts/radio-chip.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import type { WizardState } from '../state/wizard-state.ts'
import { ProductTile } from './product-tile.tsx'
import { productCategories } from './products-in-row.ts'

const COPY = PLIVAN_COPY.allProducts

interface AllProductsProps {
  products: readonly CreativeProduct[]
  /** The slug of the plan's product. */
  selected: string
  photos: WizardState['photos']
  onChoose: (product: CreativeProduct) => void
  onAdd: () => void
}

type ProductsDialogProps = AllProductsProps & { open: boolean; onClose: () => void }

export const ProductsDialog = ({
  open,
  onClose,
  onChoose,
  onAdd,
  ...list
}: ProductsDialogProps) => (
  <Dialog open={open} onOpenChange={onClose}>
    <DialogContent size="lg" closeLabel={COPY.close}>
      <DialogHeader>
        <DialogTitle>{COPY.title}</DialogTitle>
        <DialogDescription>{COPY.sub}</DialogDescription>
      </DialogHeader>
      <AllProducts
        {...list}
        onChoose={(product) => {
          onChoose(product)
          onClose()
        }}
        onAdd={() => {
          onClose()
          onAdd()
        }}
      />
      <DialogFooter>
        <Button variant="ghost" onClick={onClose}>
          {COPY.cancel}
        </Button>
      </DialogFooter>
    </DialogContent>
  </Dialog>
)

// Filter values that cannot clash with the name of a category.
const EVERY = '*'
const UNNAMED = ' '

const categoryOf = ({ category }: CreativeProduct) => category?.trim() || UNNAMED

/** The whole catalogue, with a filter if there are several categories. */
function AllProducts({ products, selected, photos, onChoose, onAdd }: AllProductsProps) {
  const { named, unnamed } = productCategories(products)
  const [shown, setShown] = useState(EVERY)
  const [search, setSearch] = useState('')
  const words = search.toLowerCase().split(/\s+/)
  const shownProducts = products.filter(
    (product) =>
      (shown === EVERY || categoryOf(product) === shown) &&
      words.every((word) => product.name.toLowerCase().includes(word)),
  )
  const choices = [
    { id: EVERY, label: PLIVAN_COPY.product.all(products.length) },
    ...named.map((name) => ({ id: name, label: name })),
    ...(unnamed ? [{ id: UNNAMED, label: COPY.others }] : []),
  ]
  return (
    <div className="flex min-h-0 flex-col gap-4">
      <FilterSearch
        value={search}
        onValueChange={setSearch}
        placeholder={COPY.search}
        className="w-full"
      />
      {named.length > 0 && (
        <RadioChips aria-label={COPY.title} value={shown} onValueChange={setShown}>
          {choices.map(({ id, label }) => (
            <RadioChip key={id} value={id} selected={id === shown}>
              {label}
            </RadioChip>
          ))}
        </RadioChips>
      )}
      <div className="-m-1 grid h-[min(440px,calc(100vh-374px))] min-h-60 grid-cols-5 content-start gap-x-3.5 gap-y-4 overflow-y-auto p-1 [--surface:var(--color-bg-4)] max-md:grid-cols-3">
        <Chip
          dashed
          icon={<Icon name="plus" />}
          onClick={onAdd}
          className="mb-6 h-auto justify-center rounded-md"
        >
          {COPY.add}
        </Chip>
        {shownProducts.length === 0 && (
          <p role="status" className="col-span-2 self-center pb-6 text-13 text-ink-3">
            {COPY.notFound(search.trim())}
          </p>
        )}
        {shownProducts.map((product) => (
          <ProductTile
            key={product.slug}
            product={product}
            on={product.slug === selected}
            previewUrl={photos[product.slug]?.previewUrl}
            onChoose={onChoose}
          />
        ))}
      </div>
    </div>
  )
}
