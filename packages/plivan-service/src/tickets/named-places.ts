import { hiddenQuotes } from '../orders/quotes.ts'
import { ORDINAL, placeOf, withOrdinals } from '../reading/ordinals.ts'

const NTH = `(?:the )?(?:${ORDINAL})`
const RESULTS = String.raw` (?:ones?|1|videos?|clips?|pictures?|pics?|photos?|images?|ads?)\b`
const PRAISE =
  'great|good|better|best|perfect|lovely|fine|nice|beautiful|wonderful|amazing|awesome|brilliant|spot on|ok|okay|right|gorgeous|cute|stunning|fantastic|fabulous|fab|excellent|superb|lush|fire'
/** "The first: brighter", "The second should be slower" */
const TOLD_OF = String.raw`(?=:| (?:is|are|was|looks?|should|must|needs?)\b)`
/** "A second video" is one more, and "a 10-second video" is a length. */
const NAMED = new RegExp(
  String.raw`(?<!\b(?:an?|one|another) |\d[ -]?|\b(?:five|ten|fifteen|twenty|thirty|sixty)[ -])\b(${NTH}(?:(?:,| and|, and) ${NTH})*)(?:${RESULTS}|${TOLD_OF})`,
  'giu',
)

/**
 * Which one that is, only "the first one is great" tells. "As bright as the other one" names none, and "Use the
 * other photo" may bring it along.
 */
const OTHER = new RegExp(
  String.raw`(?<!\b(?:as|like|than|match) |\b(?:use|take) (?=the other photo\b))\bthe other${RESULTS}`,
  'giu',
)
const NAMED_OR_OTHER = new RegExp(`${NAMED.source}|${OTHER.source}`, 'giu')

const AND = '(?:and|but|just|only|though|however)'
/** "The second one is great, but", "I love the first one, and" */
const LIKED = new RegExp(
  String.raw`(?<=^|[.,;:!?] |\b(?:and|but) )(?:(?:i (?:\w+ ){0,2})?(?:love|like|prefer) ${NTH}(?:${RESULTS})?|(?:keep|leave) ${NTH}(?:${RESULTS})?|${NTH}(?:${RESULTS})?(?: is|'s|’s| looks)(?: (?!not\b)\w+){0,2} (?:${PRAISE}))(?: (?:as it is|as is|the way it is|already))?(?:\s*[.,;!–-]+\s*| (?=${AND})|$)(?:${AND} )*`,
  'giu',
)
/** "I love them all except the last one" */
const ALL_BUT = new RegExp(
  String.raw`(?<=^|[.,;:!?] )(?:(?:i (?:\w+ )?)?(?:love|like)|(?:they(?:['’]?re| are)|these are|all|everything is)(?: \w+)? (?:${PRAISE}))(?: (?:them|these|those|all|of them))* (?:except|but|apart from|besides)(?: for)? (?=${NTH}${RESULTS})`,
  'giu',
)
/** What is left to do when one of several is good as it is. */
function besideLiked(words: string) {
  const text = words.replace(ALL_BUT, '')
  const said = withOrdinals(text)
  const liked = said.match(LIKED)?.join(' ')
  if (!liked) return text
  // Of two.
  const other = /\b(?:first|1st)\b/i.test(liked) ? 'the last one' : 'the first one'
  const rest = said.replace(LIKED, '').replace(/\bthe other(?: one)?\b/i, other)
  return hiddenQuotes(rest).search(NAMED) >= 0 ? rest : text
}

/**
 * "Only the second one brighter" names one of several, and says of it "only it brighter". Nobody can tell
 * what "The first one brighter, the second one slower" says of both, so that it names none.
 */
export function placesIn(words: string) {
  const text = besideLiked(words)
  const said = withOrdinals(text)
  if (hiddenQuotes(said).search(OTHER) >= 0) return { places: [], note: withoutPlaces(text) }
  const [named, another] = hiddenQuotes(said).matchAll(NAMED)
  if (another) return { places: [], note: text }
  if (!named?.[1]) return undefined
  const places = (named[1].match(new RegExp(ORDINAL, 'gi')) ?? []).map((nth) =>
    placeOf(nth.toLowerCase()),
  )
  return { places, note: withoutPlaces(text) }
}

/** "It brighter, it slower" orders nothing, and nor does "The first one brighter, the second one slower". */
export function withoutPlaces(words: string) {
  const text = besideLiked(words)
  const said = withOrdinals(text)
  const all = [...hiddenQuotes(said).matchAll(NAMED_OR_OTHER)]
  return all.reduceRight(
    (rest, { 0: { length }, index }) => `${rest.slice(0, index)}it${rest.slice(index + length)}`,
    all.length > 0 ? said : text,
  )
}
