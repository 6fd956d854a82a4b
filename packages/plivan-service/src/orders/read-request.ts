import { sumsIn, plainMoney } from '@plivan/contract/money.ts'
import { FILLERS, knownWords, openSentence, wordsOf } from '@plivan/contract/reading/sentence.ts'
import { JOB_WORDS, MEDIA, takeProducts, thingOf } from './job-marks.ts'
import type { Earlier } from './job.ts'
import { omit, type Wishes } from './order.ts'
import { openRequest } from './quotes.ts'
import { type SaidJobs, takeJobs } from './read-jobs.ts'
import { type Offer, priceWords, takeOffer } from './read-offer.ts'
import { cutParts } from './read-parts.ts'
import {
  type Before,
  LOOK_KINDS,
  SECONDS_MIN,
  SHAPE,
  takeWishes,
  WISH_WORDS,
} from './read-wishes.ts'

/** They say no more than that something is wanted, or that it should be good. */
const REQUEST_FILLERS = wordsOf(`
  ${[...FILLERS].join(' ')}
  makes making made create creating film design produce doing order
  something anything ad ads advert adverts creative creatives content post posts story stories
  product products shop store business brand company instagram facebook tiktok youtube meta online
  end ends ending
  try nice beautiful pretty good great cool lovely simple elegant modern clean professional stunning attractive
  showing shows follow follows opening openings words screen use attached note notes take version change changed least most around perfect wonderful amazing fantastic awesome super fine thumbs
  look looks looking feel feels feeling format size
  same all both whole only exactly meant mean called sell sells says costs still more again instead than better enough possible else
  retry redo fresh new other ones once surprise
  request yo move replace switch annoying someone somebody wrong 1 prefer should must length go pace speed approved approve approves client feedback otherwise cutdown cut swap boring dull kinda deliverable deliverables
  it'd that's there's think but about what different put free idea ideas
  though keep keeps work works job mind hate read price prices went after goes thing things stuff kind sort bring run everything missing see turn into sounds odd weird below underneath down
`)
const KNOWN = {
  words: knownWords(JOB_WORDS, WISH_WORDS, REQUEST_FILLERS),
  kinds: [MEDIA, ...LOOK_KINDS],
}

/** Nobody here waits for a day, or posts anything on it. */
const LATER = String.raw`\b(?:wait|until|till|post|publish|upload|send|schedule|start|launch|go live)\b[^.;!?]*`

/** Whom it is for, and by when it is needed, is nothing to see. */
const BESIDE_THE_POINT = [
  // "Another opening" is in any other take.
  /(?:¦|\b(?:another|other|different|new)) (?:opening|words|background)(?: on (?:the )?screen)?(?=\s*(?:[.,!?\n]|$))/,
  // "We sell mugs. Make a video of …"
  /(?:^|[.!?] )(?:we|i|our|my|it)\b(?:'\w+)? (?!(?:want|need|would|like|love|wish)\b)[^.!?]*(?=[.!?] +\S)/,
  // Reasons
  /\b(?:because|so that|that way|in case)\b[^.;!?]*|\b(?:hard|difficult|impossible) to \w+/,
  /\b(?:don't|do not|didn't) (?:really )?(?:like|love)\b|\bnot (?:quite|right|good|bad|this|it)\b/,
  /\bfor (?:(?:my|our|the|all|any|your|their|a|an) )?(?:¦{1,2} )?(?!with\b)\p{L}(?:(?! (?:with|in|on|and)\b)[^,.;:!?¦])*/u,
  /\b(?:start|begin) with\b|\bversion \d+\b/,
  new RegExp(
    String.raw`(?<!${LATER})\b(?:(?:by|for|before|on|this|next|\w+ing|due|needed|ready|out) )*(?:tomorrow|today|tonight|\d{1,2}/\d{1,2}|(?:mon|tues|wednes|thurs|fri|satur|sun)day|(?<= )(?:week|weekend|month))s?\b`,
  ),
]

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
    pattern: /(?<!\b(?:between|from) )\b\d+ ?(?:s|secs?|seconds?)? and \d+ ?(?:s|secs?|seconds?)\b/,
  },
] as const

/** "Price 18" means the shop's own money. */
const PLAIN_PRICE =
  /\b(price(?: tag)?(?: (?:is|of|at|to|now|should be|must be))*:? )(\d[\d.,]*)(?![.,]?\d|%| ?[\p{L}\p{Sc}])/giu

export interface ReadRequest extends SaidJobs {
  wishes: Wishes
  offer: Offer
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
}

/** Reads a request to its last word: names first, since they may hold any words. */
export function readRequest(
  text: string,
  {
    products,
    earlier = { jobs: [], isOpen: false },
    before = { seconds: SECONDS_MIN },
    isBesidePhoto,
  }: Asking,
): ReadRequest {
  const [{ sign } = { sign: '$' }] = sumsIn(`${products.find(({ price }) => price)?.price}`)
  const priced = plainMoney(text).replace(
    PLAIN_PRICE,
    (_, before: string, sum: string) => before + sign + sum,
  )
  const known = {
    ...KNOWN,
    named: products.flatMap(({ name }) => [{ name }, { name: thingOf(name) }]),
  }
  const whole = openRequest(priced, known)
  const { quotes } = whole
  const { parts, rest } = cutParts(whole.said, (words) => {
    const part = { ...openSentence(words), quotes }
    const own = takeWishes(part, before)
    if (takeProducts(part, products).length > 0) return undefined
    for (const pattern of BESIDE_THE_POINT) part.takeAll(pattern)
    return part.left(REQUEST_FILLERS).length > 0 ? undefined : own
  })
  // Of a single result nothing can be said apart.
  const isSeveral =
    earlier.jobs.length !== 1 ||
    earlier.jobs[0]?.count !== 1 ||
    parts.length > 1 ||
    /\b[2-8](?=,)/.test(rest)
  const request = parts.length > 0 && isSeveral ? { ...openSentence(rest, known), quotes } : whole
  const named = takeProducts(request, products, { isBesidePhoto })
  const offer = takeOffer(request, text)
  const wishes = takeWishes(request, before)
  const { own, ...said } = takeJobs(request, {
    products: named,
    parts: isSeveral ? parts : [],
    earlier,
    wishes,
    wishesIn: (words) => takeWishes({ ...openSentence(words), quotes }, before),
  })
  for (const pattern of BESIDE_THE_POINT) request.takeAll(pattern)
  const both = BOTH.flatMap(({ wish, pattern }) => {
    const words = own.includes(wish) ? undefined : pattern.exec(request.said)?.[0]
    return words ? [{ wish, words }] : []
  })
  return {
    ...said,
    own,
    wishes: omit(wishes, [...own, ...both.map(({ wish }) => wish)]),
    offer,
    unread: [...request.left(REQUEST_FILLERS), ...both.map(({ words }) => words)],
  }
}

/** Reads what a note wants of a result that is there, together with its price. */
export function readNote(note: string, products: Products, before?: Before) {
  const earlier = { jobs: [{ media: 'video' as const, count: 1, product: null }], isOpen: false }
  const { wishes, offer, unread } = readRequest(note, { products, earlier, before })
  const price = priceWords(offer, '')
  return { wishes: { ...wishes, ...(price && { price }) }, unread }
}

/** The product that a few words name. */
export const productNamed = (text: string, products: Products) =>
  takeProducts(openRequest(text, { ...KNOWN, named: products }), products)[0]?.product
