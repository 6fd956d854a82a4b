import type {
  LibraryTextCaptionLine,
  LibraryTextCaptions,
  LibraryTextClip,
  LibraryTextCrop,
  LibraryTextEdits,
} from '@plivan/contract/records/library-text.ts'
import type { BAND, STILL } from '../engine/tables.ts'
import type { Box } from '../entry/canvas.ts'
import type { DesignWords, LayerKind, OverlayLayer } from '../entry/layer.ts'

/** The words of a layer and the values derived from them. */
export interface DerivedWords extends DesignWords {
  /** The offer in three parts: "up to", "50%", "off". */
  pre: string
  big: string
  post: string
  isNum: boolean
  numCur: string
  numVal: string
  numPct: string
  offerCap: string
  eventShort: string
  eventCap: string
  sentenceCap: string
  lineCap: string
  hookCap: string
}

/** A look in the catalogue: either a slot of a style or a style without slots. */
export interface KitItem {
  id: string
  kind: LayerKind
  slot?: string
  /** True if the look also draws the parts of its style that belong to no slot. */
  g: boolean
}

/** The type of `OVERLAY`, which draws layers and captions as HTML. */
export interface OverlayKit {
  items: readonly KitItem[]
  derive: (words: DesignWords) => DerivedWords
  /** Throws if the look does not exist or a required word is missing. */
  layerHTML: (layer: OverlayLayer, duration: number) => string
  fitAll: (root: Element) => void
  mount: (
    src: string,
    layers: readonly OverlayLayer[],
    duration: number,
    edits?: LibraryTextEdits | null,
  ) => Promise<void>
  renderAt: (seconds: number) => Promise<void>
  locate: (
    clips: readonly LibraryTextClip[],
    seconds: number,
  ) => { clip: LibraryTextClip; index: number; source: number } | null
  clipsDuration: (clips: readonly LibraryTextClip[]) => number
  wordTimes: (line: LibraryTextCaptionLine) => [from: number, to: number][]
  capsHTML: (caps: LibraryTextCaptions, duration: number) => string
  /** The part of the video that a crop keeps, in video pixels. */
  cropWindow: (crop: LibraryTextCrop | null) => Box
  bandPeriod: (speed: number | undefined, duration: number) => number
  BAND: typeof BAND
  isPic: (layer: OverlayLayer | null | undefined) => boolean
  LEAD: number
  seek: (animations: readonly Animation[], seconds: number) => void
  STILL: typeof STILL
}
