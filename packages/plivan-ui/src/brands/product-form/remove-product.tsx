import type { Product } from '@plivan/contract/records/product.ts'
import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import {
  AlertDialog,
  AlertDialogAction,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogHeader,
  AlertDialogTitle,
  AlertDialogTrigger,
} from '../../kit/layers/alert-dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { useProductsStore } from '../entry/products-store.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'

const COPY = PRODUCTS_COPY.remove

interface RemoveProductProps {
  product: Pick<Product, 'slug' | 'name'>
  busy: boolean
  onBusy: (busy: boolean) => void
  onRemoved: () => void
}

/** Deletes the product once the operator has confirmed it. */
export function RemoveProduct({ product, busy, onBusy, onRemoved }: RemoveProductProps) {
  const [confirming, setConfirming] = useState(false)
  const { slug, name } = product

  async function remove() {
    if (busy) return
    onBusy(true)
    try {
      await useProductsStore.getState().remove(slug)
      toast.success(COPY.done(name))
      setConfirming(false)
      onRemoved()
    } catch (error) {
      showFailure(error, 'settings_product_delete', COPY.failed)
    }
    onBusy(false)
  }

  return (
    <AlertDialog open={confirming} onOpenChange={(open) => !busy && setConfirming(open)}>
      <AlertDialogTrigger asChild>
        <Button type="button" variant="danger" disabled={busy}>
          {COPY.button}
        </Button>
      </AlertDialogTrigger>
      <AlertDialogContent>
        <AlertDialogHeader>
          <AlertDialogTitle>{COPY.title(name)}</AlertDialogTitle>
          <AlertDialogDescription>{COPY.about}</AlertDialogDescription>
        </AlertDialogHeader>
        <AlertDialogFooter>
          <AlertDialogCancel disabled={busy}>{PRODUCTS_COPY.cancel}</AlertDialogCancel>
          <AlertDialogAction
            variant="danger-solid"
            disabled={busy}
            onClick={(event) => {
              // It closes once the product is gone.
              event.preventDefault()
              void remove()
            }}
          >
            <LoadingButton isLoading={busy} loadingText={COPY.deleting}>
              {COPY.confirm}
            </LoadingButton>
          </AlertDialogAction>
        </AlertDialogFooter>
      </AlertDialogContent>
    </AlertDialog>
  )
}
