import { ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import { PICTURE_SIZES } from '../media/made/draw-picture.ts'
import type { OrderedShape } from '../media/made/made-files.ts'
import { writeScripts } from '../scripts/write-scripts.ts'
import type { Work } from '../tickets/asked-work.ts'
import type { Creative, Product, Shop } from '../tickets/shop.ts'
import type { OrderedTake } from './order.ts'

/** As many as a chat can ask for. */
const TAKES = 8
const FORMATS = ['macro', 'touch', 'tilt'] as const
export const USUAL_SHAPE = '9:16'
const PICTURE_SHAPE = '4:5'

/** Ideas for videos of a product that somebody added, with a script for each. */
export function takesFor({ name, about, price }: Product, seconds?: number): OrderedTake[] {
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
 * The plan settles all that the videos of an added product are made from, so that they stay as they
 * are when somebody changes or deletes the product.
 */
export function settled(work: Work, shop: Shop, shape: OrderedShape = USUAL_SHAPE): Work {
  const product = shop.product(work.product)
  if (work.media !== 'video' || !product || shop.films(product.slug).length > 0) return work
  const { name, price, photo } = product
  const takes = takesFor(product, work.seconds)
  const order = work.order ?? { shape, words: '', takes }
  return { ...work, order, shown: { name, price, photo } }
}
