import type { Box } from '../entry/canvas.ts'
import type { SafeRect } from '../entry/placements.ts'

/** A stretch of the video in which the picture stays much the same. */
export interface Beat {
  t0: number
  t1: number
  /** Begins at a change of the shot. */
  cut: boolean
  i: number
  last: boolean
}

export type When = (beat: Beat, beats: readonly Beat[]) => boolean

/** What a style says about one of its pieces. Sizes are canvas pixels at scale 1. */
export interface SlotDefinition {
  w: number
  h: number
  /** `around` the product, drawn `near` it, a `band` across, or free. */
  kind?: 'around' | 'near' | 'band'
  /** The preferred place in the safe part, from 0 (left, top) to 1 (right, bottom). */
  pref?: [x: number, y: number]
  prefW?: number
  when?: string | When
  order?: number
  /** The size of the smallest letters inside. */
  minFont?: number
  minScale?: number
  /** A smaller form for when the full one finds no place. */
  lite?: { w: number; h: number; minFont?: number }
  /** The margin of a frame around the product. */
  pad?: number
  /** False lets a frame around the product leave the safe part. */
  inSafe?: boolean
}

/** Where a piece goes: the box it covers at scale `s`, and what lies under it. */
export interface PlacedRect extends Box {
  s: number
  kind?: 'around'
  score?: number
  soft?: number
  luma?: number
  /** Lies on a bright part of the picture. */
  dark?: boolean
  /** Lies on a busy part of the picture. */
  shade?: boolean
  tight?: boolean
  lite?: boolean
}

export type ProductBox = Box & { from?: 'person' | 'photo' | 'colour' }

/** What a plan knows about the picture in one beat. */
export interface BeatFacts {
  product: ProductBox | null
  faces: Box | null
}

/** Where all pieces of one style go on one video. */
export interface Plan {
  beats: readonly Beat[]
  /** The video's length in seconds. */
  D: number
  /** When end cards begin. */
  end: number
  safe: SafeRect
  /** One entry for each beat. */
  infos: readonly BeatFacts[]
  slots: Record<string, readonly (PlacedRect | null)[]>
  measuring: boolean
  defs: Record<string, SlotDefinition>
  /** False leaves out what belongs to no slot, such as confetti. */
  g?: boolean
  /** Places one layer of the editor by hand, without the delays of an entrance. */
  manual?: boolean
}
