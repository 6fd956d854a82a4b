import { currencyExponent } from '@plivan/contract/currencies.ts'
import type { Media, VariantKeyframe } from '@plivan/contract/records/variant.ts'
import { type OrderedFile, orderedFileName } from '../media/made/made-files.ts'
import type { MediaEntry, MediaFiles } from '../media/media-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import type { ChatInsights } from '../meta/answers/insights-for-chats.ts'
import { ideasAbout } from '../orders/own-product.ts'
import { productFacts } from '../products/product-facts.ts'
import { kindOf, type ProductKind } from '../products/product-kind.ts'
import type { StoredProduct } from '../products/stored-product.ts'

/** A product as the planner knows it. */
interface Product {
  slug: string
  name: string
  formerNames?: StoredProduct['formerNames'] | undefined
  /** One sentence, or empty when the product has no description. */
  about: string
  /** All sentences of its description. */
  facts: string[]
  kind: ProductKind
  /** Such as "$28", or empty without a price. */
  price: string
  formerPrices?: StoredProduct['formerPrices']
  imageUrl: string | null
  /** The name of its photo among the public files. */
  photo: string | null
}

/** The part of a product that ads need, even if the shop does not list the product. */
export type DescribedProduct = Pick<Product, 'name' | 'facts' | 'kind' | 'price' | 'photo'>

/** The name and logo with which ads are signed. */
export interface House {
  name: string
  /** The path of its logo on this service. */
  logo: string | null
}

/** A video or picture that a run can deliver. */
export interface Creative {
  /** The slug of the product that it shows, or null when it shows the whole shop. */
  product: string | null
  title: string
  line: string
  script: string
  /** The words on a ready film or picture, without its signature. */
  says?: string
  url: string
  poster: string
  seconds: number | null
  width: number | null
  height: number | null
  /** Such as "9:16". */
  ratio: string | null
  frames: VariantKeyframe[]
  hasWords: boolean
  hasMusic: boolean
}

type Idea = Pick<Creative, 'product' | 'title' | 'line' | 'poster'>

type Material = Record<Media, Creative[]> & {
  addressOf: MediaFiles['addressOf']
  /** The name, photo and price with which the ready material shows a product. */
  lookOf: (slug: string) => string | undefined
  /** The shop that signs the material. */
  house: House
}
export type Shop = ReturnType<typeof openShop>

export const DEMO_SHOP_NAME = 'Fern & Ember'

const FRAME_ROLES = ['hook', 'product', 'end'] as const
export const IDEAS_MAX = 3

/** The kinds of media that serve as results, best first. */
const MATERIAL = {
  video: ['video', 'video-clean'],
  image: ['picture', 'product', 'poster'],
} as const

/** Reads the ready videos and pictures that runs deliver as their results. */
export function readMaterial({ catalogue, addressOf }: MediaFiles): Material {
  const photoOf = (slug: string | null) =>
    catalogue.find(({ kind, product }) => kind === 'product' && product === slug)?.file

  const creativesOf = (media: Media) =>
    MATERIAL[media].flatMap((kind) =>
      catalogue.filter((entry) => entry.kind === kind).map(creativeOf),
    )

  function creativeOf(entry: MediaEntry): Creative {
    const { file, product, script, seconds, width, height, ratio, clean, hasSound } = entry
    const frames = catalogue
      .filter(({ video }) => video === file)
      .map((frame, at): VariantKeyframe => ({
        index: at + 1,
        role: FRAME_ROLES[at] ?? 'detail',
        url: addressOf(frame.file),
      }))
    return {
      product,
      ...wordsOf(entry),
      // The copy without words has no script.
      script: entry.kind === 'video-clean' ? '' : script.join(' '),
      says: entry.words.slice(0, seconds === null ? 1 : -2).join(' '),
      url: addressOf(file),
      poster: posterOf(entry),
      seconds,
      width,
      height,
      ratio,
      frames,
      hasWords: Boolean(clean),
      hasMusic: hasSound,
    }
  }

  /** Every line must be unique, because a result is matched to its material by its line. */
  function wordsOf({ kind, title, script, file }: MediaEntry) {
    if (kind === 'product') return { title: `${title}, just as it is`, line: script[0] ?? title }
    // A film's still and its copy without words use the film's last line instead of its first, to
    // stay unique.
    const film =
      kind === 'poster' ? catalogue.find(({ poster }) => poster === file)?.script : script
    const isSecond = kind === 'poster' || kind === 'video-clean'
    return { title, line: film?.at(isSecond ? -1 : 0) ?? title }
  }

  function posterOf({ kind, product, poster, file }: MediaEntry) {
    // The film's own poster shows words, so the copy without words uses a photo.
    const photo = kind === 'video-clean' && photoOf(product)
    return addressOf(photo || (poster ?? file))
  }

  const looks = new Map(
    catalogue.flatMap(({ kind, product, title: name, file, price = '' }) =>
      kind === 'product' && product
        ? [[product, lookFrom({ name, imageUrl: addressOf(file), price })]]
        : [],
    ),
  )
  return {
    video: creativesOf('video'),
    image: creativesOf('image'),
    addressOf,
    lookOf: (slug) => looks.get(slug),
    house: { name: DEMO_SHOP_NAME, logo: new URL(addressOf('brand/logo-seal.png')).pathname },
  }
}

