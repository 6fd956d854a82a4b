import { ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import { PICTURE_SIZES } from '../media/made/draw-picture.ts'
import { writeScripts } from '../scripts/write-scripts.ts'
import type { Work } from '../tickets/asked-work.ts'
import type { Creative, Described, Product, Shop } from '../tickets/shop.ts'
import { type Order, type OrderedTake, USUAL_SIDE } from './order.ts'

/** As many as a chat can ask for. */
const TAKES = 8
const FORMATS = ['macro', 'touch', 'tilt'] as const
export const USUAL_SHAPE = '9:16'
const PICTURE_SHAPE = '4:5'

/** Ideas for videos of a product that somebody added, with a script for each. */
export function takesFor({ name, about, price }: Described, seconds?: number): OrderedTake[] {
  // Their films have no voice, so the words must be short enough to stand on the picture.
  const asked = { formats: [...FORMATS], sounds: FORMATS.map(() => 'none' as const), count: TAKES }
  const scripts = writeScripts(ScriptsRequestSchema.parse({ product: name, ...asked, seconds }), {
    name,
    facts: about ? [about] : [],
    price,
  })
  return scripts.map(({ hook, body, callToAction }) => ({
    name: hook.replace(/[.\s]+$/, ''),
    line: hook,
    script: [hook, body, callToAction].join(' '),
  }))
}

/** The pictures that can be made of an added product: its photo as it is, and others with words. */
export function picturesOf(product: Product, orderedAddress: Shop['orderedAddress']): Creative[] {
  const { slug, name, photo, imageUrl } = product
  const picture = (take: OrderedTake, url: string, size: Partial<Creative> = {}): Creative => ({
    product: slug,
    title: take.name,
    line: take.line,
    script: take.script,
    url,
    poster: url,
    seconds: null,
    width: null,
    height: null,
    ratio: null,
    frames: [],
    hasWords: false,
    hasMusic: false,
    ...size,
  })
  const asItIs = { name: `${name}, just as it is`, line: `The ${name}, as you took it`, script: '' }
  const worded = takesFor(product).map((take, look) => {
    const url = orderedAddress({ photo, shape: PICTURE_SHAPE, look, words: take.line })
    return picture(take, url, { ratio: PICTURE_SHAPE, ...PICTURE_SIZES[PICTURE_SHAPE] })
  })
  return imageUrl ? [picture(asItIs, imageUrl), ...worded] : worded
}

/**
 * The plan settles all that the ads of a product are made from of which the shop has only a photo, so
 * that they stay as they are when somebody changes or deletes the product.
 */
export function settled(
  work: Work,
  shop: Shop,
  /** The product of a chat that names none, as the operator's photo shows it. */
  photographed: Described | undefined,
  /** What the chat ordered before. Its videos keep their shape. */
  before: Pick<Order, 'shape' | 'side'> | undefined,
): Work {
  const { product: slug, media } = work
  const product = slug === null ? photographed : shop.product(slug)
  const isReady = slug !== null && (media === 'image' || shop.films(slug).length > 0)
  if (!product || isReady) return work
  const { name, price, photo } = product
  const shape = media === 'video' ? (before?.shape ?? USUAL_SHAPE) : PICTURE_SHAPE
  const side = before?.side ?? USUAL_SIDE
  const takes = takesFor(product, work.seconds)
  const order = work.order ?? { shape, side, words: '', takes }
  return { ...work, order, shown: { name, price, photo } }
}
