import type { Product } from '@plivan/contract/records/product.ts'
import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { DeleteDialog } from '../../work/answers/delete-dialog.tsx'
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
  const { slug, name } = product
  const [asked, setAsked] = useState<{ id: string; name: string } | null>(null)

  async function remove(id: string) {
    onBusy(true)
    try {
      await useProductsStore.getState().remove(id)
    } finally {
      onBusy(false)
    }
  }

  return (
    <>
      <Button
        type="button"
        variant="danger"
        disabled={busy}
        onClick={() => setAsked({ id: slug, name })}
      >
        {COPY.button}
      </Button>
      <DeleteDialog
        thing={asked}
        copy={COPY}
        source="settings_product_delete"
        remove={remove}
        onClose={() => setAsked(null)}
        onDeleted={onRemoved}
      />
    </>
  )
}
