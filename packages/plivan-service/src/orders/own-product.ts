import { ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import { writeScripts } from '../scripts/write-scripts.ts'
import type { Work } from '../tickets/asked-work.ts'
import { NO_NAME } from '../tickets/life/photographed.ts'
import type { Described, Shop } from '../tickets/shop.ts'
import { exampleFor } from './example-builds.ts'
import { type Order, type OrderedTake, USUAL_SIDE, type Wishes } from './order.ts'

/** As many as a chat can ask for. */
const TAKES = 8
const FORMATS = ['macro', 'touch', 'tilt'] as const
export const USUAL_SHAPE = '9:16'
const PICTURE_SHAPE = '4:5'
/** Pictures that nobody has described show the product in one of these after another. */
const SCENES = ['studio', 'room', 'close', 'gift', 'above'] as const

/** Ideas for videos of a product, with a script for each. */
export function takesFor({ name, facts, price, kind }: Described, seconds?: number): OrderedTake[] {
  // Their films have no voice, so the words must be short enough to stand on the picture.
  const asked = { formats: [...FORMATS], sounds: FORMATS.map(() => 'none' as const), count: TAKES }
  const request = ScriptsRequestSchema.parse({ product: name, ...asked, seconds })
  return writeScripts(request, { name, facts, price, kind }).map(
    ({ hook, body, callToAction }, at) => ({
      name: hook.replace(/[.\s]+$/, ''),
      line: hook,
      script: [hook, body, callToAction].join(' '),
      scene: SCENES[at % SCENES.length] ?? 'studio',
    }),
  )
}

interface Settling {
  shop: Shop
  /** What a chat is about that names no product of the shop. */
  unlisted: Described | undefined
  /** What the request says about all that it asks for. */
  wishes: Wishes
  /** They also name the example that a chat follows. */
  labels: readonly string[]
  /** What the chat ordered before. Its videos keep their shape. */
  before: Pick<Order, 'shape' | 'side'> | undefined
}

/**
 * The plan settles all that the ads are made from, so that they stay as they are when somebody changes
 * or deletes the product. Only what the shop has in its shelves already needs no order.
 */
export function settled(
  work: Work,
  { shop, unlisted, wishes: said, labels, before }: Settling,
): Work {
  const { product: slug, media, order, count } = work
  const product = slug === null ? unlisted : shop.product(slug)
  const ready = shop.creatives(media, slug).filter((creative) => creative.product === slug)
  const example = shop.isPast || order ? undefined : exampleFor(labels, product ?? { name: 'this' })
  const { lines: story = [], ...manner } = example ?? {}
  const wishes: Wishes = { ...manner, ...said }
  const isReady =
    shop.isStocked(slug) &&
    !example &&
    !order &&
    (shop.isPast || (!isSpecial(wishes) && count <= ready.length))
  if (isReady || (!product && shop.isStocked(slug))) return work
  const shown = product ?? {
    name: shop.house.name || NO_NAME,
    facts: [],
    price: '',
    photo: null,
    kind: 'any' as const,
  }
  const { name, price, photo } = shown
  const shape = wishes.shape ?? (media === 'video' ? (before?.shape ?? USUAL_SHAPE) : PICTURE_SHAPE)
  const side = before?.side ?? USUAL_SIDE
  const seconds = wishes.seconds ?? work.seconds
  const takes = [...storyOf(story, shown), ...takesFor(shown, seconds)].slice(0, Math.max(1, count))
  const made = order ?? {
    shape,
    side,
    words: '',
    takes: takes.map((take) => ({ ...take, wishes })),
  }
  return { ...work, seconds, order: made, shown: { name, price, photo } }
}

/** An example's story with the product in it, as the script of the first film. */
function storyOf(
  [first, ...lines]: readonly string[],
  { name, price }: Pick<Described, 'name' | 'price'>,
) {
  if (first === undefined) return []
  const offer = price ? `${name}, ${price}.` : `${name}.`
  const script = [first, ...lines, offer].join(' ')
  return [{ name: first.replace(/[.\s]+$/, ''), line: first, script }]
}

/** Ready films cannot follow these wishes. */
const isSpecial = ({ lines, place, seconds, shape, music }: Wishes) =>
  [lines, place, seconds, shape, music].some((wish) => wish !== undefined)
