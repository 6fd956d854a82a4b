import { CH, CW } from '../../overlays/entry/canvas.ts'
import { catalogueEntry } from '../../overlays/entry/catalogue.ts'
import type { DesignWords } from '../../overlays/entry/layer.ts'
import { paintLayers } from '../../overlays/entry/painting.ts'
import { sampleLayer } from '../layers/look-words.ts'
import type { MeasuredSize } from '../layers/size-layer.ts'
import { canvasSheet } from '../stage/live-canvas.ts'

/** The fallback for a look without a measurable size. */
const WHOLE: MeasuredSize = { nw: CW, nh: CH, minFont: 99 }

export type Measurer = ReturnType<typeof attachMeasurer>

/** Measures looks with the given words. The looks' fonts must be loaded. */
export function attachMeasurer(host: HTMLElement) {
  const root = host.shadowRoot ?? host.attachShadow({ mode: 'open' })
  root.adoptedStyleSheets = [canvasSheet()]
  const canvas = document.createElement('div')
  canvas.className = 'cv measure'
  root.replaceChildren(canvas)
  const known = new Map<string, MeasuredSize>()

  function measure(item: string, words: DesignWords) {
    if (catalogueEntry(item)?.kind !== 'piece') return WHOLE
    const key = `${item}|${JSON.stringify(words)}`
    const held = known.get(key)
    if (held) return held
    const layer = sampleLayer(item, words)
    paintLayers(canvas, [layer], layer.end)
    const piece = canvas.querySelector<HTMLElement>('.pl')
    const size = piece ? sizeOf(piece) : WHOLE
    canvas.replaceChildren()
    known.set(key, size)
    return size
  }

  return { measure, destroy: () => known.clear() }
}

function sizeOf(piece: HTMLElement): MeasuredSize {
  // Rounded up, because a text would wrap if it lacked a fraction of a pixel.
  const { width, height } = piece.getBoundingClientRect()
  const [nw, nh] = [Math.ceil(width), Math.ceil(height)]
  return nw > 0 && nh > 0 ? { nw, nh, minFont: minFontIn(piece) } : WHOLE
}

/** The smallest font size inside an element, in px. */
function minFontIn(element: Element) {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT)
  let smallest = WHOLE.minFont
  while (texts.nextNode()) {
    const { textContent, parentElement } = texts.currentNode
    if (!textContent?.trim() || !parentElement?.getClientRects().length) continue
    smallest = Math.min(smallest, Number.parseFloat(getComputedStyle(parentElement).fontSize))
  }
  return smallest
}
