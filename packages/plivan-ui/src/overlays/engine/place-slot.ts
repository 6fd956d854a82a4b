import { type Box, CH, CW, MIN_TEXT } from '../entry/canvas.ts'
import { grown, type SafeRect } from '../entry/placements.ts'
import type { BeatInfo } from './beat-info.ts'
import { bottomOf, rightOf, shared } from './boxes.ts'
import { meanUnder, rectSum, type Sums } from './grid.ts'
import type { PlacedRect, SlotDefinition } from './plan-record.ts'

/** The scales at which a piece is tried. */
const SCALES = [1, 0.85, 0.7, 0.6]
/** A piece's own minimum scale is tried as well, unless it is below this. */
const SMALLEST_EXTRA = 0.5
const STEP = 4
/** Once a place costs less than this to cover, no smaller scales are tried. */
const GOOD = 0.28
const BRIGHT = 135
const BUSY = 0.45
const AROUND_PRODUCT = 10

/** The part of the picture that is available to pieces in one beat. */
export interface Ground {
  info: BeatInfo
  safe: SafeRect
  /** Prefix sums of the cells under the app's buttons, and of those under the pieces placed so far. */
  buttons: Sums
  taken: Sums
}

/** Finds the best place for a piece, or null if it fits nowhere. */
export function placeSlot(slot: SlotDefinition, ground: Ground, previous: PlacedRect | null) {
  if (slot.kind === 'around') return aroundProduct(slot, ground)
  const placed = withEitherRoom(slot, ground, previous)
  if (placed || !slot.lite) return placed
  const lite = withEitherRoom({ ...slot, ...slot.lite }, ground, previous)
  return lite && { ...lite, lite: true }
}

function aroundProduct({ pad = AROUND_PRODUCT, inSafe = true }: SlotDefinition, ground: Ground) {
  const { product } = ground.info
  const room = inSafe ? ground.safe : { x: 0, y: 0, w: CW, h: CH }
  const frame = product && shared(grown(product, pad), room)
  return frame && { ...frame, s: 1, kind: 'around' as const }
}

/** Retries with a tighter margin around faces and texts if the piece does not fit. */
function withEitherRoom(slot: SlotDefinition, ground: Ground, previous: PlacedRect | null) {
  const placed = bestPlace(slot, ground, ground.info.Sh, previous)
  if (placed) return placed
  const tight = bestPlace(slot, ground, ground.info.St, previous)
  return tight && { ...tight, tight: true }
}

function bestPlace(
  slot: SlotDefinition,
  ground: Ground,
  forbidden: Sums,
  previous: PlacedRect | null,
): PlacedRect | null {
  const { info } = ground
  const blocked = [forbidden, ground.buttons, ground.taken]
  let best: { place: Box & { s: number }; score: number; soft: number } | null = null
  for (const s of scalesOf(slot)) {
    for (const place of placesFor(slot, s, ground.safe)) {
      if (blocked.some((cells) => rectSum(cells, place).sum > 0)) continue
      const soft = meanUnder(info.Ss, place, 0)
      const score = soft + drawbacks(slot, { ...place, s }, ground, previous)
      if (!best || score < best.score) best = { place: { ...place, s }, score, soft }
    }
    if (best && best.soft < GOOD) break
  }
  if (!best) return null
  const luma = meanUnder(info.Sl, best.place, 128)
  const { place, score, soft } = best
  return { ...place, score, soft, luma, dark: luma > BRIGHT, shade: soft > BUSY }
}

function scalesOf({ minScale = 0, minFont }: SlotDefinition) {
  const least = Math.max(minScale, minFont ? Math.min(1, MIN_TEXT / minFont) : 0)
  const scales = SCALES.filter((scale) => scale >= least - 0.000_001)
  return least >= SMALLEST_EXTRA && !scales.includes(least) ? [...scales, least] : scales
}

/** Yields all positions in the safe area, row by row. */
function* placesFor(slot: SlotDefinition, scale: number, safe: SafeRect): Generator<Box> {
  const w = slot.w * scale
  const h = slot.h * scale
  if (w > safe.w + 0.5 || h > safe.h + 0.5) return
  const lefts = steps(safe.x, rightOf(safe) - w)
  if (slot.kind === 'band') lefts.push(safe.x + (safe.w - w) / 2)
  lefts.sort((a, b) => a - b)
  for (const y of steps(safe.y, bottomOf(safe) - h)) for (const x of lefts) yield { x, y, w, h }
}

function steps(from: number, to: number) {
  const places: number[] = []
  for (let at = from; at <= to + 0.01; at += STEP) places.push(at)
  return places
}

/**
 * The penalty of a place, not counting what it covers: for example its distance from the preferred
 * place.
 */
function drawbacks(
  { kind, pref, prefW = 0.3 }: SlotDefinition,
  place: PlacedRect,
  { safe, info: { product } }: Ground,
  previous: PlacedRect | null,
) {
  const across = shareOf(place.x - safe.x, safe.w - place.w)
  const down = shareOf(place.y - safe.y, safe.h - place.h)
  return (
    (pref ? Math.hypot(across - pref[0], down - pref[1]) * prefW : 0) +
    (kind === 'band' ? Math.abs(across - 0.5) * 0.5 : 0) +
    (previous ? (betweenCentres(place, previous) / CW) * 0.35 : 0) +
    (kind === 'near' && product ? (gapBetween(place, product) / CW) * 1.2 : 0) +
    (1 - place.s) * 0.45
  )
}

const shareOf = (moved: number, room: number) => (room > 1 ? moved / room : 0.5)

const betweenCentres = (a: Box, b: Box) =>
  Math.hypot(a.x + a.w / 2 - b.x - b.w / 2, a.y + a.h / 2 - b.y - b.h / 2)

const gapBetween = (a: Box, b: Box) =>
  Math.hypot(
    Math.max(0, a.x - rightOf(b), b.x - rightOf(a)),
    Math.max(0, a.y - bottomOf(b), b.y - bottomOf(a)),
  )
