import { isDeepStrictEqual } from 'node:util'
import { plainWords } from '@plivan/contract/plain-words.ts'
import { withAtHand } from '../orders/product-callings.ts'
import { productsIn } from '../orders/product-names.ts'
import { hiddenQuotes } from '../orders/quotes.ts'
import { type Products, readNote } from '../orders/read-request.ts'
import { MEDIA_NAMED } from '../words/find-words.ts'
import { placesIn } from './named-places.ts'

/** "The lamp and the mug", also "the lamp video and the mug video" */
const LISTED =
  /^(?: (?:video|clip|film|picture|photo|one))?(?:,| and| &|, and) (?:(?:the|my|our) )?$/i
/** "All but the first one" and "Everything slower but the mug" name what shall stay. */
const ALL_BUT = /\b(?:all|both|each|everything)\b.*\bbut (?:not )?(?:the|my|our)\b/i
/** "Only the lamp, not the mug" */
const REFUSED = /\b(?:not|without|except) (?:(?:the|my|our) )?$/i

type Product = string | null | undefined

/**
 * Of the products of some results, those that words name, or all. Nobody can tell what "The lamp brighter,
 * the mug slower" says of both, or which ones "The lamp video and the mug picture" means among a video and
 * a picture of each, so that they name none.
 */
export function productsSpokenOf(text: string, made: readonly Product[], products: Products) {
  const said = hiddenQuotes(text)
  const all = productsIn(said, withAtHand(products, made)).filter(({ product }) =>
    made.includes(product),
  )
  if (ALL_BUT.test(said) && (all.length > 0 || placesIn(text))) return []
  const marks = all.filter(({ from }) => !REFUSED.test(said.slice(0, from)))
  const named = new Set<Product>(marks.map(({ product }) => product))
  if (named.size < 2 && tellsKindsApart(said, products)) return []
  // "Not the mug" means all others.
  if (named.size === 0) return made.filter((each) => all.every(({ product }) => product !== each))
  const ofNamed = made.filter((product) => named.has(product))
  if (ofNamed.length > named.size && named.size > 1 && kindsIn(said).length > 1) return []
  const isList = marks.every(
    ({ from }, at) => at === 0 || LISTED.test(said.slice(marks[at - 1]?.to, from)),
  )
  return isList || named.size === 1 ? [...named] : onlyChanged(marks, said, products)
}

const PAUSES = /^.*(?:[,.;:&+]|\b(?:and|plus|but)\b)/is

/** "The mug is fine, the lamp darker" asks something of the lamp alone. */
function onlyChanged(marks: ReturnType<typeof productsIn>, said: string, products: Products) {
  // Where the words about each begin: "and a wide one" does so before what it counts.
  const starts = marks.map(({ from }, at) => {
    const pause = PAUSES.exec(said.slice(0, from))?.[0].length ?? 0
    // "The lamp darker than the mug" speaks of the lamp until it names the mug.
    return pause < (marks[at - 1]?.from ?? 0) ? from : pause
  })
  const [only, another] = marks.filter(
    (_, at) => wishesIn(said.slice(at && starts[at], starts[at + 1]), products).length > 0,
  )
  return only && !another ? [only.product] : []
}

const wishesIn = (words: string, products: Products) =>
  Object.entries(readNote(words, products).wishes)

/** Where words name videos and pictures. */
const kindsIn = (said: string) =>
  Object.values(MEDIA_NAMED)
    .map((named) => plainWords(said).search(named))
    .filter((at) => at >= 0)

/** "The video slower, the picture brighter" */
function tellsKindsApart(said: string, products: Products) {
  const kinds = kindsIn(said)
  const second = Math.max(...kinds)
  const parts = [said.slice(0, second), said.slice(second)].map((words) =>
    wishesIn(words, products),
  )
  return (
    kinds.length > 1 &&
    parts.every(({ length }) => length > 0) &&
    !isDeepStrictEqual(parts[0], parts[1])
  )
}
