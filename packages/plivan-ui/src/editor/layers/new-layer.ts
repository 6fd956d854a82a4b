import { clamp } from '../../lib/clamp.ts'
import { CH, CW } from '../../overlays/entry/canvas.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { bandDimOf, type CatalogueEntry, isBandItem } from '../../overlays/entry/catalogue.ts'
import { CANVAS } from '../../overlays/entry/crop.ts'
import { BAND_SPEED_DEFAULT, DESIGN_BOX_MIN } from '../../overlays/entry/design-limits.ts'
import { readableScale, scaleBounds } from '../../overlays/entry/layer-scale.ts'
import type { DesignWords, OverlayLayer, PieceLayer } from '../../overlays/entry/layer.ts'
import { type BackgroundLightness, fitColours } from './fit-colours.ts'
import { boxesInTheWay, centredX, leastCoveredY, placeLineY } from './free-place.ts'
import { hundredths, isEndCard } from './layer-box.ts'
import { endedBy } from './layer-list.ts'
import { wordsFor } from './look-words.ts'
import { type MeasuredSize, writtenScale } from './size-layer.ts'

/** These looks close a film, so they start this long before its end. */
const LATE_ITEMS = ['stomp.shop', 'vlog.end', 'notif.al', 'windows.ord', 'glass.cc']
const LATE_SECONDS = 2

/** The size of the area inside a look that frames a product, in canvas px. */
const BOX_SIZES: Partial<Record<string, { w: number; h: number }>> = {
  marker: { w: 210, h: 210 },
  'windows.fr': { w: 300, h: 340 },
  'sparkle.ar': { w: 230, h: 230 },
}
const BOX_SIZE = { w: 230, h: 230 }
/** Room for the marker's text above its ring, in canvas px. */
const TEXT_ABOVE_RING = 150

/** Where these bands go, as a share of the free height. */
const BAND_LINES: Partial<Record<string, number>> = { 'band.top': 0, 'band.bottom': 1 }

/** The length of the film for which a catalogue tile is drawn, in seconds. */
export const TILE_PREVIEW_DURATION = 6
/** The side of the square into which a look is fitted for its tile, in canvas px. */
const PREVIEW_FIT = 300

let made = 0

export function newLayerId() {
  made += 1
  return `l-${Date.now().toString(36)}-${made}`
}

interface NewLook {
  entry: CatalogueEntry
  words: DesignWords
  size: MeasuredSize
  /** The length of the film, in seconds. */
  duration: number
  others: readonly OverlayLayer[]
  /** The free part of the canvas. */
  area: Box
  ground: BackgroundLightness
}

/**
 * Creates a layer for a look: large, readable, and clear of other layers that show at the same
 * time. It ends when an end card appears.
 */
export const newLayer = ({ ground, ...look }: NewLook): OverlayLayer =>
  fitColours(look.others.filter(isEndCard).reduce(endedBy, placedLook(look)), ground)

function placedLook({
  entry,
  words,
  size,
  duration,
  others,
  area,
}: Omit<NewLook, 'ground'>): OverlayLayer {
  const layer = base(entry, newLayerId(), words, startFor(entry, duration), duration)
  if (entry.kind === 'full') return layer
  const inTheWay = boxesInTheWay(layer, others)
  const placed = (w: number, h: number) => {
    const x = centredX(w, isBandItem(entry.id) ? CANVAS : area)
    const y = leastCoveredY({ x, y: 0, w, h }, inTheWay, area, BAND_LINES[entry.id])
    return { x, y: y ?? placeLineY(h, area) }
  }
  if (entry.kind === 'box') {
    const whole = BOX_SIZES[entry.id] ?? BOX_SIZE
    const above = entry.id === 'marker' ? clamp(area.h - DESIGN_BOX_MIN, 0, TEXT_ABOVE_RING) : 0
    const fits = Math.min(1, area.w / whole.w, (area.h - above) / whole.h)
    const w = Math.max(DESIGN_BOX_MIN, Math.floor(fits * whole.w))
    const h = Math.max(DESIGN_BOX_MIN, Math.floor(fits * whole.h))
    const { x, y } = placed(w, h + above)
    return { ...layer, x, y: y + above, w, h }
  }
  const s = firstScale(entry, size, area)
  return { ...layer, ...size, s, ...placed(size.nw * s, size.nh * s) }
}

/**
 * The scale of a new layer: 1, unless that is too small to read or does not fit the free part of
 * the canvas.
 */
function firstScale({ id }: CatalogueEntry, size: MeasuredSize, area: Box) {
  const fits = isBandItem(id) ? 1 : Math.min(1, area.w / size.nw, area.h / size.nh)
  return writtenScale(fits, readableScale(size), scaleBounds(size).max)
}

/** The fields that all looks share. */
function base(entry: CatalogueEntry, id: string, words: DesignWords, start: number, end: number) {
  const band: Partial<PieceLayer> = isBandItem(entry.id)
    ? { speed: BAND_SPEED_DEFAULT, dir: 'left', dim: bandDimOf(entry.id) }
    : {}
  return {
    id,
    item: entry.id,
    words: wordsFor(entry, words),
    k1: entry.k1.hex,
    k2: entry.k2.hex,
    start,
    end,
    ...band,
  }
}

function startFor({ id, kind }: CatalogueEntry, duration: number) {
  const isLate = kind === 'full' || LATE_ITEMS.includes(id)
  return isLate ? Math.max(0, hundredths(duration - LATE_SECONDS)) : 0
}

/** Builds the layer for a look's tile in the catalogue. */
export function previewLayer(
  entry: CatalogueEntry,
  words: DesignWords,
  size: MeasuredSize,
): OverlayLayer {
  const id = `preview-${entry.id.replace('.', '-')}`
  const layer = base(entry, id, words, 0, TILE_PREVIEW_DURATION)
  if (entry.kind === 'full') return layer
  if (entry.kind === 'box') {
    const { w, h } = BOX_SIZES[entry.id] ?? BOX_SIZE
    return { ...layer, ...centred(w, h), w, h }
  }
  const s = Math.min(1, PREVIEW_FIT / size.nw, PREVIEW_FIT / size.nh)
  return { ...layer, ...size, s, ...centred(size.nw * s, size.nh * s) }
}

const centred = (w: number, h: number) => ({ x: (CW - w) / 2, y: (CH - h) / 2 })
