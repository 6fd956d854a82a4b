type Colour = ArrayLike<number>

/** Colours that differ less, apart from their brightness, cannot be told apart in a shadow. */
const TELLS_APART = 0.03

const dot = (one: Colour, other: Colour) =>
  (one[0] ?? 0) * (other[0] ?? 0) +
  (one[1] ?? 0) * (other[1] ?? 0) +
  (one[2] ?? 0) * (other[2] ?? 0)

/**
 * The shares of product and backdrop in a pixel on the edge between them. In the product's shadow,
 * they add up to less than one.
 */
export function edgeParts(pixel: Colour, own: Colour, backdrop: Colour) {
  const [oo, bb, ob] = [dot(own, own), dot(backdrop, backdrop), dot(own, backdrop)]
  const [po, pb] = [dot(pixel, own), dot(pixel, backdrop)]
  const differ = oo * bb - ob * ob
  if (differ <= TELLS_APART * oo * bb) {
    // The two colours differ only in brightness, so a shadow cannot be told from a mixture of both.
    const product = Math.min(1, Math.max(0, (po - pb - ob + bb) / (oo - 2 * ob + bb || 1)))
    return { product, back: 1 - product }
  }
  const product = (po * bb - pb * ob) / differ
  const back = (pb * oo - po * ob) / differ
  if (product <= 0) return { product: 0, back: 1 }
  return back <= 0 ? { product: 1, back: 0 } : { product, back }
}
