import { cleanSizes } from '../entry/new-product.ts'

/** The sizes together with the one that is being typed. */
export const sizesWithDraft = (sizes: readonly string[], draft: string) =>
  cleanSizes([...sizes, draft])

export const sameSizes = (some: readonly string[], others: readonly string[]) =>
  some.length === others.length && some.every((size, at) => size === others[at])
