import { plainWords } from '@plivan/contract/plain-words.ts'
import { isPause, means, type Sense, sensesIn } from '../words/senses.ts'
import { COUNT_MAX } from './job.ts'
import { namingWords, type Product } from './product-callings.ts'

/**
 * Puts "it" in place of the products that a text clearly names, as a name may contain any words.
 */
export const withoutProducts = (text: string, products: readonly Product[]) =>
  sensesIn(text, products).reduceRight(
    (rest, { slugs, from, to }) =>
      slugs.length === 1 ? `${rest.slice(0, from)}it${rest.slice(to)}` : rest,
    text,
  )

/**
 * The product that a text names, or all products that it may mean: "the mug" fits a large and a
 * small one.
 */
export function productsNamed(text: string, products: readonly Product[]) {
  const named = sensesIn(text, products).filter(({ slugs }) => slugs.length > 0)
  const { slugs = [] } = named.find((sense) => sense.slugs.length === 1) ?? named[0] ?? {}
  return [...slugs]
}

/**
 * Whether a text asks for one ad of each product, and there are more products than can be ordered
 * together.
 */
export const asksForTooMany = (text: string, products: readonly Product[]) =>
  products.length > COUNT_MAX &&
  sensesIn(text, products).some(
    (sense, at, all) =>
      // "Everything in the shop is 15% off" asks for no ads.
      (means(sense, 'stock') && !means(all[at + 1], 'is')) ||
      (means(sense, 'each', 'shared') && /^products?$/.test(all[at + 1]?.plain ?? '')),
  )

/** The products between which a text leaves the choice open, even if it clearly names others. */
export function ambiguousProducts(text: string, products: readonly Product[]) {
  const senses = sensesIn(text, products)
  const known = products.filter(({ isAtHand }) => isAtHand).map(({ slug }) => slug)
  const open = senses.find(
    ({ slugs }, at) => slugs.length > 1 && (known.length === 0 || isAnother(at, senses)),
  )
  if (!open) return []
  // After a video of the Summer breeze, "one of the candle" may be one more of it.
  const isOnly = senses.every(({ slugs }) => slugs.length !== 1)
  return isOnly ? [...open.slugs, ...known] : [...open.slugs]
}

/**
 * Whether a product is ordered in addition to the known ones. "The Summer breeze candle" and "our
 * new candle, Summer breeze" only describe the Summer breeze, and "the video of the candle" and
 * "the other mug" exist already.
 */
function isAnother(at: number, senses: readonly Sense[]) {
  const isNamed = ({ slugs }: Sense) => slugs.length > 0
  const isOrdered = (sense: Sense) => means(sense, 'media') || sense.is === 'number'
  const before = senses.slice(0, at)
  const between = before.slice(before.findLastIndex(isNamed) + 1)
  const isListed =
    !before.some(isNamed) || between.some((sense) => means(sense, 'and', 'also') || isPause(sense))
  const ordered = before.findLastIndex(isOrdered)
  const isThere =
    before.at(-1)?.plain === 'other' ||
    before
      .slice(Math.max(0, ordered - 2), ordered)
      .some((sense) => means(sense, 'the', 'more', 'same'))
  const isBeside = before
    .slice(ordered + 1)
    .some((sense) => means(sense, 'with', 'in') || isPause(sense))
  const [mark, next] = senses.slice(at + 1).filter((sense) => !means(sense, 'the'))
  const isCalled = mark !== undefined && isPause(mark) && next !== undefined && isNamed(next)
  return isListed && ordered >= 0 && !isThere && !isBeside && !isCalled
}

/** The product that an answer such as "the large one" picks, if there is exactly one. */
export function pickProduct(answer: string, products: readonly Product[]) {
  const names = products.map(({ slug, name }) => ({ slug, own: namingWords(plainWords(name)) }))
  const told = namingWords(plainWords(answer)).filter((word) =>
    names.some(({ own }) => own.includes(word)),
  )
  const [only, another] = names.filter(({ own }) => told.every((word) => own.includes(word)))
  return told.length === 0 || another ? undefined : only?.slug
}
