import type { Box } from '../entry/canvas.ts'
import type { SafeRect } from '../entry/placements.ts'

/** A stretch of the video in which the picture stays much the same. */
export interface Beat {
  t0: number
  t1: number
  /** True if the beat begins at a cut. */
  cut: boolean
  i: number
  last: boolean
}

export type When = (beat: Beat, beats: readonly Beat[]) => boolean

/** How a style defines one of its pieces. Sizes are in canvas pixels at scale 1. */
export interface SlotDefinition {
  w: number
  h: number
  /**
   * `around` frames the product, `near` goes close to it, `band` runs across the video. Other
   * pieces go anywhere.
   */
  kind?: 'around' | 'near' | 'band'
  /** The preferred position in the safe area, from 0 (left, top) to 1 (right, bottom). */
  pref?: [x: number, y: number]
  prefW?: number
  when?: string | When
  order?: number
  /** The size of the smallest text in the piece. */
  minFont?: number
  minScale?: number
  /** A smaller form, used if the full one does not fit. */
  lite?: { w: number; h: number; minFont?: number }
  /** The margin of a frame around the product. */
  pad?: number
  /** If false, a frame around the product may extend beyond the safe area. */
  inSafe?: boolean
}

/** The position of a piece: the box that it covers at scale `s`, and what lies under it. */
export interface PlacedRect extends Box {
  s: number
  kind?: 'around'
  score?: number
  soft?: number
  luma?: number
  /** True on a bright part of the picture, where the piece gets a dark shadow. */
  dark?: boolean
  /** True on a busy part of the picture, where the piece gets a stronger shadow. */
  shade?: boolean
  tight?: boolean
  lite?: boolean
}

export type ProductBox = Box & { from?: 'person' | 'photo' | 'colour' }

/** The product and the faces in one beat. */
export interface BeatFacts {
  product: ProductBox | null
  faces: Box | null
}

/** The positions of all pieces of a style on a video. */
export interface Plan {
  beats: readonly Beat[]
  /** The video's length in seconds. */
  D: number
  /** The time at which end cards begin. */
  end: number
  safe: SafeRect
  /** One entry for each beat. */
  infos: readonly BeatFacts[]
  slots: Record<string, readonly (PlacedRect | null)[]>
  measuring: boolean
  defs: Record<string, SlotDefinition>
  /** If false, effects that belong to no slot, such as confetti, are left out. */
  g?: boolean
  /** True for a single layer placed by hand in the editor. Its entrance has no delay. */
  manual?: boolean
  /** True for a layer that stands still on a picture, as it looks after its entrance. */
  rests?: boolean
}
