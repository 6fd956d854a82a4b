import { plainWords } from '@plivan/contract/plain-words.ts'
import type { Taken } from '@plivan/contract/reading/sentence.ts'
import { isPersonOrPlace } from './cannot-draw.ts'
import { type Mark, MEDIA } from './job-marks.ts'
import { COUNT_MAX } from './job.ts'
import { type Called, callingsIn, namingWords, type Product, SPOKEN } from './product-callings.ts'
import { openRequest, type Request } from './quotes.ts'
import { isForPicture, LINE } from './read-lines.ts'
import { LOOKING } from './read-wishes.ts'

interface Found {
  marks: Mark[]
  /** Each holds the products of which some words may mean any. */
  unsure: string[][]
}

/** Takes the products that a request names, by their names or by a part that no other name has. */
export const takeProducts = (request: Request, products: readonly Product[], about?: About) =>
  findProducts(request, products, about).marks

/** The same text, as long as before, with nothing to read in the names: an "I love mum mug" is no praise. */
export const withoutNames = (said: string, named: readonly Mark[]) =>
  named.reduce(
    (all, { from, to }) =>
      all.slice(0, from) + all.slice(from, to).replaceAll(/\S/g, 'q') + all.slice(to),
    said,
  )

interface About {
  /** Only whole names count beside a photo: "my blue mug" is the one on the photo. */
  isBesidePhoto?: boolean | undefined
}

function findProducts(request: Request, products: readonly Product[], about: About = {}): Found {
  const { said } = request
  const { called, pattern } = callingsIn(products)
  const found = request.takeAll(pattern).map((taken) => {
    const all = called.get(namingWords(taken.words).join(' ')) ?? []
    const whole = all.filter(({ strength }) => strength === 'name')
    const isThing = all.some(({ strength }) => strength === 'name' || strength === 'thing')
    return { taken, whole, isThing, all: about.isBesidePhoto ? whole : all }
  })
  // "We sell lamps. A video of the Dusk lamp."
  const isSeveral = ALL_OF.test(said) || found.some(({ whole }) => whole.length > 0)
  const open: { taken: Taken; named: string[] }[] = []
  const known = products.filter(({ isAtHand }) => isAtHand).map(({ slug }) => slug)
  const marks = found.flatMap(({ taken, whole, all }, at): Mark[] => {
    const [before, after] = [said.slice(0, taken.from), said.slice(taken.to)]
    const [last, next] = [found[at - 1], found[at + 1]]
    if (whole.length === 0 && last?.whole.length && isOneThing(last.taken, taken, said)) {
      request.putBack(taken)
      return []
    }
    const isEach = EACH.test(before) && all.some(({ slug }) => slug !== all[0]?.slug)
    const isListed =
      THE.test(before) &&
      IS_LISTED.test(after) &&
      ((last?.isThing && AND_THE.test(said.slice(last.taken.to, taken.from))) ||
        (next?.isThing && AND_THE.test(said.slice(taken.to, next.taken.from))))
    const fits = ({ strength, isOtherNumber }: Called) =>
      !(isOtherNumber && isSeveral && !isEach) &&
      ((strength === 'material' && isListed) || isCalled(strength, taken.words, before, after))
    const named = [
      ...new Set((whole.length > 0 ? whole : all.filter(fits)).map(({ slug }) => slug)),
    ]
    if (isEach && named.length > 1 && named.length <= COUNT_MAX)
      return named.map((product) => ({ ...taken, is: 'product', product }))
    // "The other mug" of two is the one that the chat is not about.
    const isOther = known.length > 0 && /\bother $/.test(before)
    const atHand = products.filter(
      ({ slug, isAtHand = false }) => isAtHand !== isOther && named.includes(slug),
    )
    const [product, another] = atHand.length === 1 ? atHand.map(({ slug }) => slug) : named
    if (product !== undefined && another === undefined)
      return [{ ...taken, is: 'product', product }]
    request.putBack(taken)
    if (!isOther && named.length > 1) open.push({ taken, named })
    return []
  })
  const unsure = open
    .filter(({ taken }) => known.length === 0 || isAnother(taken, marks, said))
    // After a video of the Summer breeze, "one of the candle" may be one more of it.
    .map((each) => (marks.length > 0 ? each.named : [...known, ...each.named]))
  const named = [...marks, ...quotedProducts(request, products)]
  const every = named.length === 0 && !about.isBesidePhoto && request.take(everyOf(products))
  if (!every) return { marks: named, unsure }
  const all = products.map(({ slug }) => slug)
  // Of more than are made at once, one is asked for.
  if (all.length > COUNT_MAX) return { marks: [], unsure: [all] }
  return { marks: all.map((product) => ({ ...every, is: 'product', product })), unsure: [] }
}

