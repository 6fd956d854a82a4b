import { hiddenQuotes } from '../orders/quotes.ts'
import { ORDINAL, placeOf, withOrdinals } from '../reading/ordinals.ts'

const NTH = `(?:the )?(?:${ORDINAL})`
const RESULTS = String.raw` (?:ones?|1|videos?|clips?|pictures?|pics?|photos?|images?|ads?)\b`
/** "The first: brighter", "The second should be slower" */
const TOLD_OF = String.raw`(?=:| (?:is|are|was|looks?|should|must|needs?)\b)`
/** "A second video" is one more, and "a 10-second video" is a length. */
const NAMED = new RegExp(
  String.raw`(?<!\b(?:an?|one|another) |\d[ -]?|\b(?:five|ten|fifteen|twenty|thirty|sixty)[ -])\b(${NTH}(?:(?:,| and|, and) ${NTH})*)(?:${RESULTS}|${TOLD_OF})`,
  'giu',
)

/**
 * "Only the second one brighter" names one of several, and says of it "only it brighter". Nobody can tell
 * what "The first one brighter, the second one slower" says of both, so that it names none.
 */
export function placesIn(text: string) {
  const said = withOrdinals(text)
  const [named, another] = hiddenQuotes(said).matchAll(NAMED)
  if (another) return { places: [], note: text }
  if (!named?.[1]) return undefined
  const places = (named[1].match(new RegExp(ORDINAL, 'gi')) ?? []).map((nth) =>
    placeOf(nth.toLowerCase()),
  )
  return { places, note: withoutPlaces(text) }
}

/** "It brighter, it slower" orders nothing, and nor does "The first one brighter, the second one slower". */
export function withoutPlaces(text: string) {
  const said = withOrdinals(text)
  const all = [...hiddenQuotes(said).matchAll(NAMED)]
  return all.reduceRight(
    (rest, { 0: { length }, index }) => `${rest.slice(0, index)}it${rest.slice(index + length)}`,
    all.length > 0 ? said : text,
  )
}
