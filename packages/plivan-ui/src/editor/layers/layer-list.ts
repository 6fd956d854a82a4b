import { DESIGN_LAYERS_MAX } from '../../overlays/entry/design-limits.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { isEndCard } from './layer-box.ts'
import { movedBy } from './move-layer.ts'

type Layers = readonly OverlayLayer[]

/** An end card ends only layers that began more than this many seconds before it. */
const END_CARD_MARGIN = 0.3
/** The offset of a copy in canvas px, so that it does not hide its original. */
const COPY_OFFSET = 12

export const hasRoom = (layers: Layers) => layers.length < DESIGN_LAYERS_MAX

/** Adds a layer. An end card ends the layers that are visible when it begins. */
export function withNewLayer(layers: Layers, added: OverlayLayer): Layers {
  if (!isEndCard(added)) return [...layers, added]
  return [...layers.map((layer) => endedBy(layer, added)), added]
}

/** Ends a layer when the end card appears, unless it has only just begun by then. */
export const endedBy = (layer: OverlayLayer, { start }: OverlayLayer): OverlayLayer =>
  !isEndCard(layer) && layer.end > start && layer.start < start - END_CARD_MARGIN
    ? { ...layer, end: start }
    : layer

export function duplicated(layers: Layers, id: string, newId: string): Layers {
  const index = layers.findIndex((layer) => layer.id === id)
  const layer = layers[index]
  if (!layer || !hasRoom(layers)) return layers
  const copy = { ...movedBy(layer, COPY_OFFSET, COPY_OFFSET), id: newId }
  if ('words' in copy) copy.words = { ...copy.words }
  return layers.toSpliced(index + 1, 0, copy)
}
