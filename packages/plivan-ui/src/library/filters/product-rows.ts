import { LIBRARY_PRODUCT_NONE, type LibraryFacets } from '@plivan/contract/records/library-query.ts'

interface Known {
  slug: string
  name: string
  imageUrl: string | null
}

export interface ProductRow extends Known {
  /** Null if there is no count. */
  count: number | null
}

/** The rows of the product filter: the products that the server has counted, and the selected ones. */
export function productRows(
  products: readonly Known[],
  facets: Pick<LibraryFacets, 'products' | 'type'> | null,
  selected: readonly string[],
): ProductRow[] {
  const rowOf = (slug: string, count: number | null): ProductRow => {
    const known = products.find((product) => product.slug === slug)
    return { slug, name: known?.name.trim() || slug, imageUrl: known?.imageUrl ?? null, count }
  }
  // Some servers count neither products nor types.
  if (!facets || (facets.products.length === 0 && !facets.type)) {
    return products.map(({ slug }) => rowOf(slug, null))
  }
  const counted = facets.products.map(({ id, name, imageUrl, count }) => {
    const row = rowOf(id, count)
    return { ...row, name: name.trim() || row.name, imageUrl: imageUrl ?? row.imageUrl }
  })
  const missing = selected.filter(
    (slug) => slug !== LIBRARY_PRODUCT_NONE && !counted.some((row) => row.slug === slug),
  )
  return [...counted, ...missing.map((slug) => rowOf(slug, 0))]
}
