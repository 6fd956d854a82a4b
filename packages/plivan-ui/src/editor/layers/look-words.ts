import type { CatalogueEntry } from '../../overlays/entry/catalogue.ts'
import { drawingOf, missingWord } from '../../overlays/entry/drawing.ts'
import type { DesignWords } from '../../overlays/entry/layer.ts'

/** Hold the place of words that a look cannot do without and that only the shop can write. */
const UNWRITTEN: DesignWords = {
  shop: 'Your shop',
  site: 'yourshop.com',
  line: 'Your product',
  offer: 'Your offer',
  price: 'Your price',
}

const unwritten = new Set(Object.values(UNWRITTEN))

export const isUnwritten = (text: string) => unwritten.has(text)

type BandWords = Pick<DesignWords, 'band' | 'small' | 'btn'>

/** What the bands say until the operator types something: nothing that the shop has not said. */
function bandWords({ offer, line }: DesignWords): Partial<Record<string, BandWords>> {
  const band = offer?.trim() || UNWRITTEN.offer
  return {
    'band.sale': { band, small: line, btn: 'Shop now' },
    'band.outline': { band, small: line, btn: 'Shop now' },
    'band.yellow': { band },
    'band.red': { band },
    'band.black': { band, small: line },
    'band.cross': { band },
    'band.top': { band },
    'band.bottom': { band: 'Link in bio' },
  }
}

/** The words that a look starts with. */
export function wordsFor({ id }: Pick<CatalogueEntry, 'id'>, words: DesignWords): DesignWords {
  const filled = { ...words }
  const own = bandWords(words)[id]
  for (const slot of ['band', 'small', 'btn'] as const) {
    if (own?.[slot] && !filled[slot]?.trim()) filled[slot] = own[slot]
  }
  const layer = sampleLayer(id, filled)
  const missing = drawingOf(layer, layer.end) === null && missingWord(layer, layer.end)
  return missing ? { ...filled, [missing]: UNWRITTEN[missing] } : filled
}

/** A look of any kind that is only drawn to learn something about it. */
export const sampleLayer = (item: string, words: DesignWords) => ({
  id: 'sample',
  item,
  words,
  k1: '#ffffff',
  k2: '#000000',
  start: 0,
  end: 10,
  x: 0,
  y: 0,
  s: 1,
  nw: 10,
  nh: 10,
  minFont: 99,
  w: 200,
  h: 200,
})
