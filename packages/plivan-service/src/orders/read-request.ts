import { asWritten, isSameMoney, plainMoney, sumsIn } from '@plivan/contract/money.ts'
import { asItStands, knownWords, openSentence } from '@plivan/contract/reading/sentence.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { ORDINAL, placeOf, withOrdinals } from '../reading/ordinals.ts'
import { withSigns } from './bare-prices.ts'
import { REQUEST_FILLERS } from './fillers.ts'
import { JOB_WORDS, MEDIA, MEDIA_NAMED } from './job-marks.ts'
import { AFTER_ANY_ROUND, type Earlier } from './job.ts'
import { refusesPrice } from './limits.ts'
import { withListedPosts, withLonePost } from './listed-posts.ts'
import { withUsualDigits } from './lookalikes.ts'
import { DAY, takeTerms, termsInWords } from './offer-terms.ts'
import { withPlaceFirst } from './one-of-several.ts'
import { omit, type Wishes } from './order.ts'
import { callingsIn, thingOf } from './product-callings.ts'
import { takeProducts, withoutNames, withoutOnes } from './product-names.ts'
import { openRequest, quotesIn, withoutQuotes } from './quotes.ts'
import { type SaidJobs, takeJobs } from './read-jobs.ts'
import { takeQuotedPrice } from './read-lines.ts'
import {
  FOR_OCCASION,
  occasionOf,
  type Offer,
  OFFER_WORDS,
  type Priced,
  pricesOfEach,
  priceWords,
  takeOffer,
  withSaved,
} from './read-offer.ts'
import { cutParts, withLengths } from './read-parts.ts'
import {
  BAD_TAKE,
  type Before,
  DISLIKE,
  LOOK_KINDS,
  NAME_ONLY,
  OTHER_PLACE,
  SECONDS_MIN,
  SHAPE,
  takeWishes,
  WISH_WORDS,
} from './read-wishes.ts'
import { SMALL_TALK, withoutStories } from './small-talk.ts'
import { withoutTold } from './told-beside.ts'

const KNOWN = {
  words: knownWords(JOB_WORDS, WISH_WORDS, OFFER_WORDS, REQUEST_FILLERS),
  kinds: [MEDIA, ...LOOK_KINDS],
}

/** Nobody here waits for a day, or posts anything on it. */
const LATER = String.raw`\b(?:wait|until|till|post|publish|upload|send|schedule|start|launch|go live)\b[^.;!?]*`

