import type { LibraryTextEdits } from '@plivan/contract/records/library-text.ts'

/** The texts that looks can show. */
export const DESIGN_WORD_KEYS = [
  'shop',
  'site',
  'line',
  'offer',
  'sentence',
  'hook',
  'code',
  'dates',
  'price',
  'was',
  'event',
  'extra',
  'band',
  'small',
  'btn',
] as const

export type DesignWordKey = (typeof DESIGN_WORD_KEYS)[number]
export type DesignWords = Partial<Record<DesignWordKey, string>>

export const PIC_ITEM = 'pic'

/*
 * Places and sizes are canvas pixels, and times are seconds of the finished video. A layer's kind
 * shows in the fields it has: only pieces have `minFont`, only boxes `w`, only pictures `pic`.
 */

interface Layer {
  id: string
  /** The look, or `PIC_ITEM`. */
  item: string
  start: number
  end: number
  /** Layers on a higher track are drawn above the others. */
  tr?: number
}

interface TextLayer extends Layer {
  k1: string
  k2: string
  words?: DesignWords
  /** Holds the layer at this second of its entrance. */
  still?: number
  /** A soft glow sets the letters off from any picture. Older layers have none. */
  halo?: true
}

interface Scaled {
  x: number
  y: number
  /** The size at scale 1. */
  nw: number
  nh: number
  s: number
}

export type BandDirection = 'left' | 'right'

/** A text in its natural size, times a scale. */
export interface PieceLayer extends TextLayer, Scaled {
  /** The smallest letters inside at scale 1. */
  minFont: number
  /** Only bands have these three. */
  speed?: number
  dir?: BandDirection
  dim?: number
}

/** A look around a rectangle. */
export interface BoxLayer extends TextLayer {
  x: number
  y: number
  w: number
  h: number
}

/** An end card over the whole canvas. */
export type FullLayer = TextLayer

export interface LayerPicture {
  id: string
  src: string
  name: string
  from: 'logo' | 'upload'
}

export interface PictureLayer extends Layer, Scaled {
  pic: LayerPicture
}

export type OverlayLayer = PieceLayer | BoxLayer | FullLayer | PictureLayer

export type LayerKind = 'piece' | 'box' | 'full'

/** The overlays of a text version, and the edits to its source. */
export interface OverlayDocument {
  layers: readonly OverlayLayer[]
  edits: LibraryTextEdits | null
}

/**
 * Whether a layer is a picture. Checks its fields too, because layers from elsewhere may have any
 * shape.
 */
export const isPicLayer = (layer: OverlayLayer | null | undefined): layer is PictureLayer =>
  layer?.item === PIC_ITEM && 'pic' in layer && typeof layer.pic?.src === 'string'
