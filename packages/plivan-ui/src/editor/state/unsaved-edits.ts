import { LibraryTextEditsSchema } from '@plivan/contract/records/library-text.ts'
import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import { clipsDuration, thousandths } from '../../kit/player/clips.ts'
import { clamp } from '../../lib/clamp.ts'
import { readLayers } from '../../library/entry/read-layers.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import type { Bar } from '../document/bars.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { layerBox } from '../layers/layer-box.ts'
import { movedBy } from '../layers/move-layer.ts'
import { type EditorState, isChanged } from './editor-state.ts'

/** The item that is open in the editor. */
export interface EditedItem {
  /** The Library item that the text belongs to: the video itself, or a version of it that has text. */
  id: string
  /** The video or picture that the text lies on. */
  assetId: string
  /** The version of that video or picture; null if unknown. */
  version: number | null
}

interface Edits {
  /** The version that the edits were made on. Older edits have none. */
  version?: number | null | undefined
  /** The document before the edits, as JSON. */
  opened: string
  doc: EditorDocument
}

/**
 * The key of edits that wait for a matching document to be opened. A video and all texts on it used
 * to share one key, so these edits may belong to any of them.
 */
const olderPlace = (assetId: string) => `${assetId} before`

/** Above this number, the least recently changed edits are dropped. */
const KEPT_MAX = 20

/**
 * Unsaved edits by the id of the item that the text belongs to. They survive a new sign-in and a
 * closed or reloaded window.
 */
const useUnsaved = create<Readonly<Record<string, Edits>>>(() => ({}))
onUserLeft(() => useUnsaved.setState({}, true))

const { clips, caps, crop } = LibraryTextEditsSchema.shape
const DocumentSchema = z.object({ clips, layers: z.unknown().transform(readLayers), caps, crop })
const EditsSchema = z.object({
  version: z.number().nullish(),
  opened: z.string(),
  doc: DocumentSchema,
})

keepUnsent(useUnsaved, {
  name: 'edits',
  schema: z.record(z.string(), EditsSchema),
  written: (unsaved) => (Object.keys(unsaved).length > 0 ? unsaved : null),
  putBack: (unsaved) =>
    Object.fromEntries(
      Object.entries(unsaved).map(([id, edits]) =>
        edits.version === undefined ? [olderPlace(id), { ...edits, version: null }] : [id, edits],
      ),
    ),
})

/** The version that unsaved edits were made on. The video may have changed since. */
export const versionOfEdits = (id: string) => useUnsaved.getState()[id]?.version ?? null

/**
 * The unsaved edits for a document that has just been opened, or null. Texts are carried over to
 * another version of the same video. All other edits fit only the document on which they were made.
 */
export function unsavedEdits({ id, assetId, version }: EditedItem, opened: EditorDocument) {
  const place = olderPlace(assetId)
  const { [id]: own, [place]: older } = useUnsaved.getState()
  const text = JSON.stringify(opened)
  if (own?.opened === text) return own.doc
  if (older?.opened === text) {
    // Edits of another version are kept until that one is opened.
    put(place, own ?? null)
    put(id, older)
    return older.doc
  }
  if (!own?.version || !version || own.version === version) return null
  const moved = movedTo(opened, own.doc)
  const movedText = JSON.stringify(moved)
  const isLeft = [own.doc.clips, own.doc.crop]
    .map((part) => JSON.stringify(part))
    .some((part) => !own.opened.includes(part) && !movedText.includes(part))
  if (isLeft) {
    // A cut or a crop fits only one version, so the edits are kept for that version.
    forgetEdits(id)
    put(place, own)
  }
  return movedText === text ? null : moved
}

/** Scales the times of texts to the new length, and keeps the texts inside a new shape. */
function movedTo(opened: EditorDocument, { clips, layers, caps, crop }: EditorDocument) {
  const share = clipsDuration(opened.clips) / clipsDuration(clips)
  const timed = <Kept extends Bar>(bar: Kept): Kept => ({
    ...bar,
    start: thousandths(bar.start * share),
    end: thousandths(bar.end * share),
  })
  const isOtherShape = JSON.stringify(crop) !== JSON.stringify(opened.crop)
  return {
    ...opened,
    layers: layers.map(timed).map((layer) => (isOtherShape ? inside(layer, opened.crop) : layer)),
    caps: caps && { ...caps, lines: caps.lines.map(timed) },
    crop: opened.crop ?? crop,
  }
}

function inside(layer: OverlayLayer, crop: EditorDocument['crop']) {
  if (!crop) return layer
  const { x, y, w, h } = layerBox(layer)
  const toX = clamp(x, crop.x, crop.x + crop.w - w)
  return movedBy(layer, toX - x, clamp(y, crop.y, crop.y + crop.h - h) - y)
}

export const keepEdits = ({ id, version }: EditedItem, state: EditorState) =>
  put(
    id,
    isChanged(state) ? { version, opened: JSON.stringify(state.opened), doc: state.doc } : null,
  )

export const forgetEdits = (id: string) => put(id, null)

function put(id: string, edits: Edits | null) {
  const others = Object.entries(useUnsaved.getState()).filter(([other]) => other !== id)
  const unsaved = edits ? [...others, [id, edits] as const] : others
  useUnsaved.setState(Object.fromEntries(unsaved.slice(-KEPT_MAX)), true)
}
