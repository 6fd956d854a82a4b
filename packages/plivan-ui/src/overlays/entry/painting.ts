import type {
  LibraryTextCaptions,
  LibraryTextClip,
  LibraryTextCrop,
} from '@plivan/contract/records/library-text.ts'
import { clamp } from '../../lib/clamp.ts'
import { fromKit } from '../kit-scripts/from-kit.ts'
import { CW } from './canvas.ts'
import { CANVAS } from './crop.ts'
import { drawingOf } from './drawing.ts'
import type { OverlayLayer } from './layer.ts'
import { safeRect } from './placements.ts'

/*
 * The animations of painted layers are returned paused. `drawAt` sets them to a second of the
 * video.
 */

/** The styles of the element that contains a layer. */
export const LAYER_CSS = `
.layer { position: absolute; inset: 0 }
@keyframes lay-on { from { visibility: hidden } to { visibility: visible } }
@keyframes lay-off { from { visibility: visible } to { visibility: hidden } }
`

export interface OverlayContent {
  layers: readonly OverlayLayer[]
  caps: LibraryTextCaptions | null
  /** The part of the video that is kept. */
  crop?: LibraryTextCrop | null
}

/** A still picture shows all parts at the same time, so their timing is removed. */
export const withoutTiming = (
  { layers, caps, crop }: OverlayContent,
  duration: number,
): OverlayContent => ({
  crop,
  layers: layers.map((layer) => ({ ...layer, start: 0, end: duration })),
  caps: caps && {
    ...caps,
    lines: caps.lines.slice(0, 1).map((line) => ({ ...line, start: 0, end: duration })),
  },
})

/** Paints the layers in order, the first one at the bottom. */
export const paintLayers = (
  canvas: Element,
  layers: readonly OverlayLayer[],
  duration: number,
): Animation[] => paint(canvas, htmlOf(layers, duration))

/** Paints the layers in the order of their tracks, and the captions on top. */
export function paintDocument(
  canvas: HTMLElement,
  { layers, caps, crop }: OverlayContent,
  duration: number,
): Animation[] {
  const byTrack = layers.toSorted((a, b) => (a.tr ?? 0) - (b.tr ?? 0))
  const captions = caps?.lines.length ? fromKit('OVERLAY').capsHTML(caps, duration) : ''
  const { x, y, w, h } = crop ?? CANVAS
  const film = {
    '--film-top': `${y}px`,
    '--film-end': `${y + h}px`,
    '--film-left': `${x}px`,
    // The distance from the middle of the canvas to the middle of the film.
    '--film-x': `${x + (w - CW) / 2}px`,
    '--film-scale': `${w / CW}`,
  }
  for (const [name, value] of Object.entries({ ...film, ...cardPlace(crop) })) {
    canvas.style.setProperty(name, value)
  }
  return paint(canvas, htmlOf(byTrack, duration) + captions)
}

const CARD_MARGIN = 12

/** An end card cannot be moved by hand, so it is fitted into the crop. */
function cardPlace(crop: LibraryTextCrop | null | undefined) {
  const { y, w, h } = safeRect('ig_reels')
  if (!crop) return { '--card-scale': '1', '--card-y': '0px' }
  const scale = Math.min(1, (crop.w - 2 * CARD_MARGIN) / w, (crop.h - 2 * CARD_MARGIN) / h)
  const aside = CARD_MARGIN + (scale * h) / 2
  const middle = clamp(y + h / 2, crop.y + aside, crop.y + crop.h - aside)
  return { '--card-scale': scale.toFixed(3), '--card-y': `${Math.round(middle - y - h / 2)}px` }
}

/** Shows the painted layers at this second of the finished video. */
export const drawAt = (animations: readonly Animation[], seconds: number) =>
  fromKit('OVERLAY').seek(animations, seconds)

/** Converts a second of the finished video to a second of the source. */
export const sourceTimeAt = (clips: readonly LibraryTextClip[], seconds: number) =>
  fromKit('OVERLAY').locate(clips, seconds)?.source ?? seconds

function paint(canvas: Element, html: string) {
  canvas.innerHTML = html
  fromKit('OVERLAY').fitAll(canvas)
  const animations = canvas.getAnimations({ subtree: true })
  for (const animation of animations) animation.pause()
  return animations
}

/** A layer that cannot be drawn is skipped, so that the others still show. */
const htmlOf = (layers: readonly OverlayLayer[], duration: number) =>
  layers.map((layer) => drawingOf(layer, duration) ?? '').join('')
