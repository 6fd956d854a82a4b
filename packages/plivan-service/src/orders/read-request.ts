import { FILLERS, wordsOf } from '../reading/sentence.ts'
import type { Wishes } from './order.ts'
import { openRequest } from './quotes.ts'
import { type Earlier, JOB_WORDS, type SaidJobs, takeJobs, takeProducts } from './read-jobs.ts'
import { type Offer, priceWords, takeOffer } from './read-offer.ts'
import { type Before, SECONDS_MIN, takeWishes, WISH_WORDS } from './read-wishes.ts'

/** They say no more than that something is wanted, or that it should be good. */
const REQUEST_FILLERS = wordsOf(`
  ${[...FILLERS].join(' ')}
  make makes making made create creating film design produce do doing order start
  something anything ad ads advert adverts creative creatives content post posts story stories
  product products shop store business brand company instagram facebook tiktok youtube meta online
  try nice beautiful pretty good great cool lovely simple elegant modern clean professional stunning attractive
  showing shows note notes take version change changed least most around perfect wonderful amazing fantastic awesome super fine thumbs
  light look looks looking feel feels feeling mood style tone vibe version format size way
  same all both whole only exactly just meant mean called sell sells says say so costs still more again instead rather than better enough if possible else
  retry redo fresh new other once surprise
  it'd that's there's think but about what different put bit feel free idea ideas end begin
`)
const KNOWN = new Set([...JOB_WORDS, ...WISH_WORDS, ...REQUEST_FILLERS])

/** Whom it is for, and by when it is needed, is nothing to see. */
const BESIDE_THE_POINT = [
  // "We sell mugs. Make a video of …"
  /(?:^|[.!?] )(?:we|i|our|my|it)\b(?:'\w+)? (?!(?:want|need|would|like|love|wish)\b)[^.!?]*(?=[.!?] +\S)/,
  /\b(?:don't|do not|didn't) (?:really )?(?:like|love)\b|\bnot (?:quite|right|good|this|it)\b/,
  /\bfor (?:(?:my|our|the|all|any|your|their|a|an) )?(?:¦{1,2} )?(?!with\b)\p{L}(?:(?! (?:with|in|on|and)\b)[^,.;:!?¦])*/u,
  /\b(?:by|until|till|before|on|this|next) (?:\w+day|week|weekend|month|tomorrow|today|tonight)s?\b/,
]

export interface ReadRequest extends SaidJobs {
  wishes: Wishes
  offer: Offer
  /** What nobody here has understood. */
  unread: string[]
}

export type Products = readonly { slug: string; name: string }[]

interface Asking {
  products: Products
  earlier?: Earlier
  before: Before
  /** The product is on a photo that came with the request. */
  isBesidePhoto?: boolean
}

/** Reads a request to its last word: names first, since they may hold any words. */
export function readRequest(
  text: string,
  { products, earlier = { jobs: [], isOpen: false }, before, isBesidePhoto }: Asking,
): ReadRequest {
  const request = openRequest(text, KNOWN, products)
  const named = takeProducts(request, products, { isBesidePhoto })
  const offer = takeOffer(request)
  const wishes = takeWishes(request, before)
  const jobs = takeJobs(request, named, earlier)
  for (const pattern of BESIDE_THE_POINT) request.takeAll(pattern)
  return { ...jobs, wishes, offer, unread: request.left(REQUEST_FILLERS) }
}

/** Reads what a note wants of a result that is there, together with its price. */
export function readNote(
  note: string,
  products: Products,
  before: Before = { seconds: SECONDS_MIN },
) {
  const earlier = { jobs: [{ media: 'video' as const, count: 1, product: null }], isOpen: false }
  const { wishes, offer, unread } = readRequest(note, { products, earlier, before })
  const price = priceWords(offer, '')
  return { wishes: { ...wishes, ...(price && { price }) }, unread }
}

/** The product that a few words name. */
export const productNamed = (text: string, products: Products) =>
  takeProducts(openRequest(text), products)[0]?.product