/** "The Monstera plant" is no Snake plant. Below "2 videos:", "Monstera" and "pot" are lines of a list. */
const isOneThing = (name: Taken, kind: Taken, said: string) =>
  said.slice(name.to, kind.from) === ' ' &&
  !(LISTS.test(said.slice(0, name.from)) && kind.to === said.length)
const LISTS = /\b(?:videos|pictures|photos|images|each)\b.*\. $/

/**
 * Whether some words order one more thing beside the products that are known. "The Summer breeze candle" and "our
 * new candle, Summer breeze" only tell what the Summer breeze is.
 */
function isAnother({ from, to }: Taken, marks: readonly Mark[], said: string) {
  const before = marks.findLast((mark) => mark.to <= from)
  const after = marks.find((mark) => mark.from >= to)
  return (
    IS_ORDERED.test(said.slice(0, from)) &&
    (!before || LEADS_ON.test(said.slice(before.to, from))) &&
    !(after && IS_CALLED.test(said.slice(to, after.from)))
  )
}

/** Whether the words around a part of a name let it mean the product. */
function isCalled(strength: Called['strength'], words: string, before: string, after: string) {
  if (strength === 'thing') return true
  if (strength === 'material') return IS_MADE_FOR.test(before)
  if (!isAllOfName(after)) return false
  if (strength === 'look') return /\b(?:the|my|our) $/.test(before) && !OF_PICTURE.test(after)
  return strength !== 'word' || (IS_ABOUT.test(before) && !isPersonOrPlace(words))
}

/** "From the photos of all my products" counts nothing. */
const MANY = String.raw`(?<!\b(?:from|of|with|use|using) (?:(?:the|these|those|my|our) )?)\b(?:videos|pictures|photos|images)`
/** "A video for each of my products" and "videos of everything we sell", but not "one video of all products" */
const everyOf = ({ length }: readonly Product[]) =>
  new RegExp(
    [
      String.raw`(?<=\b(?:of|for) each )(?:of )?(?:(?:the|my|our) )?products?\b`,
      String.raw`(?<=\b(?:videos?|pictures?|photos?|images?) (?:of|for) )every product\b`,
      String.raw`(?<=${MANY} (?:of|for) )(?:all${length === 2 ? '|both' : ''})(?: (?:of|the|my|our|${length}))* products?\b`,
      String.raw`(?<=${MANY} (?:of|for) )everything (?:(?:we|i) (?:sell|have|make|offer)|in (?:the|my|our) (?:shop|store))\b`,
    ].join('|'),
  )

/** Whether words want one for each of more products than are made at once. */
export const asksForTooMany = (text: string, products: readonly Product[]) =>
  products.length > COUNT_MAX && everyOf(products).test(plainWords(text))

/** "My candles" and "two candles" may be any of them. */
const ALL_OF =
  /\b(?:each|all|every|any|which) (?:1 )?(?:of )?(?:my|our|the|your)\b|\b(?:with|of|for) \d+ \w+s\b/

/** "A video of each mug" and "both mugs, one video each", but "a video of both mugs" shows them together. */
const EACH = /\b(?:each|every|(?<!\b(?:of|for|with) )both)(?: (?:of )?(?:the|my|our))? $/

/** "The candle, the soap and the mug" are three products. "The mug, and the soap in the back" is one. */
const AND_THE = /^(?:,|,? and| &) (?:the|my|our) $/
const THE = /\b(?:the|my|our) $/
const IS_LISTED = /^(?:$|[,.;!?]| &| (?:and|for|with|please)\b)/

const IS_MADE_FOR = new RegExp(
  String.raw`(?:\b(?:of|about|for)(?: (?:the|my|our|an?|this|that))?|${MEDIA.source}) $`,
  'u',
)
const IS_ABOUT = new RegExp(
  String.raw`(?:\b(?:(?:of|about)(?: (?:the|my|our|an?|this|that))?|for (?:my|our))|${MEDIA.source}) $`,
  'u',
)

