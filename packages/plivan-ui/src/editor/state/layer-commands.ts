import { SAME } from '../../kit/player/clips.ts'
import type { LivePlayer } from '../../kit/player/live-player.ts'
import { clamp } from '../../lib/clamp.ts'
import { catalogueEntry } from '../../overlays/entry/catalogue.ts'
import { drawingOf } from '../../overlays/entry/drawing.ts'
import type { DesignWordKey, DesignWords, OverlayLayer } from '../../overlays/entry/layer.ts'
import { barDragged, seekTimeForLayer } from '../document/bars.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { SHORTEST } from '../document/times.ts'
import { reordered, settled, withLayer } from '../document/tracks.ts'
import { type BackgroundLightness, fitColours, refitColours } from '../layers/fit-colours.ts'
import { type MeasuredSize, withWords } from '../layers/size-layer.ts'
import type { EditorStore } from './editor-store.ts'

interface LayerCommandOptions {
  editor: EditorStore
  player: LivePlayer | null
  /** The length of the film in seconds. */
  duration: number
  /** Measures a look with the given words. */
  measure: (item: string, words: DesignWords) => MeasuredSize | null
  ground: BackgroundLightness
}

export type LayerCommands = ReturnType<typeof layerCommands>

/** The commands of the overlay panel. All of them act on the selected overlay. */
export function layerCommands({ editor, player, duration, measure, ground }: LayerCommandOptions) {
  const selectedLayer = () => {
    const { doc, selected } = editor.now()
    return selected?.kind === 'layer' ? doc.layers.find(({ id }) => id === selected.id) : undefined
  }

  /** `merge` names the gesture that a change belongs to. */
  function change(layer: OverlayLayer, counts: string, merge?: string) {
    editor.change({ change: (doc) => withLayer(doc, refitColours(layer, ground)), counts, merge })
  }

  function word(slot: DesignWordKey, text: string) {
    const layer = selectedLayer()
    if (!layer || !('k1' in layer)) return
    const words = { ...layer.words, [slot]: text }
    const gesture = `word:${layer.id}:${slot}`
    // A look is not drawn while a word that it needs is empty. It keeps its size until that word is
    // typed.
    const isDrawn = drawingOf({ ...layer, words }, duration) !== null
    const size = isDrawn ? measure(layer.item, words) : null
    const next = withWords(layer, words, size, scaleBefore(layer, gesture))
    change(next, 'words', gesture)
    look()
  }

  /**
   * The scale before the typing began, so that a long intermediate text does not shrink the layer
   * for good.
   */
  function scaleBefore({ id }: OverlayLayer, gesture: string) {
    const { going, past } = editor.now()
    const before = going === gesture && past.at(-1)?.doc.layers.find((layer) => layer.id === id)
    return before && 's' in before ? before.s : undefined
  }

  function colour(role: 'k1' | 'k2', hex: string, live = false) {
    const layer = selectedLayer()
    if (!layer || !('k1' in layer)) return
    const merge = live ? `${role}:${layer.id}` : undefined
    // Does not use `change`, which may adapt the colours to the video behind the overlay.
    const chosen = { ...layer, [role]: hex }
    editor.change({ change: (doc) => withLayer(doc, chosen), counts: 'colour', merge })
  }

  function ownColours() {
    const layer = selectedLayer()
    const entry = layer && catalogueEntry(layer.item)
    if (!entry) return
    change(fitColours({ ...layer, k1: entry.k1.hex, k2: entry.k2.hex }, ground), 'colour')
  }

  /** Sets the start or end of the overlay. Returns false if too little of it would be left. */
  function time(edge: 'start' | 'end', seconds: number, stepped: boolean) {
    const layer = selectedLayer()
    if (!layer) return true
    const typed = clamp(seconds, 0, duration)
    const left = edge === 'start' ? layer.end - typed : typed - layer.start
    if (left < SHORTEST - SAME) return false
    const next = barDragged(layer, edge, seconds - layer[edge], duration)
    const merge = stepped ? `time:${layer.id}:${edge}` : undefined
    change(settled(editor.now().doc.layers, next), 'time', merge)
    return true
  }

  const reorder = (way: 1 | -1) => () => {
    const id = selectedLayer()?.id
    if (id === undefined) return
    const move = (doc: EditorDocument) => ({ ...doc, layers: reordered(doc.layers, id, way) })
    editor.change({ change: move, counts: 'order' })
  }

  /** Moves the playhead to where the overlay is fully visible, unless it already is. */
  function look() {
    const layer = selectedLayer()
    const moment = player && layer ? seekTimeForLayer(layer, player.time) : null
    if (moment !== null) player?.seek(moment)
  }

  return { word, colour, ownColours, time, change, forward: reorder(1), back: reorder(-1), look }
}
