import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { api } from '../../core/api/api.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

const COPY = LIBRARY_COPY.card

/** Assigns an item to a product, so that it can be found under that product. */
export function useAddProduct({ id, name }: LibraryItem, onChanged: (item: LibraryItem) => void) {
  const [choosing, choose] = useState(false)
  const [adding, setAdding] = useState(false)

  async function add(product: { slug: string; name: string }) {
    setAdding(true)
    try {
      onChanged(await api.library.setProduct(id, product.slug))
      toast.success(COPY.productAdded(name, product.name))
    } catch (error) {
      showFailure(error, 'library_add_product', COPY.productFailed)
    }
    setAdding(false)
  }

  return {
    choosing,
    choose,
    adding,
    add: (product: { slug: string; name: string }) => void add(product),
  }
}
