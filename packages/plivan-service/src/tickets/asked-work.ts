import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import {
  type Changed,
  ChangedSchema,
  type Order,
  OrderSchema,
  type Shown,
  ShownSchema,
} from '../orders/order.ts'
import { escaped } from '../word-patterns.ts'
import type { Media, Shop } from './shop.ts'

/** One job of a plan: a number of videos or pictures of one product. */
export interface Work {
  media: Media
  count: number
  seconds: number
  /** The product's slug, or null for one that only the operator's photo shows. */
  product: string | null
  /** The title of the creative that the operator chose as the idea. */
  idea: string | null
  /** How it must look, when the wizard ordered it or nothing else tells. */
  order?: Order | undefined
  /** A product of which the shop has no film, as it was when the plan was made. */
  shown?: Shown | undefined
  /** Results that somebody had changed. */
  changed?: Changed[] | undefined
}

export interface Asked {
  /** Empty when the words ask for the ads' numbers and not for new ads. */
  media: { media: Media; count: number }[]
  products: string[]
  seconds: number
  /** Whether the newest words name videos or pictures. */
  namesMedia: boolean
  /** Whether more are asked for than are made at once. */
  isTooMany: boolean
}

/** As many are made at once. */
export const COUNT_MAX = 8
const DEFAULT_SECONDS = 15
const NUMBERS: Readonly<Record<string, number>> = {
  'a couple of': 2,
  'a few': 3,
  'a dozen': 12,
  a: 1,
  an: 1,
  one: 1,
  two: 2,
  three: 3,
  four: 4,
  five: 5,
  six: 6,
  seven: 7,
  eight: 8,
  nine: 9,
  ten: 10,
  eleven: 11,
  twelve: 12,
}
const LENGTH = /\b(\d+)[\s-]*(?:s|sec|seconds?)\b/i
const FIGURES = /\b(numbers|results|performance|performed|roas|spend|sold best|best ads)\b/i
const NOUNS = {
  video: 'videos?|clips?|reels?',
  image: 'pictures?|images?|photos?|banners?|carousels?',
}
/** "A video with three openings" means three videos. */
const VERSIONS = 'openings?|versions?|variations?|variants?|hooks?|takes'

/**
 * Reads requests, newest first. "A bit shorter" still means the videos of the request before.
 * `besidePhoto` is the one that came with a photo of its product.
 */
export function readWords(texts: string[], shop: Shop, besidePhoto?: string): Asked {
  const told = texts.map((text) => text.replaceAll('Fern & Ember', ''))
  const [newest = ''] = told
  const media = told.map((words) => mediaOf(words.replace(LENGTH, ''))).find(isSomething)
  const products = told
    .map((words, at) => productsOf(words, shop, texts[at] === besidePhoto))
    .find(isSomething)
  const seconds = told.map((words) => LENGTH.exec(words)?.[1]).find(Boolean)
  const namesMedia = mediaOf(newest).length > 0
  const wanted = media ?? [{ media: 'video', count: 1 }]
  return {
    media:
      FIGURES.test(newest) && !namesMedia
        ? []
        : wanted.map((each) => ({ ...each, count: Math.min(each.count, COUNT_MAX) })),
    isTooMany: wanted.some(({ count }) => count > COUNT_MAX),
    products: products ?? [],
    seconds: Number(seconds ?? DEFAULT_SECONDS),
    namesMedia,
  }
}

const isSomething = (list: unknown[]) => list.length > 0

/** Beside a video, pictures count only with a number: they may be what the video is made from. */
function mediaOf(words: string): Asked['media'] {
  const video = countOf(words, NOUNS.video) ?? (has(words, NOUNS.video) ? 1 : 0)
  const image = countOf(words, NOUNS.image) ?? (!video && has(words, NOUNS.image) ? 1 : 0)
  const asked = [
    { media: 'video' as const, count: video },
    { media: 'image' as const, count: image },
  ].filter(({ count }) => count > 0)
  const [only, another] = asked
  const versions = countOf(words, VERSIONS) ?? 1
  return only?.count === 1 && !another ? [{ ...only, count: versions }] : asked
}

/** Names need not end in a letter, as that of a "Mug (blue)". */
const has = (words: string, nouns: string) =>
  new RegExp(String.raw`(?<!\w)(?:${nouns})(?!\w)`, 'i').test(words)

function countOf(words: string, nouns: string): number | undefined {
  const number = String.raw`\d+|${Object.keys(NUMBERS).join('|')}`
  // The number nearest to the noun counts: "for $38 two videos".
  const counted = String.raw`\b(${number})\s+(?:(?!(?:${number})\s)[\w:-]+\s+){0,2}?(?:${nouns})\b`
  const written = new RegExp(counted, 'i').exec(words)?.[1]?.toLowerCase()
  return written ? Number(written) || (NUMBERS[written] ?? 1) : undefined
}

/**
 * Finds products by name, or by the last word of it when no other product ends in that word. Beside a
 * photo only the whole name counts: "my blue mug" is the one on the photo.
 */
function productsOf(words: string, { products }: Shop, isBesidePhoto: boolean) {
  const thingOf = (name: string) => name.split(' ').at(-1) ?? name
  const named = products.filter(({ name }) => {
    const thing = thingOf(name)
    const isOnly =
      !isBesidePhoto && products.filter((other) => thingOf(other.name) === thing).length === 1
    return has(words, isOnly ? `${escaped(name)}|${escaped(thing)}s?` : escaped(name))
  })
  return named.map(({ slug }) => slug)
}

const ArgsSchema = z.object({
  media: z.enum(['video', 'image']),
  count: z.int(),
  duration_sec: z.int(),
  product_slug: z.string().nullable(),
  idea: z.string().nullable(),
  order: OrderSchema.optional(),
  shown: ShownSchema.optional(),
  changed: z.array(ChangedSchema).optional(),
})

/** The arguments of a plan's paid step, from which `workOf` reads the work again. */
export const argsOf = (work: Work, shop: Shop): JsonObject => ({
  media: work.media,
  count: work.count,
  duration_sec: work.seconds,
  products: [shop.product(work.product)?.name ?? work.shown?.name ?? 'your product'],
  product_slug: work.product,
  idea: work.idea,
  mode: 'invent_new',
  ...(work.order && { order: work.order }),
  ...(work.shown && { shown: work.shown }),
  ...(work.changed && { changed: work.changed }),
})

export function workOf(args: JsonObject): Work | undefined {
  const read = ArgsSchema.safeParse(args)
  if (!read.success) return undefined
  const { duration_sec: seconds, product_slug: product, ...rest } = read.data
  return { ...rest, seconds, product }
}
