import type { CatalogueEntry } from '../../overlays/entry/catalogue.ts'
import { drawingOf, missingWord } from '../../overlays/entry/drawing.ts'
import type { DesignWords } from '../../overlays/entry/layer.ts'

/** Placeholders for words that a look needs and only the shop can provide. */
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

/** The text of the bands until the operator types something. */
const BAND_WORDS: Partial<Record<string, BandWords>> = {
  'band.sale': { band: 'November sale', small: '50% off everything', btn: 'Shop the sale' },
  'band.outline': { band: 'New drop', small: 'Just landed', btn: 'Shop now' },
  'band.yellow': { band: '50% off' },
  'band.red': { band: 'Free shipping' },
  'band.black': { band: 'Final hours', small: 'Ends tonight' },
  'band.cross': { band: 'Sale' },
  'band.top': { band: 'Free shipping today' },
  'band.bottom': { band: 'Link in bio' },
}

/** Returns the words that a look starts with. */
export function wordsFor({ id }: Pick<CatalogueEntry, 'id'>, words: DesignWords): DesignWords {
  const filled = { ...words }
  // "25% off + Speckle mug" would promise a mug as well.
  if (id === 'diecut') delete filled.line
  for (const slot of ['band', 'small', 'btn'] as const) {
    const own = BAND_WORDS[id]?.[slot]
    if (own && !filled[slot]?.trim()) filled[slot] = own
  }
  const layer = sampleLayer(id, filled)
  const missing = drawingOf(layer, layer.end) === null && missingWord(layer, layer.end)
  return missing ? { ...filled, [missing]: UNWRITTEN[missing] } : filled
}

/** A layer that is drawn only to inspect its look. */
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
