import type { Product } from '@plivan/contract/records/product.ts'

export const collapsed = (name: string) => name.replace(/\s+/g, ' ').trim()

const keyOf = (name: string) => collapsed(name).toLowerCase()

/** Finds a product by its name, ignoring capitals and extra spaces. */
export const productNamed = <One extends Pick<Product, 'name'>>(
  products: readonly One[],
  name: string,
) => products.find((product) => keyOf(product.name) === keyOf(name))
