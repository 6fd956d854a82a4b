import type { FilmWords } from '../films/film-job.ts'
import type { Creative, Shop } from '../tickets/shop.ts'
import type { Order, OrderedTake, Shown } from './order.ts'

/** Across and down. */
const SHAPES = {
  '9:16': [9, 16],
  '4:5': [4, 5],
  '1:1': [1, 1],
  '16:9': [16, 9],
} as const

/** The size of a film that is drawn. */
export function drawnSize({ shape, side }: Pick<Order, 'shape' | 'side'>) {
  const [across, down] = SHAPES[shape]
  const shorter = Math.min(across, down)
  return { width: (across * side) / shorter, height: (down * side) / shorter }
}

interface Asked {
  take: Pick<OrderedTake, 'line' | 'script'>
  order: Order
  seconds: number
  /** Its place among the films of the same photo, so that no two look alike. */
  look: number
}

/** A film that is drawn from the product's photo and the words of its script. */
export function filmOfPhoto({ name, price, photo }: Shown, asked: Asked, shop: Shop) {
  const { take, order, seconds, look } = asked
  const { shape, side } = order
  const words = wordsOf(take, { name, price })
  const film = { photo, music: shop.music(look), seconds, shape, side, look, words }
  const poster = shop.orderedAddress({ part: 'poster', ...film })
  return {
    url: shop.orderedAddress({ part: 'film', ...film }),
    poster,
    frames: [{ index: 1, role: 'hook', url: poster }],
    seconds,
    hasMusic: true,
    ...drawnSize(order),
  } satisfies Partial<Creative>
}

const sentencesOf = (text: string) => text.split(/(?<=[.!?])\s+/).filter(Boolean)

/** The sentences of a script without those that it opens with. */
export function sentencesAfter(line: string, script: string) {
  const opening = sentencesOf(line)
  return sentencesOf(script).filter((sentence) => !opening.includes(sentence))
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
  const sentences = sentencesAfter(line, script)
  const offer = sentences.findLastIndex((sentence) => sentence.startsWith(name))
  const told = sentences.slice(0, offer < 0 ? undefined : offer)
  const last = offer < 0 ? '' : sentences.slice(offer + 1).join(' ')
  return {
    lines: [line, ...told.filter((text) => text.length <= READABLE)],
    name,
    price,
    call: last && last.length <= SHORT ? last.replace(/\.$/, '') : CALL,
  }
}