const lookFrom = ({ name, imageUrl, price }: Pick<Product, 'name' | 'imageUrl' | 'price'>) =>
  JSON.stringify([name, imageUrl && nameInAddress(imageUrl), price])

interface Owner {
  house?: House
  /** The name and logo that sign the ads of a product. */
  houseOf?: (slug: string | null) => House
  /** The campaigns of the shop's ad account, which a question may name. */
  campaigns?: () => readonly { name: string }[]
  /** The figures of the shop's ads at that time, or null while Meta is not connected. */
  insights?: (at: string) => ChatInsights | null
  /** The credits that the shop has left. */
  balance?: () => number
  /** The shop's description of itself. */
  about?: string[]
  /** The first lines of everything that was made for a product, in any chat. */
  made?: (product: string | null) => readonly string[]
  /** Whether exactly this film or picture was made before, or is being made. */
  isMade?: (creative: Pick<Creative, 'poster'>) => boolean
  /** The organisation's rules for all ads, and those for the ads of this product. */
  rules?: (product: string | null) => string[]
  /** The address of a photo, by its name among the public files. */
  photoAddressOf?: (name: string) => string
  /** True for runs in the past, which delivered ready material instead of drawing their results. */
  isPast?: boolean
}

/** Combines an organisation's products with the material for results. */
export function openShop(
  material: Material,
  stored: StoredProduct[],
  {
    house = { name: '', logo: null },
    houseOf = () => house,
    campaigns = () => [],
    insights = () => null,
    balance = () => 0,
    about = [],
    made = () => [],
    isMade = () => false,
    rules = () => [],
    photoAddressOf = (name) => name,
    isPast = false,
  }: Owner = {},
) {
  const products = stored.map((product) => {
    const known = read.get(product) ?? productOf(product)
    read.set(product, known)
    return known
  })
  /**
   * The demo shop's products. Its ready films and pictures are for no other shop, even if that has
   * products with the same names.
   */
  const pack = new Set(stored.flatMap(({ slug, source }) => (source === 'pack' ? [slug] : [])))

  /** Whether a shop still has the name and logo with which the ready material is signed. */
  const isSigner = ({ name, logo }: House) =>
    (!name || name === material.house.name) && (!logo || logo === material.house.logo)

  /** Whether the ready material shows a product and its shop as they are now. */
  function looksAsMade(slug: string | null) {
    const product = products.find((candidate) => candidate.slug === slug)
    return (
      !product || (isSigner(houseOf(slug)) && lookFrom(product) === material.lookOf(product.slug))
    )
  }

  /** The address of a file that is only made when it is opened. */
  const orderedAddress = (order: OrderedFile) => material.addressOf(orderedFileName(order))

  const isOwn = ({ product }: Pick<Creative, 'product'>) =>
    pack.size > 0 && (product === null || pack.has(product))

  /** Sorts material of the product first, then material of the whole shop, then the rest. */
  function creativesFor(media: Media, slug: string | null) {
    const rank = (product: string | null) => (product === slug ? 0 : product === null ? 1 : 2)
    // Planned and running work still shows its product after the product was deleted.
    const isGone = pack.size > 0 && products.every((product) => product.slug !== slug)
    const isMeant = (creative: Creative) => isOwn(creative) || (isGone && creative.product === slug)
    return material[media].filter(isMeant).toSorted((a, b) => rank(a.product) - rank(b.product))
  }

  const sketchedIdeas = (media: Media, product: DescribedProduct, slug: string | null) =>
    ideasAbout(media, product, { made: made(slug) }).map(
      ({ name: title, line, script, scene }, look): Idea => {
        const words = scene ? '' : line
        const still = { photo: product.photo, shape: '9:16' as const, look, words }
        // The first line of a film is its title, so the others describe it.
        const about = scene ? line : script.slice(line.length).trim()
        return { product: slug, title, line: about, poster: orderedAddress(still) }
      },
    )

  return {
    campaigns,
    insights,
    balance,
    about,
    made,
    isMade,
    rules,
    house,
    houseOf,
    isPast,
    photoAddressOf,
    addressOf: material.addressOf,
    orderedAddress,
    products,
    product: (slug: string | null) => products.find((product) => product.slug === slug),
    /**
     * Whether there are ready films and pictures of a product. Products that the operator added
     * have none.
     */
    isStocked: (slug: string | null) => (slug === null ? pack.size > 0 : pack.has(slug)),
    looksAsMade,
    creatives: creativesFor,
    /** The ideas that the planner offers. `unlisted` is a product that only the chat knows. */
    ideas(media: Media, slug: string | null, unlisted?: DescribedProduct): Idea[] {
      const product = products.find((candidate) => candidate.slug === slug)
      const added = unlisted ?? (looksAsMade(slug) ? undefined : product)
      if (added) return sketchedIdeas(media, added, slug)
      const before = made(slug)
      // A product's photo, a film's copy without words and material of the whole shop do not count
      // as new.
      const isNew = ({ line, script, says, product: shown }: Creative) =>
        script !== '' && says !== '' && shown === slug && !before.includes(line)
      return creativesFor(media, slug)
        .filter(({ product: shown }) => slug === null || shown === slug || shown === null)
        .slice(0, IDEAS_MAX)
        .toSorted((a, b) => Number(isNew(b)) - Number(isNew(a)))
    },
  }
}

