import type { CatalogueEntry } from '../../overlays/entry/catalogue.ts'
import type { DesignWords } from '../../overlays/entry/layer.ts'

type BandWords = Pick<DesignWords, 'band' | 'small' | 'btn'>

/** What the bands say until the operator types something. */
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

/** The words that a look starts with. */
export function wordsFor({ id }: Pick<CatalogueEntry, 'id'>, words: DesignWords): DesignWords {
  const filled = { ...words }
  for (const slot of ['band', 'small', 'btn'] as const) {
    const own = BAND_WORDS[id]?.[slot]
    if (own && !filled[slot]?.trim()) filled[slot] = own
  }
  return filled
}
