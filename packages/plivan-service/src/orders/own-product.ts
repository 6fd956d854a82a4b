import { SCRIPT_PRODUCT_MAX, ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { kindOf } from '../products/product-kind.ts'
import { containsWords } from '../reading/same-words.ts'
import { sentencesOf, withEnd } from '../reading/sentences.ts'
import { themeWords } from '../scripts/themes.ts'
import { timesMade, writeScripts } from '../scripts/write-scripts.ts'
import { ideasFor } from '../tickets/life/material.ts'
import { nameInFilms, NO_NAME } from '../tickets/life/photographed-product.ts'
import type { Creative, DescribedProduct, Shop } from '../tickets/shop.ts'
import type { Work } from '../tickets/work.ts'
import { asShownNow, repriced } from './drawn-creative.ts'
import { exampleFor } from './example-builds.ts'
import type { Job } from './job.ts'
import {
  advertises,
  changesTerms,
  headlineOf,
  namesPrice,
  type Offer,
  offerMissingIn,
  pricesIn,
  priceWords,
  termsInWords,
  withNewPrice,
  withoutStruck,
} from './offer.ts'
import { omit, type Order, type OrderedTake, type Shown, USUAL_SIDE, type Wishes } from './order.ts'
import { withOwnNames } from './read-brief.ts'
import { readRequest } from './read-request.ts'
import { forbiddenIn } from './read-rules.ts'

/** The most ads that a chat can ask for at once. */
const TAKES = 8
/** More than there are openings, so that each opening is used. */
const SCRIPTS = 24
const FORMAT = 'photo'
export const USUAL_SHAPE = '9:16'
export const PICTURE_SHAPE = '4:5'
/** The scene, name and line of each idea for a picture, in the order in which they are offered. */
const PICTURES = [
  ['studio', 'In clear light', 'Alone at a plain wall, with the sun on it.'],
  ['room', 'In its corner', 'In a room, as if it had always stood there.'],
  ['close', 'From close by', 'So close that you see how it is made.'],
  ['gift', 'Ready to be given', 'In soft light, like a present.'],
  ['above', 'In good company', 'One in front, and two more behind it.'],
] as const

/**
 * Ideas for pictures of a product. Without a photo, they show only an opening line and the name.
 */
const picturesFor = (product: DescribedProduct): OrderedTake[] =>
  product.photo === null
    ? takesFor(product).map((take) => ({ ...take, wishes: { lines: [take.line, product.name] } }))
    : Array.from({ length: TAKES }, (_, at) => {
        const [scene, name, line] = PICTURES[at % PICTURES.length] ?? PICTURES[0]
        const again = at < PICTURES.length ? '' : ' once more'
        return { scene, name: name + again, line: line.replace('.', `${again}.`), script: '' }
      })

interface About {
  seconds?: number
  theme?: string | undefined
  /** The lines of earlier ads of the product. Their ideas come last. */
  made?: readonly string[]
}

export const ideasAbout = (
  media: Media,
  product: DescribedProduct,
  { seconds, theme, made = [] }: About = {},
) =>
  (media === 'image' ? picturesFor(product) : takesFor(product, seconds, theme)).toSorted(
    (a, b) => timesMade(a.line, made) - timesMade(b.line, made),
  )

/** Ideas for videos of a product, with a script for each. */
function takesFor(
  { name, facts, price, kind }: DescribedProduct,
  seconds?: number,
  theme?: string,
): OrderedTake[] {
  // The films have no voice, so the words must be short enough to be read on the picture.
  const asked = { formats: [FORMAT], sounds: ['none' as const], count: TAKES, theme }
  const product = name.slice(0, SCRIPT_PRODUCT_MAX)
  const request = ScriptsRequestSchema.parse({ product, ...asked, seconds })
  const scripts = writeScripts({ ...request, count: SCRIPTS }, { name, facts, price, kind })
  return scripts
    .filter(({ hook }, at) => scripts.findIndex((other) => other.hook === hook) === at)
    .map(({ hook, body, callToAction }) => ({
      name: hook.replace(/[.\s]+$/, ''),
      line: hook,
      script: [hook, body, callToAction].join(' '),
    }))
}

interface Settling {
  shop: Shop
  /** The chat's earlier plans, which still contain products that were deleted since. */
  earlier: readonly Work[]
  /** The product that the chat is about, if the shop does not list it. */
  unlisted: DescribedProduct | undefined
  /** Wishes that apply to everything in the request. */
  wishes: Wishes
  /** Wishes for each single video or picture. */
  each: readonly Wishes[] | undefined
  /** The chat's labels, which also name the example that it follows. */
  labels: readonly string[]
  /** The chat's previous order of this kind. New ads keep its shape. */
  before: Pick<Order, 'shape' | 'side'> | undefined
  /**
   * The names of ads that the chat has already made, so that the operator never pays for one twice.
   */
  made: readonly string[]
  /** A special price or occasion for these ads. */
  offer: Offer
  /** Whether the price was given after the words, which may name another one. */
  isPriceNewer: boolean
  /** A photo that was sent in the chat. It replaces the product's own. */
  photo: string | undefined
  /** The path of a logo that was sent in the chat. Null for films without a logo. */
  logo: string | null | undefined
  /** The name of the followed video's idea. The product may have an idea of the same name. */
  idea: string | undefined
  /** The finished ad that is repeated in another form, and the product as it showed it. */
  finished?: { take: OrderedTake; shown: Shown | undefined } | undefined
  /**
   * The lines of the followed video, with “{name}” in place of its product. Undefined if the ads
   * follow none.
   */
  followed?: readonly string[] | undefined
  /** The look to start with. If undefined, the looks continue after the product's existing ads. */
  look: number | undefined
  /** The operator's own idea for an opening. */
  opening: string | undefined
  /** The ideas that the ads keep from the waiting plan. */
  kept: NonNullable<Job['ideas']>
  /** The ideas that the plans since the last round have shown. */
  seen: readonly string[]
  /** Whether the operator's own words appear in addition to those of the offer. */
  isAdded: boolean
}

/**
 * Copies everything that the ads are made from into the plan, so that later changes to the product
 * do not affect them. Only ready-made ads need no order.
 */
export function withMaterial(work: Work, settling: Settling): Work {
  const { shop, labels, offer, logo, kept } = settling
  const { product: slug, media, order } = work
  const product = productOf(slug, settling)
  const repeated = settling.finished && renewed(settling.finished, product, offer)
  // The chosen idea may have moved or been dropped since the last plan.
  const place = kept.length > 0 && work.idea ? kept.indexOf(work.idea) : 0
  const example =
    shop.isPast || order
      ? undefined
      : exampleFor(labels, product ?? { name: shop.house.name || 'this' })
  const { lines: story = [], ...manner } = example ?? {}
  const price = isPriced(offer) ? (product?.price ?? '') : ''
  // The price that words may name. Those of a finished ad that is repeated have the new one already.
  const usual = (repeated ? product : shop.product(slug))?.price ?? ''
  const says = [...readyFor(work, shop), ...shopWideCreatives(work, shop)].find(
    ({ title }) => title === work.idea,
  )?.says
  const isOfWords = media === 'image' && !product?.photo
  // The operator's own opening also fits on a picture that consists of words.
  const written = isOfWords ? settling.opening : undefined
  const picked = written ?? says ?? (isOfWords ? work.idea : '')
  const name = isOfWords ? (product?.name ?? shop.house.name) : ''
  const each = Array.from({ length: Math.max(1, work.count) }, (_, at): Wishes => {
    const asked = { ...repeated?.wishes, ...settling.wishes, ...settling.each?.[at] }
    // A picture has no pace.
    const wishes = media === 'image' ? omit(asked, ['pace']) : asked
    const first = at === place && picked ? withEnd(picked) : ''
    const told = order?.words ? [order.words] : [first, first.includes(name) ? '' : name]
    const sum = wishes.price ?? price
    const now = wishes.price ?? product?.price ?? ''
    const before = wishes.lines ?? told
    // After “Only $20 today”, "it costs $18" replaces that price, whatever the shop's is.
    const named = settling.isPriceNewer && pricesIn(before.join('\n')).at(-1)?.written
    const words = before.map((line) => withNewPrice(line, named || usual, now)).filter(Boolean)
    // A price among the words only changes. It is not added again.
    const isThere = media === 'image' && words.some((line) => namesPrice(line, now))
    const isTold = (at === place && written) || (isThere && sum)
    const lines = wishes.lines || isTold ? words : undefined
    // All ads name the occasion, but an offer for one ad appears only on the first. "One more with
    // 20% off" must not change the ads of an order, so there it appears on the last.
    const isOffered = !offer.isForOne || at === (order ? work.count - 1 : 0)
    const ofThis = isOffered ? offer : { occasion: offer.occasion }
    // An ad for Valentine’s Day that should say "Be mine" says only that.
    // The scripts of an order do not mention an offer that is added later.
    const isWritten = order !== undefined && media === 'video'
    const isWhole = isWritten || (wishes.lines && !termsInWords(ofThis) && !settling.isAdded)
    const headline = isWhole ? '' : headlineOf(offerMissingIn(lines ?? told, ofThis))
    const said = withOffer(lines, media, [headline, isThere ? '' : sum], told)
    return { ...manner, ...wishes, ...(said && { lines: said }) }
  })
  const own = settling.opening
  const saved = termsInWords(offer) ? headlineOf(offer) : undefined
  // The discount comes first if the operator's own idea does not mention it.
  const idea = own && saved && !advertises(own) ? `${saved}. ${own}` : (own ?? saved)
  const opening = media === 'video' ? idea : undefined
  const isReady = !example && isReadyMade(work, { ...settling, each, opening })

  const described: DescribedProduct = product ?? {
    name: shop.house.name || NO_NAME,
    facts: shop.about,
    price: '',
    photo: null,
    kind: 'any',
  }
  const shown = {
    name: described.name,
    price: described.price,
    photo: described.photo,
    ...(logo !== undefined && { logo }),
  }
  if (isReady) {
    const planned = keepIdeas(readyFor(work, shop).map(takeOf), work.count, settling)
    return {
      ...work,
      ...(kept.length > 0 && { ideas: planned.map(({ name }) => name) }),
      ...(product && { shown }),
    }
  }
  const seconds = each[0]?.seconds ?? work.seconds
  const asked = { ...settling, each, opening, story, repeated }
  const next = order
    ? { order: withWishes(order, each, shop.product(slug)?.price, described.price) }
    : orderFor({ ...work, seconds, idea: work.idea ?? settling.idea ?? null }, described, asked)
  const look = settling.look ?? shop.made(slug).length
  return { ...work, ...next, seconds, order: { ...next.order, ...(look > 0 && { look }) }, shown }
}

/**
 * Lets each ad keep its idea when others are added or dropped. New ads get ideas that were not
 * shown yet, if any are left.
 */
export function keepIdeas<Take extends { name: string }>(
  takes: readonly Take[],
  count: number,
  { kept, seen }: Pick<Settling, 'kept' | 'seen'>,
): Take[] {
  const isSeen = ({ name }: Take) => Number(seen.includes(name))
  const others = takes
    .filter(({ name }) => !kept.includes(name))
    .toSorted((a, b) => isSeen(a) - isSeen(b))
  return Array.from(
    { length: count },
    (_, at) => takes.find(({ name }) => name === kept[at]) ?? others.shift(),
  ).filter((take) => take !== undefined)
}

/** Adds later wishes and a changed price to an order. */
const withWishes = (order: Order, each: readonly Wishes[], usual = '', price = usual): Order => ({
  ...order,
  shape: shapeOf(each, order.shape),
  takes: order.takes.map((take, at) =>
    repriced({ ...take, wishes: { ...each[at], ...take.wishes } }, usual, price),
  ),
})

/** The shape that all ads share, or the usual one. */
function shapeOf(each: readonly Wishes[], usual: Order['shape']) {
  const [shape = usual, another] = new Set(each.map((wishes) => wishes.shape ?? usual))
  return another ? usual : shape
}

type Settled = Settling & { each: readonly Wishes[] }

const isPriced = ({ price, oldPrice }: Offer) => Boolean(price ?? oldPrice)

/** The product to show, with the photo and the price that the request gives it. */
function productOf(slug: string | null, { shop, earlier, unlisted, photo, offer }: Settling) {
  const before = earlier.findLast(({ product }) => product === slug)?.shown
  const gone = before && { facts: [], kind: kindOf(before), ...before }
  const known: DescribedProduct | undefined =
    slug === null ? unlisted : (shop.product(slug) ?? gone)
  const forbidden = shop.rules(slug).flatMap(forbiddenIn)
  return (
    known && {
      ...known,
      facts: known.facts.filter((fact) => !forbidden.some((words) => containsWords(words, fact))),
      name: nameInFilms(known.name),
      ...(photo && { photo }),
      ...(isPriced(offer) && { price: priceWords(offer, known.price) }),
    }
  )
}

const readyFor = ({ media, product }: Work, shop: Shop) =>
  shop.creatives(media, product).filter((each) => product === null || each.product === product)

/** The chosen idea, if it shows the whole shop and not the product of the ad. */
const shopWideCreatives = ({ media, product, idea }: Work, shop: Shop) =>
  product === null
    ? []
    : shop.creatives(media, null).filter((each) => each.product === null && each.title === idea)

/** Whether the shop already has ready-made ads that match the request exactly. */
function isReadyMade(
  work: Work,
  { shop, unlisted, each, made, before, offer, photo, logo, opening, followed, kept }: Settled,
) {
  // Ready ads for the whole shop do not show an unlisted "leather saddle".
  if (work.product === null && unlisted) return false
  if (!shop.isStocked(work.product) || work.order || photo) return false
  // Pictures show no logo.
  if (work.media === 'video' && logo !== undefined) return false
  if (isPriced(offer) || offer.occasion) return false
  if (shop.isPast) return true
  if (!shop.looksAsMade(work.product)) return false
  // The plan promises a shape, and the shape of a ready film cannot change.
  const shape = before?.shape ?? (work.media === 'video' ? USUAL_SHAPE : undefined)
  if (shape && ideasFor(work, shop).some(({ ratio }) => ratio !== shape)) return false
  if (shopWideCreatives(work, shop).length > 0) return false
  const ready = readyFor(work, shop)
  if (ready.some(({ title }) => made.includes(title))) return false
  // An idea from the waiting plan that is not ready-made has to be drawn.
  if (kept.some((idea) => idea && ready.every(({ title }) => title !== idea))) return false
  // The operator never pays twice for the same film or picture, even in different chats.
  const known = shop.made(work.product)
  if (ideasFor(work, shop).some(({ line }) => known.includes(line))) return false
  // A ready film without words has no price either.
  if (offer.isPriceShown && ready.some(({ title, says }) => title === work.idea && says === ''))
    return false
  return (
    !each.some((wishes) => isSpecial(wishes, shape)) &&
    opening === undefined &&
    followed === undefined &&
    work.count <= ready.length
  )
}

/**
 * Creates an order with as many different takes as requested. A new order starts with the
 * operator's idea.
 */
function orderFor(
  work: Work,
  product: DescribedProduct,
  {
    shop,
    each,
    made,
    before,
    offer,
    opening,
    story,
    repeated,
    followed,
    kept,
    seen,
  }: Settled & { story: readonly string[]; repeated: OrderedTake | undefined },
) {
  const { media, seconds } = work
  const isMade = ({ name }: OrderedTake) => made.includes(name)
  const ideas = ideasAbout(media, product, {
    seconds,
    theme: offer.occasion,
    made: shop.made(work.product),
  }).toSorted((a, b) => Number(isMade(a)) - Number(isMade(b)))
  const isChosen = ({ name }: OrderedTake) => name === work.idea
  const ready = readyFor(work, shop).map(takeOf).map(forOccasion(offer))
  // Films of the whole shop show other products too, so only their title is used, as an opening.
  const shared = shopWideCreatives(work, shop).flatMap((idea) =>
    media === 'image' ? takeOf(idea) : openedWith(idea.title, ideas[0], product.name, seconds),
  )
  const known = [...ideas, ...ready, ...shared].filter(isChosen)
  // A finished ad keeps its own script, unless its idea has one for the new length or occasion.
  const isKept = known.length === 0 || (each[0]?.seconds === undefined && !offer.occasion)
  const chosen = repeated && isKept ? [forOccasion(offer)(repeated)] : known
  const [told = ideas[0]] = chosen
  // The idea that follows an opening is not used a second time.
  const used = shared.length > 0 ? ideas[0] : opening !== undefined && told
  const others = [...ideas, ...ready].filter((idea) => !isChosen(idea) && idea !== used)
  // All films mention "20% off", but only one has the operator's own idea.
  const offered = offer.isForOne
    ? undefined
    : sentencesOf(opening ?? '').find(
        (sentence) => advertises(sentence) || withEnd(sentence) === withEnd(headlineOf(offer)),
      )
  // A followed video was written for another product, so its lines are retold for this one.
  const retold = storyOf(followed ?? [], product)
  const first =
    opening === undefined
      ? [...chosen, ...retold].slice(0, 1)
      : openedWith(opening, told, product.name, seconds)
  const takes = [
    ...storyOf(story, product),
    // All videos that follow another one say the same, in different pictures.
    ...(followed ? withOwnNames(each.flatMap(() => first)) : first),
    ...others.flatMap((idea) =>
      offered === undefined
        ? idea
        : openedWith(offered, idea, product.name, seconds).map(({ line: hook, script }) => ({
            ...idea,
            hook,
            // Without the idea's own line, short films would all say the same.
            script:
              seconds < STORY_SECONDS ? script.replace(hook, () => `${hook} ${idea.line}`) : script,
          })),
    ),
  ]
  const usual = before?.shape ?? (media === 'video' ? USUAL_SHAPE : PICTURE_SHAPE)
  // "One of them with 20% off" changes a planned ad, unlike "one more with 20% off".
  const isNewOffer = offer.isForOne && opening !== undefined && !seen.includes(takes[0]?.name ?? '')
  const stay = isNewOffer && !kept.includes(null) ? [null, ...kept.slice(1)] : kept
  const planned = keepIdeas(takes, each.length, { kept: stay, seen })
  return {
    ideas: planned.map(({ name }) => name),
    order: {
      shape: shapeOf(each, usual),
      side: before?.side ?? USUAL_SIDE,
      words: '',
      takes: planned.map(saying(each, product.price)),
    },
  }
}

/**
 * Adds the offer to the words of a picture, or of a film that shows only the operator's own words.
 */
function withOffer(
  lines: string[] | undefined,
  media: Media,
  [headline, price]: [string, string],
  idea: readonly string[],
) {
  const offered = [headline, media === 'image' ? price : ''].filter(
    (each) => each && !lines?.includes(each),
  )
  const isSaid = lines ? lines.length > 0 : media === 'image' && offered.length > 0
  return isSaid ? [...(lines ?? idea), ...offered].filter(Boolean) : lines
}

/** Makes a take from a ready ad. A picture keeps its words, and a film without words gets none. */
function takeOf({ title: name, line, script, says, seconds }: Creative): OrderedTake {
  const take = { name, line, script }
  if (seconds === null) return says ? { ...take, wishes: { lines: [says] } } : take
  return says === '' ? { ...take, wishes: { lines: [] } } : take
}

/**
 * A finished ad with the product's present name and price, and without the offer that it opens with
 * if the new ad has another one, or none.
 */
function renewed(
  { take, shown }: NonNullable<Settling['finished']>,
  product: DescribedProduct | undefined,
  offer: Offer,
): OrderedTake {
  // The finished ad may have got a price of its own, which the new one replaces too.
  const wishes = { ...take.wishes, ...(take.wishes?.price && product && { price: product.price }) }
  const now = shown && product ? asShownNow({ ...take, wishes }, shown, product) : take
  if (!changesTerms(offer)) return now
  const lines = now.wishes?.lines?.filter((line) => !isOffer(line))
  const told = { ...now, wishes: { ...now.wishes, lines: lines?.length === 0 ? undefined : lines } }
  const [start = '', line = '', ...others] = sentencesOf(now.script)
  if (!line || !isOffer(start)) return told
  const name = line.replace(/[.\s]+$/, '')
  return { ...told, name, line, hook: line, script: [line, ...others].join(' ') }
}

/** Whether a line on an ad is about an offer, such as "20% off" or "Only 5 left". */
const isOffer = (line: string) =>
  advertises(line) || termsInWords(readRequest(line, { products: [] }).offer) !== ''

/** Opens a ready idea with the occasion, unless a discount does so or the idea has no words. */
const forOccasion =
  (offer: Offer) =>
  (take: OrderedTake): OrderedTake =>
    offer.occasion && !termsInWords(offer) && take.script
      ? { ...take, script: `${themeWords(offer.occasion).silent} ${take.script}` }
      : take

/** A shorter film only leaves time to read an opening and the offer. */
const STORY_SECONDS = 10

/** Puts another opening before an idea. */
function openedWith(
  opening: string,
  first: OrderedTake | undefined,
  product: string,
  seconds: number,
) {
  if (!first) return []
  const name = opening.replace(/[.\s]+$/, '')
  const line = /[!?…]$/.test(name) ? name : `${name}.`
  const offer = Math.max(0, first.script.lastIndexOf(product))
  const rest = seconds < STORY_SECONDS ? first.script.slice(offer) : first.script
  // After “Easter: 10% off”, a line that only says “Easter.” would repeat the day.
  const [day] = opening.split(': ')
  return [{ name, line, script: `${line} ${rest.replace(` ${day}. `, ' ')}`.trim() }]
}

const wordsOn = ({ lines = [] }: Wishes) => withoutStruck(lines.join(' ')).replace(/[.\s]+$/, '')

/** Names a take after the operator's own words on it. */
const saying =
  (each: readonly Wishes[], price: string) =>
  (idea: OrderedTake, at: number): OrderedTake => {
    const wishes = each[at] ?? {}
    const isPriceless = price !== '' && wishes.price === ''
    const take = isPriceless ? { ...idea, script: idea.script.replaceAll(`, ${price}`, '') } : idea
    const words = wordsOn(wishes)
    if (!words) return { ...take, wishes: { ...take.wishes, ...wishes } }
    const isFirst = each.findIndex((other) => wordsOn(other) === words) === at
    const name = isFirst ? words : `${words} ${at + 1}`
    return { ...take, name, line: take.scene ? take.line : withEnd(name), wishes }
  }

/** Adapts the story of an example, or of another product's film, to this product. */
function storyOf(
  story: readonly string[],
  { name, price }: Pick<DescribedProduct, 'name' | 'price'>,
) {
  const [first, ...lines] = story.map((line) => withEnd(line.replaceAll('{name}', () => name)))
  if (first === undefined) return []
  const offer = price ? `${name}, ${price}.` : `${name}.`
  const script = [first, ...lines, offer].join(' ')
  return [{ name: first.replace(/[.\s]+$/, ''), line: first, script }]
}

/** Whether there are wishes that a ready film cannot follow. */
const isSpecial = ({ shape, ...wishes }: Wishes, usual: Wishes['shape']) =>
  (shape !== undefined && shape !== usual) ||
  Object.values(wishes).some((wish) => wish !== undefined)
