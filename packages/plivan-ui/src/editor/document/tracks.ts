import { DESIGN_TRACK_MAX } from '../../overlays/entry/design-limits.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import type { EditorDocument } from './editor-document.ts'

type Layers = readonly OverlayLayer[]

/**
 * Layers on a higher track cover those below. Layers that show at different times can share a
 * track.
 */
export const trackOf = ({ tr = 0 }: Pick<OverlayLayer, 'tr'>) => tr

export const sortedByTrack = (layers: Layers): Layers =>
  layers.toSorted((a, b) => trackOf(a) - trackOf(b))

/** Gives each layer the lowest track that keeps it above the earlier layers in the list. */
export function trackedByOrder(layers: Layers): Layers {
  const tracked: OverlayLayer[] = []
  for (const layer of layers) tracked.push(onTop(tracked, layer))
  return tracked
}

/** Puts the layer above all others that show at the same time. */
export function onTop<Layer extends OverlayLayer>(layers: Layers, layer: Layer): Layer {
  const below = layers.filter((other) => other.id !== layer.id && overlaps(other, layer))
  const track = Math.max(-1, ...below.map(trackOf)) + 1
  return track <= DESIGN_TRACK_MAX ? { ...layer, tr: track } : settled(layers, layer)
}

/** Puts the layer on a track. Undefined if another layer is in the way. */
export const onTrack = <Layer extends OverlayLayer>(layers: Layers, layer: Layer, track: number) =>
  isFree(layers, layer, track) ? { ...layer, tr: track } : undefined

/** Puts the layer on the free track nearest to its own, preferably above it. */
export function settled<Layer extends OverlayLayer>(layers: Layers, layer: Layer): Layer {
  const own = trackOf(layer)
  const tracks = Array.from({ length: DESIGN_TRACK_MAX + 1 }, (_, track) => track)
  const nearest = tracks
    .filter((track) => isFree(layers, layer, track))
    .toSorted((a, b) => Math.abs(a - own) - Math.abs(b - own) || b - a)
    .at(0)
  return nearest === undefined || nearest === layer.tr ? layer : { ...layer, tr: nearest }
}

const isFree = (layers: Layers, layer: OverlayLayer, track: number) =>
  !layers.some(
    (other) => other.id !== layer.id && trackOf(other) === track && overlaps(other, layer),
  )

const overlaps = (a: OverlayLayer, b: OverlayLayer) => a.start < b.end && b.start < a.end

/** Returns the document with a changed layer. */
export const withLayer = (doc: EditorDocument, layer: OverlayLayer): EditorDocument => ({
  ...doc,
  layers: sortedByTrack(doc.layers.map((other) => (other.id === layer.id ? layer : other))),
})

/** Moves a layer in front of the next one that shows at the same time, or behind the one below. */
export function reordered(layers: Layers, id: string, way: 1 | -1): Layers {
  const from = layers.findIndex((layer) => layer.id === id)
  const to = neighbourOf(layers, from, way)
  const layer = layers[from]
  if (!layer || to < 0) return layers
  return sortedByTrack(trackedByOrder(layers.toSpliced(from, 1).toSpliced(to, 0, layer)))
}

/** Whether a layer is already at the front or back among the layers that show at the same time. */
export const isOutermost = (layers: Layers, id: string, way: 1 | -1) =>
  neighbourOf(
    layers,
    layers.findIndex((layer) => layer.id === id),
    way,
  ) < 0

function neighbourOf(layers: Layers, from: number, way: 1 | -1) {
  const layer = layers[from]
  if (!layer) return -1
  const isInTheWay = (other: OverlayLayer, at: number) =>
    (at - from) * way > 0 && overlaps(other, layer)
  return way > 0 ? layers.findIndex(isInTheWay) : layers.findLastIndex(isInTheWay)
}
