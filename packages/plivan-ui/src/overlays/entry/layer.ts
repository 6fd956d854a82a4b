import type { LibraryTextEdits } from '@plivan/contract/records/library-text.ts'

/** The words that looks can show. */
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
 * Positions and sizes are in canvas pixels, times in seconds of the finished video. A layer's
 * fields reveal its kind: only pieces have `minFont`, only boxes `w`, only pictures `pic`.
 */

interface Layer {
  id: string
  /** The id of the look, or `PIC_ITEM`. */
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
  /** Freezes the layer at this second of its entrance. */
  still?: number
  /** Adds a soft glow that makes the letters readable on any picture. Older layers have none. */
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

/** A text with a natural size and a scale. */
export interface PieceLayer extends TextLayer, Scaled {
  /** The size of the smallest letters at scale 1. */
  minFont: number
  /** Only bands have the following three fields. */
  speed?: number
  dir?: BandDirection
  dim?: number
}

/** A look that frames a rectangle. */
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

/** The overlays of a text version, and the edits to its source video. */
export interface OverlayDocument {
  layers: readonly OverlayLayer[]
  edits: LibraryTextEdits | null
}

/**
 * Whether a layer is a picture. Also checks the fields, because layers from outside may have any
 * shape.
 */
export const isPicLayer = (layer: OverlayLayer | null | undefined): layer is PictureLayer =>
  layer?.item === PIC_ITEM && 'pic' in layer && typeof layer.pic?.src === 'string'
