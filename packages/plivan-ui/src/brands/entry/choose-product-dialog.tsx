import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { eventBarrier } from '../../kit/layers/event-barrier.ts'
import { ProductCards } from '../chooser/product-cards.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { AddProductDialog } from './add-product-dialog.tsx'
import type { CreativeProduct } from './creative-product.ts'
import { useProducts } from './use-products.ts'

const COPY = PRODUCTS_COPY.choose
const NONE: readonly string[] = []

interface ChooseProductDialogProps {
  open: boolean
  onClose: () => void
  onPick: (product: CreativeProduct) => void
  /** The slugs of products that are already attached, which cannot be chosen again. */
  attached?: readonly string[]
}

/** Picks one product of the catalogue, or adds it first. */
export function ChooseProductDialog(props: ChooseProductDialogProps) {
  const { open, onClose, onPick, attached = NONE } = props
  const catalogue = useProducts()
  const [adding, setAdding] = useState<{ file?: File | undefined }>()
  /** The new product, which is picked once the dialog that added it has closed. */
  const added = useRef<CreativeProduct>(undefined)

  function pick(product: CreativeProduct) {
    // Closes first, since an open dialog would take the focus back from the caller's field.
    flushSync(onClose)
    onPick(product)
  }

  function closeAdding() {
    setAdding(undefined)
    if (added.current?.imageUrl) pick(added.current)
    added.current = undefined
  }

  return (
    <>
      <Dialog open={open} onOpenChange={onClose}>
        <DialogContent
          size="lg"
          closeLabel={PRODUCTS_COPY.close}
          data-testid="choose-product"
          {...eventBarrier}
        >
          <DialogHeader>
            <DialogTitle>{COPY.title}</DialogTitle>
            <DialogDescription>{aboutCatalogue(catalogue)}</DialogDescription>
          </DialogHeader>
          <ProductCards
            catalogue={catalogue}
            attached={attached}
            onUse={pick}
            onAdd={(file) => setAdding({ file })}
          />
        </DialogContent>
      </Dialog>
      <AddProductDialog
        open={adding !== undefined}
        products={catalogue.products}
        initialFile={adding?.file}
        requirePhoto
        addedMessage={COPY.added}
        onAdd={async ({ input }) => (added.current = await catalogue.addProduct(input))}
        onClose={closeAdding}
      />
    </>
  )
}

function aboutCatalogue({ state, products }: ReturnType<typeof useProducts>) {
  switch (state) {
    case 'ready':
      return COPY.count(products.length)
    case 'loading':
      return COPY.loading
    case 'error':
      return COPY.loadFailed
    case 'empty':
    case 'unsupported':
      return COPY.none
  }
}
