import type { Product } from '@plivan/contract/records/product.ts'

/** Maps an earlier slug of a product to the one under which the server lists it now. */
export type MovedProducts = ReadonlyMap<string, string>

/**
 * The server may give one of the shop's own products a new slug. Chats and plans keep the old one,
 * so the product must be found by both.
 */
export function movedProducts(
  before: readonly Product[],
  after: readonly Product[],
  earlier: MovedProducts = new Map(),
): MovedProducts {
  const slugsBefore = new Set(before.map(({ slug }) => slug))
  const slugsAfter = new Set(after.map(({ slug }) => slug))
  const arrivals = after.filter(({ slug }) => !slugsBefore.has(slug))
  const moves = new Map<string, string>()
  for (const { slug, name, source } of before) {
    if (source !== 'own' || slugsAfter.has(slug)) continue
    const [match, another] = arrivals.filter((arrival) => arrival.name === name)
    // If two new products have this name, the match is ambiguous.
    if (match && !another) moves.set(slug, match.slug)
  }
  const followed = [...earlier].map(([old, slug]) => [old, currentSlug(slug, moves)] as const)
  return new Map([...followed, ...moves])
}

export const currentSlug = (slug: string, moved: MovedProducts) => moved.get(slug) ?? slug
