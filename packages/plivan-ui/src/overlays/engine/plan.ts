import type { Box } from '../entry/canvas.ts'
import { type PlacementKey, type SafeRect, safeRect } from '../entry/placements.ts'
import type { DerivedWords } from '../kit-scripts/kit.ts'
import { type BeatInfo, beatInfo } from './beat-info.ts'
import { type Grid, markGrid, paint, type Sums, sumsOf } from './grid.ts'
import type { Layout } from './layout.ts'
import { makeBeats } from './make-beats.ts'
import { placeSlot } from './place-slot.ts'
import type { Beat, PlacedRect, Plan, SlotDefinition, When } from './plan-record.ts'

type Slots = Record<string, SlotDefinition>

interface PlannedStyle {
  id: string
  slots: Slots | ((words: DerivedWords) => Slots)
}

interface PlanOptions {
  /** Keeps the lower part of the frame free for a disclaimer. */
  disclaimer?: boolean
  /** Replaces what the style says about a slot, for example with its measured size. */
  sizes?: Record<string, Partial<SlotDefinition>>
  /** Only lays the pieces out so that they can be measured. */
  measuring?: boolean
}

/** A plan computed from the analysis of a video. */
export interface AutomaticPlan extends Plan {
  style: string
  placement: PlacementKey
  infos: readonly BeatInfo[]
  /** The share of the wanted time in which the pieces could be placed, 0 to 1. */
  coverage: number
}

const WHEN: Record<string, When | undefined> = {
  each: () => true,
  first: ({ i }) => i === 0,
  last: ({ last }) => last,
  'not-last': ({ last }) => !last,
}

/** Places all pieces of a style on a video, away from faces, texts, the product and the buttons. */
export function plan(
  { id, slots }: PlannedStyle,
  layout: Layout,
  placement: PlacementKey,
  words: DerivedWords,
  { disclaimer = false, sizes = {}, measuring = false }: PlanOptions = {},
): AutomaticPlan {
  const { beats, infos } = analysed(layout)
  const safe = safeRect(placement, { disclaimer })
  const defs = typeof slots === 'function' ? slots(words) : slots
  const buttons = sumsOf(marked(safe.buttons))
  const grounds = infos.map((info) => ({ info, safe, buttons, occupied: markGrid() }))

  const placed = Object.entries(defs)
    .toSorted(([, a], [, b]) => (a.order ?? 0) - (b.order ?? 0))
    .map(([name, definition]) => {
      const slot = { ...definition, ...sizes[name] }
      const isWanted = predicateOf(slot)
      const wanted = beats.map((beat) => isWanted(beat, beats))
      const places = measuring
        ? grounds.map((ground, at) => (wanted[at] ? measuringBox(slot, ground) : null))
        : placesOf(slot, grounds, wanted)
      return { name, slot, wanted, places }
    })

  const { duration } = layout
  return {
    style: id,
    placement,
    beats,
    safe,
    infos,
    slots: Object.fromEntries(placed.map(({ name, places }) => [name, places])),
    coverage: coverageOf(placed, beats, infos),
    D: duration,
    end: Math.max(duration - 2.2, 0.7 * duration),
    measuring,
    defs,
  }
}

interface BeatGround {
  info: BeatInfo
  safe: SafeRect
  buttons: Sums
  /** The cells covered by the pieces placed so far. */
  occupied: Grid
}

/** Places a piece in every beat in which it is wanted, close to its previous position if possible. */
function placesOf(slot: SlotDefinition, grounds: readonly BeatGround[], wanted: boolean[]) {
  let previous: PlacedRect | null = null
  return grounds.map((ground, at) => {
    if (!wanted[at]) return null
    const place = placeSlot(slot, { ...ground, taken: sumsOf(ground.occupied) }, previous)
    if (place) previous = place
    if (place && slot.kind !== 'around') paint(ground.occupied, place, 1)
    return place
  })
}

function measuringBox(slot: SlotDefinition, { info: { product }, safe }: BeatGround) {
  if (slot.kind === 'around') return product && { ...product, s: 1, kind: 'around' as const }
  return { x: safe.x, y: safe.y, w: slot.w, h: slot.h, s: 1 }
}

interface PlacedSlot {
  slot: SlotDefinition
  wanted: boolean[]
  places: (PlacedRect | null)[]
}

/** The share of the wanted time in which the pieces are visible. */
function coverageOf(
  placed: readonly PlacedSlot[],
  beats: readonly Beat[],
  infos: readonly BeatInfo[],
) {
  if (!placed.length) return 1
  let time = 0
  let covered = 0
  for (const { slot, wanted, places } of placed) {
    for (const [at, { t0, t1 }] of beats.entries()) {
      const hasRoom = slot.kind !== 'around' || infos[at]?.product
      if (!wanted[at] || !hasRoom) continue
      time += t1 - t0
      if (places[at]) covered += t1 - t0
    }
  }
  return time && covered / time
}

function marked(boxes: readonly Box[]) {
  const grid = markGrid()
  for (const box of boxes) paint(grid, box, 1)
  return grid
}

interface Analysis {
  beats: readonly Beat[]
  infos: readonly BeatInfo[]
}

/** Caches the analysis, the slowest step, for all styles planned on the same video. */
const analyses = new WeakMap<Layout, Analysis>()

function analysed(layout: Layout) {
  const known = analyses.get(layout)
  if (known) return known
  const beats = makeBeats(layout)
  const analysis = { beats, infos: beats.map((beat) => beatInfo(layout, beat)) }
  analyses.set(layout, analysis)
  return analysis
}

function predicateOf({ when = 'each' }: SlotDefinition): When {
  const predicate = typeof when === 'function' ? when : WHEN[when]
  if (!predicate) throw new Error(`No beats are called "${String(when)}"`)
  return predicate
}
