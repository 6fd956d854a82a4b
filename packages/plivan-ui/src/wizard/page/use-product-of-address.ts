import { useEffect, useRef } from 'react'
import { useNavigate, useParams } from 'react-router'
import type { useProducts } from '../../brands/entry/use-products.ts'
import { ROUTES } from '../../core/routes.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { usePlivanWizard } from '../state/wizard-store.ts'

/** Starts a plan for the product in the address, once. */
export function useProductOfAddress({ state, products, find }: ReturnType<typeof useProducts>) {
  const { productId } = useParams()
  const navigate = useNavigate()
  // The page may render again before the address has changed.
  const begun = useRef<string>(undefined)
  useEffect(() => {
    if (productId === undefined) {
      begun.current = undefined
      return
    }
    if (productId === begun.current || state === 'loading') return
    begun.current = productId
    const product = find(productId) ?? productByFixtureId(products, productId)
    if (product) usePlivanWizard.getState().startWith(product)
    else if (state !== 'error') toast(PLIVAN_COPY.product.gone)
    void navigate(ROUTES.plivan, { replace: true })
  }, [productId, state, products, find, navigate])
}

/**
 * The sample shop's product ids are "p-1", "p-2" and so on. They are read as positions in the list.
 */
function productByFixtureId<Product>(products: readonly Product[], id: string) {
  const number = /^p-(\d+)$/.exec(id)?.[1]
  return products[Number(number) - 1]
}
