import { PICTURE_SIZES } from '../media/made/draw-picture.ts'
import type { OrderedFile, OrderedShape } from '../media/made/made-files.ts'
import type { Work } from '../tickets/asked-work.ts'
import type { Creative, Film, Shop } from '../tickets/shop.ts'
import { filmOfPhoto, sentencesAfter } from './film-of-photo.ts'
import type { Order, OrderedTake } from './order.ts'

/** How often a result can be made again and still look different. */
const TAKES = 3

/** The size of a film in each shape. */
const FILM_SIZES = {
  '9:16': { width: 720, height: 1280 },
  '4:5': { width: 720, height: 900 },
  '1:1': { width: 720, height: 720 },
  '16:9': { width: 960, height: 540 },
}

/** Everything that was ordered, in its order, and then other takes of each. */
export function orderedCreatives(work: Work, order: Order, shop: Shop): Creative[] {
  return Array.from({ length: TAKES }, (_, again) =>
    order.takes.map((take, at) => {
      const place = at + again * order.takes.length
      const line = lineOf(take, again)
      const made = makeOne(work, order, { take: { ...take, line }, place }, shop)
      return {
        product: work.product,
        title: take.name,
        line,
        script: take.script,
        ratio: order.shape,
        hasWords: false,
        ...made,
      }
    }),
  ).flat()
}

interface Placed {
  take: OrderedTake
  /** Its place among all takes. */
  place: number
}

function makeOne(work: Work, order: Order, { take, place }: Placed, shop: Shop) {
  if (work.media === 'image') return pictureFor(work, order, place, shop)
  if (!work.shown && shop.films(work.product).length > 0) return filmFor(work, order, place, shop)
  const unknown = { name: take.name, price: '', photo: null }
  const shown = work.shown ?? shop.product(work.product) ?? unknown
  return filmOfPhoto(shown, { take, order, seconds: work.seconds, look: place }, shop)
}

/** Another take opens with another sentence of its script. */
function lineOf({ line, script }: OrderedTake, again: number) {
  if (again === 0) return line
  return sentencesAfter(line, script)[again - 1] ?? `${line} (take ${again + 1})`
}

function filmFor({ product, seconds }: Work, { shape }: Order, place: number, shop: Shop) {
  const films = shop.films(product)
  const film = films[place % films.length]
  if (!film) throw new Error(`There is no film of ${product}`)
  const from = Math.floor(place / films.length)
  const still = shop.addressOf(stillOf(film, shape, from))
  return {
    url: shop.orderedAddress({ film: film.file, seconds, shape, from }),
    poster: still,
    frames: [{ index: 1, role: 'hook' as const, url: still }],
    seconds,
    hasMusic: film.hasSound,
    ...FILM_SIZES[shape],
  }
}

const STILLS: Record<OrderedShape, string> = {
  '9:16': '9x16',
  '4:5': '4x5',
  '1:1': '4x5',
  '16:9': '16x9',
}

/** The last shot only ever ends a film, so it begins none. */
const stillOf = ({ name, shots }: Film, shape: OrderedShape, from: number) =>
  `cuts/${name}-${STILLS[shape]}-${(from % (shots - 1)) + 1}.webp`

function pictureFor({ product, shown }: Work, { shape, words }: Order, look: number, shop: Shop) {
  const { photo = null, name = '' } = shown ?? shop.product(product) ?? {}
  const file: OrderedFile = { photo, shape, look, words: photo ? words : words || name }
  const url = shop.orderedAddress(file)
  return {
    url,
    poster: url,
    frames: [],
    seconds: null,
    hasMusic: false,
    ...PICTURE_SIZES[shape],
  }
}
