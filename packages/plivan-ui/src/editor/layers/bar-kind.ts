import { isPicLayer, type OverlayLayer } from '../../overlays/entry/layer.ts'
import { isBand } from './layer-box.ts'

/** The kinds of bars, each of which has its own colour. */
export type BarKind = 'text' | 'sticker' | 'moving' | 'captions'

export function barKindOf(layer: OverlayLayer): BarKind {
  if (isPicLayer(layer)) return 'sticker'
  return isBand(layer) ? 'moving' : 'text'
}
