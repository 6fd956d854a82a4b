import { KIT_CSS } from '../../overlays/entry/kit-css.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import {
  LAYER_CSS,
  type OverlayContent,
  paintDocument,
  paintLayers,
} from '../../overlays/entry/painting.ts'
import { createAnimationClock } from './animation-clock.ts'

/**
 * The kit's canvas is drawn in its own pixels and scaled to the element that holds it.
 *
 * `will-change: contents` keeps the browser from giving every animated element a compositor layer,
 * which it does even for a paused animation. Compositing dozens of layers for each frame costs more
 * than repainting what changed.
 */
const CANVAS_CSS = `
:host { all: initial; display: block; position: absolute; inset: 0; overflow: hidden; pointer-events: none }
.cv { position: absolute; top: 0; left: 0; transform-origin: 0 0; transform: scale(var(--text-editor-canvas-scale, 1)) }
.layer { transform-origin: 0 0 }
.layer > * { will-change: contents }
`

let sheet: CSSStyleSheet | undefined

/** All canvases on the page share one style sheet, so that it is parsed only once. */
export function canvasSheet() {
  if (!sheet) {
    sheet = new CSSStyleSheet()
    sheet.replaceSync(KIT_CSS + LAYER_CSS + CANVAS_CSS)
  }
  return sheet
}

export type LiveCanvas = ReturnType<typeof attachLiveCanvas>

/** Draws overlays and captions over an element and animates them in step with the film. */
export function attachLiveCanvas(host: HTMLElement) {
  const root = host.shadowRoot ?? host.attachShadow({ mode: 'open' })
  root.adoptedStyleSheets = [canvasSheet()]
  const canvas = document.createElement('div')
  canvas.className = 'cv'
  root.replaceChildren(canvas)

  let drawAt = createAnimationClock([])
  let previewed: HTMLElement | null = null
  let timed: { layer: HTMLElement; start: number; end: number } | null = null

  const layerOf = (id: string) =>
    canvas.querySelector<HTMLElement>(`.layer[data-id="${CSS.escape(id)}"]`)

  function show(painted: readonly Animation[], seconds: number) {
    drawAt = createAnimationClock(painted)
    previewed = null
    timed = null
    at(seconds)
  }

  function at(seconds: number) {
    drawAt(seconds)
    if (!timed) return
    const isShowing = timed.start <= seconds && seconds < timed.end
    timed.layer.style.setProperty('visibility', isShowing ? 'visible' : 'hidden', 'important')
  }

  return {
    paint: (layers: readonly OverlayLayer[], duration: number, seconds: number) =>
      show(paintLayers(canvas, layers, duration), seconds),
    paintDocument: (doc: OverlayContent, duration: number, seconds: number) =>
      show(paintDocument(canvas, doc, duration), seconds),
    drawAt: at,
    setScale: (scale: number) =>
      host.style.setProperty('--text-editor-canvas-scale', String(scale)),
    /** Shows a layer at another place or size without repainting it. */
    preview(id: string | null, transform: string | null) {
      const layer = id === null ? null : layerOf(id)
      if (previewed !== layer) previewed?.style.removeProperty('transform')
      previewed = layer
      if (previewed) previewed.style.transform = transform ?? ''
    },
    /** Shows a layer with a different start and end time. */
    previewTime(id: string | null, start?: number, end?: number) {
      timed?.layer.style.removeProperty('visibility')
      const layer = id === null ? null : layerOf(id)
      timed = layer && start !== undefined && end !== undefined ? { layer, start, end } : null
    },
  }
}