const SOMEBODY = anyOf(
  'husband, wife, partner, daughter, son, mum, mom, mother, dad, father, sister, brother, friends?, kids, family, boss, team, customers?, clients?',
)
/** Whom it is for, and by when it is needed, is nothing to see. */
const BESIDE_THE_POINT = [
  // "Another opening" is in any other take.
  new RegExp(
    String.raw`(?:(?:¦|\b(?:another|other|different|new)) (?:opening|words|background|place)|${OTHER_PLACE.source})(?: on (?:the )?screen)?(?=\s*(?:[.,!?\n]|(?:please|pls|instead|and make|but)\b|(?:of|for|in|on) (?:(?:the|my|our) )?(?:¦|it\b)|$))`,
  ),
  BAD_TAKE,
  // So do all that are made together: "Each one should start with a different line"
  /(?<=(?:¦|\b(?:each|every|all|both|they|them)\b)[^.,;!?]{0,99})\b(?:start|begin|open) (?:differently\b|with (?:(?:an?|its|their) )?(?:different|other|new|own) (?:(?:first|opening) )?(?:lines?|words|sentences?)\b)/,
  // "Hi, we sell mugs. Make a video of …"
  /(?:^(?:(?:hi|hello|hey)\b[ ,]*)?|[.!?] )(?:we|i|our|my|it)\b(?:'\w+)? (?!(?:want|need|would|like|love|wish)\b)[^.!?]*(?=[.!?] +\S)/,
  // Reasons
  /\b(?:because|cos|coz|cuz|cause(?= (?:of|i|we|it|they|my|our|the)\b)|so that|that way|in case)\b[^.;!?]*|\b(?:hard|difficult|impossible) to \w+/,
  new RegExp(String.raw`\b${DISLIKE}\b|\bnot (?:quite|right|good|bad|this|it)\b`),
  // "For people who sleep in tents", "for women living in Rome"
  / who\b[^,.;:!?¦]*|\bfor (?:people|those|anyone|everyone|men|women|parents|families)\b(?:(?! (?:with|and)\b)[^,.;:!?¦])*/u,
  /\bfor (?![^,.;:!?]*\bcredits\b)(?:(?:my|our|the|all|any|your|their|a|an) )?(?:¦{1,2} )?(?!with\b)\p{L}(?:(?! (?:(?:with|in|on|and)\b|\p{Sc}\d))[^,.;:!?¦])*/u,
  // "The last one about Easter"
  new RegExp(FOR_OCCASION.source, 'u'),
  /\b(?:start|begin) with\b|\bversion \d+\b|\bnothing (?:too )?(?:fancy|special|complicated|cheesy)\b/,
  // "My daughter says it's too dark", "on my phone it looks dark", "I can't read it"
  new RegExp(
    String.raw`\b(?:i (?:showed|asked) )?(?:my|our) ${SOMEBODY}(?: and (?:he|she|they))? (?:also )?(?:says?|said|thinks?|thought|finds?|feels?|will think)\b(?: that\b)?`,
  ),
  /\bon (?:my|our|her|his|their|the|an?) (?:phone|mobile|laptop|computer|ipad|tablet)(?: screen)?\b/,
  /\b(?:can't|cant|cannot|can not|can hardly|can barely) (?:really |even )?(?:read|see)\b/,
  // "It came out dark"
  /\b(?:came|come|comes|turned) out\b/,
  // "Brighter or something"
  /\bor (?:something|so|whatever|similar)(?: (?:like that|like this|similar))?(?=\s*(?:$|[.,;!?]))/,
  // "A picture of every mug" is one of each.
  /\bevery(?= ¦)/,
  // Such is the light of all films and pictures, and English their language.
  /\b(?:soft|natural) light(?:ing)?\b|\bin english\b/,
  /\b(?:(?:people|them|everyone) )?stop(?:s|ping)? (?:the )?scroll(?:ing)?\b/,
  // What a product is good for. "The same idea, but as a gift" wants to see one.
  /(?<!\bbut )(?:[,.]|\b(?:as|is|are|makes?))(?: an?)?(?: [\w¦']+)? (?:gift|present)s?(?: ideas?)?\b(?! \p{L})/u,
  new RegExp(
    String.raw`(?<!${LATER})\b(?:(?:by|for|before|on|this|next|(?!shipping)\w+ing|due|needed|ready|out) )*${DAY}`,
    'u',
  ),
]

/** "My evening course" says which course it is, and nothing of the light. */
const KIND = /(?<=\b(?:my|our|the) )(?:evening|night|weekend)(?= ¦)/
/** "3 for the price of 2" and "2 mugs for $30" ask for no videos, and "€7,95 for 250 grams" is one price. */
const DEAL =
  /(?<!\p{Sc}|\d[.,])\b\d+ for (?:the price of )?\d+\b(?! products\b)|\b(?:[2-9]|\d\d) ¦+ for (?:only |just )?\p{Sc}\d[\d.,]*/u
/** Its last part may name a product: "https://mug-shop.example/products/dusk-lamp?size=2" */
export const LINK =
  /\b(?:https?:\/\/|www\.|(?:[\w-]+\.)+(?:[a-z]{2,}(?=\/)|(?:com|net|org|shop|store)\b))(?:\S*\/(?=\w)(\S*\b)|\S*\b)\/?/gi
/** Stands for one that names none, so that nothing in it is read. */
const HIDDEN_LINK = 'hyperlink'
/** "For my winter" before "mug" names a mug, and nobody whom it is for. */
const MAY_NAME = /^for (?:(?:my|our|the|your|an?) )?\S+ (?:\S+ )?$/

/** Nothing can be "wide and upright", or have "15 and 30 seconds". */
const BOTH = [
  {
    wish: 'shape',
    pattern: new RegExp(
      `${SHAPE.source}(?: for [^,.;!?]+?)?,? (?:and|or) (?:in )?(?:an? )?${SHAPE.source}`,
      'u',
    ),
  },
  {
    wish: 'seconds',
    pattern:
      /(?<!\b(?:between|from) )\b\d+ ?(?:s|secs?|seconds?)? and (?:an? )?\d+ ?(?:s|secs?|seconds?)\b/,
  },
] as const

/** "Make it two, one square", "two videos, one square" */
const MORE_THAN_ONE = new RegExp(String.raw`\b[2-8](?:,| ${MEDIA.source})`, 'u')

/** "Don't forget the lamp" wants it too. */
const NOT_FORGOTTEN = /\b(?:don['’]?t|do not) forget\b(?! to\b)/gi
/** "Two more like that one, but shorter" are two. */
const LIKE_ONE = /(?<=\blike (?:this|that)) one\b/gi

/** "Just the one please" */
const JUST_ONE = /\b(?:just|only) the one(?=(?: please| pls| then| thanks)*\s*(?:$|[.,!?;]))/gi

/** "The last one", "the first video" and "The second: darker" */
const IN_PLAN = new RegExp(
  String.raw`(?:\bthe |(?<=^|[.,;:!?] ))(${ORDINAL})(?: (one|${MEDIA.source})\b(?! of\b):?|:)`,
  'giu',
)

/** "All three square" counts nothing, and "all 6 seconds" tells a length. */
const ALL_THREE =
  /\ball (?:two|three|four|five|six|seven|eight|[2-8])\b(?![ -]?(?:s|secs?|seconds?)\b)/gi

/** "Leave the mug out" */
const LEFT_OUT = /\bleave ((?:the|my|our) [^.,;:!?]+?) out\b(?! of\b)/gi

/** "Replace the mug video with a picture of the vase" */
const replacedIn = (products: Products) => {
  const product = callingsIn(products).pattern.source
  const thing = String.raw`(?:${MEDIA.source} of (?:the|my|our) )?(?:${product}|${MEDIA.source})(?: ${MEDIA.source})?`
  return new RegExp(
    String.raw`\b(?:replace|swap|exchange) ((?:the|my|our) ${thing}) (?:with|for|by) (?!(?:the|this|that|these|those|my|our)\b)([^.,;:!?]*(?:${MEDIA.source}|\bone of\b)[^.,;:!?]*)`,
    'giu',
  )
}

/** "Take the price off and add a picture" speaks of what is there. */
const BEFORE_MORE = /^.*?(?=\b(?:more|another|also|extra|add|plus|and|too)\b)/

/** What "one more, but without the price" says of that one alone. */
const withoutPrice = (words: string, { isPriceTold }: Earlier): Wishes =>
  isPriceTold && refusesPrice(words) ? { price: '' } : {}

export interface ReadRequest extends SaidJobs {
  wishes: Wishes
  offer: Offer
  /** The only product that it speaks of. */
  about: string | undefined
  /** What it says of the prices of several products. */
  prices: Priced[]
  /** What nobody here has understood. */
  unread: string[]
}

export type Products = readonly {
  slug: string
  name: string
  /** As the shop writes it, such as "$28". */
  price?: string | number | null
}[]

interface Asking {
  products: Products
  earlier?: Earlier
  before?: Before
  /** The product is on a photo that came with the request. */
  isBesidePhoto?: boolean
  /** Where the chat has told of money before, the newest price first. */
  told?: readonly (string | undefined)[]
}

/** Reads a request to its last word: names first, since they may hold any words. */
export function readRequest(
  written: string,
  {
    products,
    earlier = { jobs: [], isOpen: false },
    before = { seconds: SECONDS_MIN },
    isBesidePhoto,
    told = [],
  }: Asking,
): ReadRequest {
  const text = withoutTold(written, products, earlier.jobs.length === 0)
  const planned = products.filter(({ slug }) =>
    earlier.jobs.some(({ product }) => product === slug),
  )
  const money = [...told, before.price, ...[...planned, ...products].map(({ price }) => price)]
  const known = {
    ...KNOWN,
    named: products.flatMap(({ name }) => [{ name }, { name: thingOf(name) }]),
  }
  const namedBy = (end = '') => callingsIn(products).pattern.exec(end.toLowerCase())?.[0]
  const write = (written: string) => {
    const words = withLengths(withListedPosts(written))
    const meant =
      earlier.jobs.length > 0 ? withMeant(words, earlier, products) : withLonePost(words)
    return withSigns(plainMoney(meant), money.map(String))
      .replace(LIKE_ONE, '')
      .replace(JUST_ONE, 'just one')
      .replace(NOT_FORGOTTEN, 'also')
      .replace(LINK, (_, end?: string) => namedBy(end) ?? HIDDEN_LINK)
  }
  const whole = openRequest(text, { ...known, write })
  const { quotes } = whole
  const inWhole = takeProducts(whole, products, { isBesidePhoto })
  const { parts, rest } = cutParts(whole.said, (words, at) => {
    // "The vase no. 2 brighter" counts no vases.
    if (inWhole.some(({ from, to }) => from <= at && at < to)) return undefined
    const part = { ...openSentence(words), quotes }
    const own = { ...takeWishes(part, before), ...withoutPrice(words, earlier) }
    // "3 for the price of 2", "2 for 1" and "90 for all three"
    if (
      /^ for (?:the price of|all \d|both$|\d+$)/.test(words) ||
      takeProducts(part, products).length > 0
    )
      return undefined
    for (const pattern of BESIDE_THE_POINT) part.takeAll(pattern)
    return part.left(REQUEST_FILLERS).length > 0 ? undefined : own
  })
  // Of a single result nothing can be said apart.
  const isSeveral =
    earlier.jobs.length !== 1 ||
    earlier.jobs[0]?.count !== 1 ||
    parts.length > 1 ||
    MORE_THAN_ONE.test(rest)
  const isCut = parts.length > 0 && isSeveral
  const opened = isCut ? { ...openSentence(rest, known), quotes } : whole
  const named = isCut ? takeProducts(opened, products, { isBesidePhoto }) : inWhole
  const request = { ...opened, said: withoutNames(opened.said, named) }
  const terms = takeTerms(opened, (words) => {
    const said = asSaid(words, text)
    return asItStands(said, text) ?? said
  })
  const kinds = [KIND, DEAL].flatMap((pattern) => request.takeAll(pattern))
  // "The lamp longer" goes on from what was said of the lamp alone.
  const spokenOf = earlier.jobs.find(({ product }) => product === named[0]?.product)
  const present = { ...before, ...(earlier.isOpen && spokenOf?.each?.[0]) }
  const offer = {
    ...terms,
    ...takeOffer(request, text),
    ...(earlier.isOpen && takeQuotedPrice(request, present.lines)),
  }
  // A picture has no other place for them.
  const isOfFilms = earlier.isOpen && earlier.jobs.every(({ media }) => media === 'video')
  const isNameOnly = isOfFilms && request.take(NAME_ONLY) !== undefined
  const wishes = { ...takeWishes(request, present), ...(isNameOnly && { lines: [] }) }
  const { own, ...said } = takeJobs(request, {
    products: named,
    parts: isSeveral ? parts : [],
    earlier,
    wishes,
    ownWishes: { ...wishes, ...withoutPrice(opened.said.replace(BEFORE_MORE, ''), earlier) },
    wishesIn: (words) => takeWishes({ ...openSentence(words), quotes }, present),
  })
  const beside = BESIDE_THE_POINT.flatMap((pattern) => request.takeAll(pattern)).filter(
    ({ words, to }) => MAY_NAME.test(words) && named.some(({ from }) => from === to),
  )
  for (const taken of [...kinds, ...beside]) request.putBack(taken)
  for (const pattern of SMALL_TALK) request.takeAll(pattern)
  // "$12, not $14" names no product, and is about the one that costs $14 now.
  const sums = sumsIn(text)
    .map(({ written }) => written)
    .filter((sum) => sum !== offer.price)
  const priced = said.jobs.filter(({ product }) =>
    products.some(
      ({ slug, price }) => slug === product && sums.some((sum) => isSameMoney(sum, `${price}`)),
    ),
  )
  const spoken = [named, priced, said.jobs].find(({ length }) => length > 0) ?? []
  const [about, ...others] = new Set(spoken.map(({ product }) => product ?? undefined))
  const both = BOTH.flatMap(({ wish, pattern }) => {
    const found = own.includes(wish) ? null : pattern.exec(request.said)
    if (!found) return []
    const end = found.index + found[0].length
    return [{ wish, words: opened.said.slice(found.index, end) }]
  })
  const nameless = withoutNames(whole.said, inWhole)
  // An order has one occasion for all, so that no other can be followed.
  const otherDays = [...nameless.matchAll(FOR_OCCASION)].flatMap(([, day = '']) =>
    occasionOf(day) === offer.occasion ? [] : day,
  )
  const hidden = [...withoutQuotes(text).matchAll(LINK)].flatMap(([link, end]) =>
    namedBy(end) === undefined ? link : [],
  )
  const unheard = request.left(REQUEST_FILLERS)
  // Without a photo, "Mittens, one video please" tells what the shop does not list.
  const isShown = isBesidePhoto && earlier.jobs.length === 0
  const left = isShown ? withoutStories(unheard, opened.said) : unheard
  return {
    ...said,
    own,
    wishes: omit(wishes, [...own, ...both.map(({ wish }) => wish)]),
    offer,
    about: others.length > 0 ? undefined : about,
    prices: others.length > 0 ? pricesOfEach(nameless, inWhole, text) : [],
    unread: [...left, ...both.map(({ words }) => words), ...otherDays].map((words) =>
      asSaid(words, text).replaceAll(HIDDEN_LINK, (word) => hidden.shift() ?? word),
    ),
  }
}

/** "Great, now I need", "could you please make me" or nothing */
const ORDERING = String.raw`^(\W*(?:(?:now|next|then|and|ok|okay|great|thanks|thank you|please|let['’]?s|(?:can|could) (?:you|we|i)|(?:i|we) (?:need|want)|(?:i|we)(?:['’]d| would) like|to|make|do|create|get|have)(?: me| us)?[ ,.!]+)*)`
/** "A really good ad, thanks!" */
const PRAISE =
  /^\W*(?:(?:wow|great|thanks|thank you|ok|okay)\W+)*an? (?:\w+ )?(?:great|good|nice|lovely|beautiful|wonderful|perfect) \w+\b(?!,? (?:for|with|of|about|that|in|please)\b)/i
/** "I need a new ad for Christmas" and "a post of this", but neither "an ad account" nor "an ad out of it" */
const AN_AD = new RegExp(
  String.raw`${ORDERING}((?:an?|one|another|new) (?:(?!(?:for|of|with|in|and|an?|the|my|our|this)\b)[\p{L}\d'’-]+ ){0,3}?)(?:ad|advert|advertisement|post|story|creative)\b(?! (?:set|account|campaign|text|copy|caption|is|should|(?:(?:out )?of|from) (?:it|that))\b)`,
  'iu',
)
/** "Now one with 20% off", but not "one with music and one without" */
const ONE_FOR = new RegExp(
  String.raw`${ORDERING}one(?= (?:for|with) )(?! for (?:each|all|both))(?!.* one\b)`,
  'iu',
)

/** Whether the first product that some words name stands right behind such a beginning. */
function namesBehind(beginning: RegExp, words: string, products: Products) {
  const small = words.toLowerCase()
  const named = callingsIn(products).pattern.exec(small)
  return named !== null && beginning.test(small.slice(0, named.index))
}

/** After a finished round, they order as in a new chat. */
function withKind(text: string, { jobs, isOpen }: Earlier, products: Products) {
  if (isOpen || PRAISE.test(text) || text.toLowerCase().search(MEDIA) >= 0) return text
  const kind = jobs.every(({ media }) => media === 'image') ? 'picture' : 'video'
  return text
    .replace(AN_AD, `$1$2${kind}`)
    .replace(ONE_FOR, (one: string, before: string, at: number, all: string) =>
      // "One for the mug" is clear without it.
      namesBehind(/^ for (?:(?:the|my|our) )?$/, all.slice(at + one.length), products)
        ? one
        : `${before}a ${kind}`,
    )
}

/** "A picture of the vase instead of the mug video" */
function withInstead(text: string, products: Products) {
  // The names of many products make a long pattern.
  if (!/\b(?:replace|swap|exchange) /i.test(text)) return text
  return text.replace(replacedIn(products), (said, old: string, next: string) => {
    // "Replace the video with a shorter video" changes the one that is there.
    const isSame = Object.values(MEDIA_NAMED).some((kind) =>
      [old, next].every((words) => words.search(kind) >= 0),
    )
    const isOther = !isSame || callingsIn(products).pattern.test(next.toLowerCase())
    return isOther ? `${next} instead of ${old}` : said
  })
}

/** Names what "the mug one" and "the last video" mean among several. */
function withMeant(text: string, earlier: Earlier, products: Products) {
  const { jobs, isOpen } = earlier
  const words = withOrdinals(withoutOnes(withKind(text, earlier, products), products))
  const row = jobs.flatMap((job) => Array.from({ length: job.count }, () => job))
  if (!isOpen || row.length < 2) return words
  const isMixed = jobs.some(({ media }) => media !== jobs[0]?.media)
  const plain = withInstead(
    withPlaceFirst(words, jobs).replace(ALL_THREE, 'all').replace(LEFT_OUT, 'leave out $1'),
    products,
  )
  return plain.replace(IN_PLAN, (said, nth: string, noun = 'one', at: number, all: string) => {
    if (isMixed && noun !== 'one') return said
    // "The second one with the mug" tells which one by itself, and "The second: with the mug" changes that one.
    const behind = all.slice(at + said.length)
    if (!said.endsWith(':') && namesBehind(/^ with (?:the|my|our) $/, behind, products)) return said
    const meant = row.at(placeOf(nth.toLowerCase()))
    const isAlone = (key: 'product' | 'media') =>
      row.filter((job) => job[key] === meant?.[key]).length === 1
    const name = isAlone('product') && products.find(({ slug }) => slug === meant?.product)?.name
    if (name) return `the ${name}`
    return isAlone('media') && meant ? `the ${meant.media}` : `the ${nth} one`
  })
}

/** What nobody has understood is named as it was written: "10 sek", not "sek10". */
const asSaid = (words: string, text: string) =>
  sumsIn(words).reduce(
    (all, { sign, sum, written }) => all.replace(written, asWritten(sign + sum, text)),
    withUsualDigits(words),
  )

/** "Brighter, for our sale this weekend" tells why, and of no offer. */
const FOR_SALE = /\bfor (?:\p{L}+ ){0,2}sale (?:on|this|today|tomorrow)\b/iu

/** Reads what a note wants of a result that is there, together with its price. */
export function readNote(
  note: string,
  products: Products,
  before: Before = { seconds: SECONDS_MIN },
) {
  // Whoever refuses words in quotation marks has seen them there.
  const seen = { ...before, lines: before.lines ?? quotesIn(note) }
  const { isSaid, wishes, offer, unread } = readRequest(note, {
    products,
    earlier: AFTER_ANY_ROUND,
    before: seen,
  })
  const price = priceWords(offer, '')
  const lines = wishes.lines ?? before.lines ?? []
  const priceless = lines.filter((line) => sumsIn(line).length === 0)
  const isPriceOff = priceless.length < lines.length && refusesPrice(note)
  const { saved } = offer
  const discounted = saved && withSaved(isPriceOff ? priceless : lines, saved)
  return {
    isSaid,
    wishes: {
      ...wishes,
      ...(price && { price }),
      ...(isPriceOff && { lines: priceless }),
      ...(discounted && { lines: discounted }),
    },
    // Nobody sees the words of a change before it is made.
    unread: [
      ...unread,
      FOR_SALE.test(note) ? '' : termsInWords({ ...offer, saved: undefined }),
    ].filter(Boolean),
    isPriceShown: offer.isPriceShown,
    /** A discount that stands nowhere yet. */
    newDiscount: discounted ? undefined : saved,
  }
}