/**
 * Caches products by their stored record, because each commit opens the shop again. A changed
 * record is a new object.
 */
const read = new WeakMap<StoredProduct, Product>()

function productOf(stored: StoredProduct): Product {
  const { slug, name, formerNames, price, currency, imageUrl, industry, source } = stored
  const facts = productFacts(stored)
  const kind = kindOf({ name, industry })
  const photo = imageUrl && nameInAddress(imageUrl)
  return {
    slug,
    name,
    // Requests from before a product was renamed may already use its current name.
    formerNames: formerNames && [{ name, until: '' }, ...formerNames],
    about: facts[0] ?? '',
    facts,
    kind: kind === 'any' && !industry ? (stored.kind ?? kind) : kind,
    price: priceTag(price, currency),
    formerPrices: stored.formerPrices,
    imageUrl,
    // The photos of the demo shop's products also exist without their background.
    photo: source === 'pack' ? (photo?.replace('shop/products/', 'shop/cut-outs/') ?? null) : photo,
  }
}

/** The price that a product had at a given time. */
export const priceAt = (
  { price, formerPrices = [] }: Pick<Product, 'price' | 'formerPrices'>,
  time: string,
) => formerPrices.find(({ until }) => time < until)?.price ?? price

/** "$28" or "$28.50". */
export function priceTag(price: number | null, currency: string | null) {
  if (price === null || !currency) return ''
  const format = { style: 'currency', currency, trailingZeroDisplay: 'stripIfInteger' } as const
  const tag = new Intl.NumberFormat('en-US', format)
  return tag.format(price / 10 ** currencyExponent(currency))
}
