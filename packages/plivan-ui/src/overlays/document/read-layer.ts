import { catalogueEntry } from '../entry/catalogue.ts'
import { DESIGN_TRACK_MAX, PICTURE_NAME, STILL_REST } from '../entry/design-limits.ts'
import { type OverlayLayer, PIC_ITEM } from '../entry/layer.ts'
import { expectDrawable } from './expect-drawable.ts'
import { boxOf, pictureBoxOf, pieceOf } from './read-geometry.ts'
import { pictureOf } from './read-picture.ts'
import { readSpan } from './read-span.ts'
import { colourOf, idOf, isRecord, numberIn, refuse } from './read-values.ts'
import { wordsOf } from './read-words.ts'

export function layerOf(
  raw: unknown,
  index: number,
  duration: number,
  ids: Set<string>,
): OverlayLayer {
  if (!isRecord(raw)) return refuse(`Layer ${index + 1} is not an overlay.`)
  const { item } = raw
  if (typeof item !== 'string' || !item) return refuse(`Layer ${index + 1} names no overlay.`)
  const kind = item === PIC_ITEM ? 'picture' : catalogueEntry(item)?.kind
  if (!kind) return refuse(`Layer ${index + 1}: "${item}" is not an overlay the kit knows.`)
  const where = placeOf(index, item)
  const base = { id: idOf(raw.id, where, ids), item, ...readSpan(raw, duration, where) }
  if (kind === 'picture') {
    return { ...base, pic: pictureOf(raw.pic, where), ...pictureBoxOf(raw, where) }
  }

  const k1 = colourOf(raw.k1, 'the first colour', where)
  const k2 = colourOf(raw.k2, 'the second colour', where)
  const words = wordsOf(raw.words, where)
  const layer = {
    ...base,
    k1,
    k2,
    ...(words && { words }),
    ...(kind === 'piece' && pieceOf(raw, item, where)),
    ...(kind === 'box' && boxOf(raw, where)),
    ...(raw.halo === true && { halo: true as const }),
    ...(raw.still != null && {
      still: numberIn(raw.still, 0, STILL_REST, 'the frame it holds', where),
    }),
  }
  expectDrawable(layer, duration, where)
  return layer
}

/** The name of a layer in messages: "Layer 2 (Stamp)". */
const placeOf = (index: number, item: string) =>
  `Layer ${index + 1} (${item === PIC_ITEM ? PICTURE_NAME : (catalogueEntry(item)?.name ?? item)})`

/** Reads a layer's track. Returns undefined if the layer has none. */
export function trackOf(raw: unknown, index: number, item: string) {
  const track = isRecord(raw) ? raw.tr : undefined
  if (track == null) return undefined
  const isTrack =
    typeof track === 'number' && Number.isInteger(track) && track >= 0 && track <= DESIGN_TRACK_MAX
  return isTrack
    ? track
    : refuse(
        `${placeOf(index, item)}: the track must be a whole number between 0 and ${DESIGN_TRACK_MAX}, not ${asGiven(track)}.`,
      )
}

const asGiven = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value))