const BESIDE = 'with|in|on|beside|near|from|by|without|not|than|like|as|for|who|that'
/**
 * Of two mugs, "one of the mug" orders one beside a video of the lamp, and so does "a video of the lamp and the
 * mug". "A mug beside it", "the lamp with a mug" and "like the video of the mug" order none. "Another video of
 * the mug" and "a shorter one of it" are of what is there.
 */
const IS_ORDERED = new RegExp(
  String.raw`(?<!\b(?:the|more|\p{L}+er|(?:with|like|as)(?: (?:my|our|an?))?) )(?:${MEDIA.source}|\b\d(?= of ))(?::| of| for)?(?: (?!(?:${BESIDE})\b)[^\s.,;:!?]+){0,6} $`,
  'u',
)

/** "The Dusk lamp and 2 pictures of the mug" */
const LEADS_ON = new RegExp(
  String.raw`(?:[,;.&+]|\b(?:and|or|plus|also|then))(?: (?:\d+|of|for|the|my|our|an?|${MEDIA.source}))* $`,
  'u',
)
/** "Our new candle called Summer breeze" */
const IS_CALLED = /^[,:]?(?: [–-])? (?:(?:called|named) )?(?:the )?$/

/** "The white text" and "the blue background" are no products. */
const OF_PICTURE = new RegExp(String.raw`^ (?:${LINE}|${LOOKING})\b`)

/** No word follows that may belong to the name of another thing. */
function isAllOfName(after: string) {
  const next = /^[ -]([\p{L}\p{M}']+)/u.exec(after)?.[1]
  return next === undefined || SPOKEN.has(next)
}

/** "The mug one", but not "one of the mug, one bright", "the mug one second longer" or "the mug one picture" */
const THAT_ONE = new RegExp(
  String.raw`(?<!\b(?:of|for|with|about) )\b(the|my|our) ((?:(?!(?:the|my|our) )[^\s,.;:!?]+ ){1,6}?)one\b(?! (?:(?:secs?|seconds?|mins?|minutes?|more)\b|${MEDIA.source}))`,
  'giu',
)

/** "The mug one" of several results is that of the mug. */
export const withoutOnes = (text: string, products: readonly Product[]) =>
  text.replace(THAT_ONE, (said, the: string, words: string) => {
    const name = words.trim().toLowerCase()
    return callingsIn(products).pattern.exec(name)?.[0] === name ? `${the} ${words.trim()}` : said
  })

/** Quotes may hold a name too. */
function quotedProducts(request: Request, products: readonly Product[]) {
  const { said, quotes } = request
  return quotes.flatMap((quote, at): Mark[] => {
    // "A picture of “Thank you card” with the text “Now open”"
    const end = quotes.length > 1 ? said.indexOf(`“${at}”`) + `“${at}”`.length : said.length
    if (isForPicture(said.slice(0, end))) return []
    const named = products.find(({ name }) => plainWords(name) === plainWords(quote))
    const taken = named && request.take(new RegExp(`“${at}”`))
    return taken ? [{ ...taken, is: 'product', product: named.slug }] : []
  })
}

/** The product that a few words name, or all of which they may mean any: "the mug" of a large and a small one. */
export function productsNamed(text: string, products: readonly Product[]) {
  const [{ product } = {}] = takeProducts(openRequest(text, { named: products }), products)
  return product === undefined ? productsOpen(text, products) : [product]
}

/** Those of which some words may mean any, whatever the others name. */
export function productsOpen(text: string, products: readonly Product[]) {
  const { unsure } = findProducts(openRequest(text, { named: products }), products)
  return unsure.find((some) => some.length > 1) ?? []
}

/** The only one of some products that an answer tells from the others: "the large one". */
export function productWith(answer: string, products: readonly Product[]) {
  const names = products.map(({ slug, name }) => ({ slug, own: namingWords(plainWords(name)) }))
  const told = namingWords(plainWords(answer)).filter((word) =>
    names.some(({ own }) => own.includes(word)),
  )
  const [only, another] = names.filter(({ own }) => told.every((word) => own.includes(word)))
  return told.length === 0 || another ? undefined : only?.slug
}
