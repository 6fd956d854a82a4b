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
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { EditProductForm } from '../product-form/edit-product-form.tsx'
import type { EditableProduct } from '../product-form/product-patch.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'
import type { CreativeProduct } from './creative-product.ts'

const COPY = PRODUCTS_COPY.edit

interface EditProductDialogProps {
  /** Null closes the dialog. */
  product: EditableProduct | null
  products: readonly CreativeProduct[]
  onClose: () => void
}

export function EditProductDialog(props: EditProductDialogProps) {
  const { product, products, onClose } = props
  const [busy, setBusy] = useState(false)
  const shown = useLastShown(product)
  const { region, leave, close, question } = useDiscardQuestion(COPY.discardTitle, onClose)
  return (
    <>
      <Dialog open={product !== null} onOpenChange={() => !busy && leave()}>
        {shown && (
          <DialogContent
            size="lg"
            closeLabel={PRODUCTS_COPY.close}
            data-testid="edit-product"
            // A click outside the dialog must not discard the typed text.
            onInteractOutside={(event) => event.preventDefault()}
            {...eventBarrier}
            {...region}
          >
            <DialogHeader>
              <DialogTitle className="truncate">{COPY.title(shown.name)}</DialogTitle>
              <DialogDescription>{COPY.about}</DialogDescription>
            </DialogHeader>
            <EditProductForm
              key={shown.slug}
              product={shown}
              products={products}
              busy={busy}
              onBusy={setBusy}
              onClose={close}
            />
          </DialogContent>
        )}
      </Dialog>
      {question}
    </>
  )
}
