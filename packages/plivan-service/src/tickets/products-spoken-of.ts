import { isDeepStrictEqual } from 'node:util'
import { plainWords } from '@plivan/contract/plain-words.ts'
import { startsOf } from '../orders/job-groups.ts'
import { type Mark, MEDIA_NAMED } from '../orders/job-marks.ts'
import { withAtHand } from '../orders/product-callings.ts'
import { takeProducts } from '../orders/product-names.ts'
import { openRequest, withoutQuotes } from '../orders/quotes.ts'
import type { Products } from '../orders/read-request.ts'
import { readWishes } from '../orders/read-wishes.ts'
import { placesIn } from './named-places.ts'

/** "The lamp and the mug", also "the lamp video and the mug video" */
const LISTED =
  /^(?: (?:video|clip|film|picture|photo|one))?(?:,| and| &|, and) (?:(?:the|my|our) )?$/
/** "All but the first one" and "Everything slower but the mug" name what shall stay. */
const ALL_BUT = /\b(?:all|both|each|everything)\b.*\bbut (?:not )?(?:the|my|our)\b/i
/** "Only the lamp, not the mug" */
const REFUSED = /\b(?:not|without|except) (?:(?:the|my|our) )?$/

type Product = string | null | undefined

/**
 * Of the products of some results, those that words name, or all. Nobody can tell what "The lamp brighter,
 * the mug slower" says of both, or which ones "The lamp video and the mug picture" means among a video and
 * a picture of each, so that they name none.
 */
export function productsSpokenOf(text: string, made: readonly Product[], products: Products) {
  const request = openRequest(withoutQuotes(text), { named: products })
  const { said } = request
  const all = takeProducts(request, withAtHand(products, made)).filter(({ product }) =>
    made.includes(product),
  )
  if (ALL_BUT.test(said) && (all.length > 0 || placesIn(text))) return []
  const marks = all.filter(({ from }) => !REFUSED.test(said.slice(0, from)))
  const named = new Set<Product>(marks.map(({ product }) => product))
  if (named.size < 2 && tellsKindsApart(said)) return []
  // "Not the mug" means all others.
  if (named.size === 0) return made.filter((each) => all.every(({ product }) => product !== each))
  const ofNamed = made.filter((product) => named.has(product))
  if (ofNamed.length > named.size && named.size > 1 && kindsIn(said).length > 1) return []
  const isList = marks.every(
    ({ from }, at) => at === 0 || LISTED.test(said.slice(marks[at - 1]?.to, from)),
  )
  return isList || named.size === 1 ? [...named] : onlyChanged(marks, said)
}

/** "The mug is fine, the lamp darker" asks something of the lamp alone. */
function onlyChanged(marks: Mark[], said: string) {
  const starts = startsOf(marks, said)
  const [only, another] = marks.filter(
    (_, at) => wishesIn(said.slice(at && starts[at], starts[at + 1])).length > 0,
  )
  return only && !another ? [only.product] : []
}

const wishesIn = (words: string) => Object.entries(readWishes(words, { seconds: 0 }))

/** Where words name videos and pictures. */
const kindsIn = (said: string) =>
  Object.values(MEDIA_NAMED)
    .map((named) => plainWords(said).search(named))
    .filter((at) => at >= 0)

/** "The video slower, the picture brighter" */
function tellsKindsApart(said: string) {
  const kinds = kindsIn(said)
  const second = Math.max(...kinds)
  const parts = [said.slice(0, second), said.slice(second)].map(wishesIn)
  return (
    kinds.length > 1 &&
    parts.every(({ length }) => length > 0) &&
    !isDeepStrictEqual(parts[0], parts[1])
  )
}
