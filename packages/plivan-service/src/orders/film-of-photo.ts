import type { FilmWords } from '../films/film-job.ts'
import type { OrderedShape } from '../media/made/made-files.ts'
import type { Creative, Shop } from '../tickets/shop.ts'
import type { OrderedTake, Shown } from './order.ts'

/** The size of a film that is drawn, in each shape. */
export const DRAWN_SIZES = {
  '9:16': { width: 720, height: 1280 },
  '4:5': { width: 720, height: 900 },
  '1:1': { width: 720, height: 720 },
  '16:9': { width: 1280, height: 720 },
}

interface Asked {
  take: Pick<OrderedTake, 'line' | 'script'>
  shape: OrderedShape
  seconds: number
  /** Its place among the films of the same photo, so that no two look alike. */
  look: number
}

/** A film that is drawn from the product's photo and the words of its script. */
export function filmOfPhoto({ name, price, photo }: Shown, asked: Asked, shop: Shop) {
  const { take, shape, seconds, look } = asked
  const words = wordsOf(take, { name, price })
  const order = { photo, music: shop.music(look), seconds, shape, look, words }
  const poster = shop.orderedAddress({ part: 'poster', ...order })
  return {
    url: shop.orderedAddress({ part: 'film', ...order }),
    poster,
    frames: [{ index: 1, role: 'hook', url: poster }],
    seconds,
    hasMusic: true,
    ...DRAWN_SIZES[shape],
  } satisfies Partial<Creative>
}

const CALL = 'Find it in the shop'
/** Longer sentences cannot be read while a shot lasts. */
const READABLE = 64
const SHORT = 34

/** The sentences of a script that can stand on the picture. Its last line names the product. */
export function wordsOf(
  { line, script }: Asked['take'],
  { name, price }: Pick<Shown, 'name' | 'price'>,
): FilmWords {
  const sentences = script.split(/(?<=[.!?])\s+/).filter(Boolean)
  const offer = sentences.findLastIndex((sentence) => sentence.startsWith(name))
  const told = sentences.slice(0, offer < 0 ? undefined : offer)
  const last = offer < 0 ? '' : sentences.slice(offer + 1).join(' ')
  return {
    lines: [line, ...told.filter((text) => text !== line && text.length <= READABLE)],
    name,
    price,
    call: last && last.length <= SHORT ? last.replace(/\.$/, '') : CALL,
  }
}
