import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { useDiscardQuestion } from '../../kit/layers/discard-question.tsx'
import { eventBarrier } from '../../kit/layers/event-barrier.ts'
import { AddProductForm } from '../product-form/add-product-form.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'
import type { CreativeProduct } from './creative-product.ts'
import type { NewProduct } from './new-product.ts'

const COPY = PRODUCTS_COPY.add

/** What the operator entered about a new product. */
export interface ProductToAdd {
  /** Passed to the store's `add`. */
  input: NewProduct
  /** In the main unit of its currency, or null when none was given. */
  price: number | null
  /** The uploaded photo. Once the product is added, the page owns the preview's URL. */
  photo: { uploadId: string; name: string; previewUrl: string } | null
}

export interface AddProductOptions {
  /** The existing products, whose names cannot be used again. */
  products: readonly CreativeProduct[]
  /** Adds the product. The dialog stays open when this resolves to undefined. */
  onAdd: (product: ProductToAdd) => Promise<CreativeProduct | undefined>
  /** A photo that was dropped before the dialog opened. */
  initialFile?: File | undefined
  requirePhoto?: boolean
  /** Returns the message that confirms the added product. */
  addedMessage?: (name: string) => string
  /** A creative of the Library that becomes the product's picture. */
  render?: Pick<LibraryItem, 'id' | 'url' | 'posterUrl'>
}

type AddProductDialogProps = AddProductOptions & { open: boolean; onClose: () => void }

export function AddProductDialog({ open, onClose, ...options }: AddProductDialogProps) {
  const [adding, setAdding] = useState(false)
  const { region, leave, close, question } = useDiscardQuestion(COPY.discardTitle, onClose)
  return (
    <>
      <Dialog open={open} onOpenChange={() => !adding && leave()}>
        <DialogContent
          size="lg"
          closeLabel={PRODUCTS_COPY.close}
          data-testid="add-product"
          // A click outside the dialog must not discard the typed text.
          onInteractOutside={(event) => event.preventDefault()}
          {...eventBarrier}
          {...region}
        >
          <DialogHeader>
            <DialogTitle>{COPY.title}</DialogTitle>
            <DialogDescription>{COPY.about}</DialogDescription>
          </DialogHeader>
          <AddProductForm {...options} adding={adding} onAdding={setAdding} onClose={close} />
        </DialogContent>
      </Dialog>
      {question}
    </>
  )
}
