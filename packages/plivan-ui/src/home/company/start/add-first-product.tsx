import { AddProductDialog, type ProductToAdd } from '../../../brands/entry/add-product-dialog.tsx'
import { useProducts } from '../../../brands/entry/use-products.ts'
import { addProductGroup } from '../../../campaigns/entry/product-group.ts'

interface AddFirstProductProps {
  open: boolean
  onClose: () => void
}

/** Adds the shop's first product without leaving Home, which completes its step. */
export function AddFirstProduct(props: AddFirstProductProps) {
  const { products, addProduct } = useProducts()

  async function add({ input, price }: ProductToAdd) {
    const product = await addProduct(input)
    // Not awaited: the product's ads can be made before it has a campaign group.
    void addProductGroup(product, price)
    return product
  }

  return <AddProductDialog {...props} products={products} onAdd={add} />
}
