import type { LibraryTextEdits } from '@plivan/contract/records/library-text.ts'
import { clipsDuration } from '../../kit/player/clips.ts'
import { editsOf } from '../document/read-edits.ts'
import { layerOf, trackOf } from '../document/read-layer.ts'
import { DesignProblem, isRecord, refuse } from '../document/read-values.ts'
import { DESIGN_DURATION_MAX, DESIGN_LAYERS_MAX, TIME_TOLERANCE } from './design-limits.ts'
import type { OverlayLayer } from './layer.ts'

/** `problem` is a complete sentence for the operator. */
interface Refusal {
  ok: false
  problem: string
}

interface CheckedDesign {
  ok: true
  layers: OverlayLayer[]
}

interface CheckedDocument extends CheckedDesign {
  /** Null if the video is neither cut nor cropped and has no captions. */
  edits: LibraryTextEdits | null
  /** The length of the finished video. */
  duration: number
}

const LAYERS_WANTED = 'The design must be a list of overlays.'
const LENGTH_WANTED = `The video's length must be a number of seconds up to ${DESIGN_DURATION_MAX}.`

/** Reads the layers of a video of this length, or returns the problem with them. */
export const checkDesign = (layers: unknown, duration: number): CheckedDesign | Refusal =>
  refusalOr(() => ({ ok: true, layers: layersOf(layers, duration) }))

/** Reads a whole document. The length of its source video may be unknown. */
export const checkDocument = (
  document: unknown,
  sourceDuration?: number | null,
): CheckedDocument | Refusal => refusalOr(() => documentOf(document, sourceDuration ?? null))

function refusalOr<Answer>(read: () => Answer): Answer | Refusal {
  try {
    return read()
  } catch (error) {
    if (error instanceof DesignProblem) return { ok: false, problem: error.message }
    throw error
  }
}

function documentOf(document: unknown, sourceDuration: number | null): CheckedDocument {
  if (sourceDuration !== null) expectLength(sourceDuration)
  if (!isRecord(document)) {
    return refuse('The document must be an object with the overlays and the edits.')
  }
  if (!Array.isArray(document.layers)) return refuse(LAYERS_WANTED)
  const given: unknown[] = document.layers
  const edits =
    document.edits == null ? wholeVideo(sourceDuration) : editsOf(document.edits, sourceDuration)
  const duration = clipsDuration(edits.clips)
  const isUnchanged = isWhole(edits, sourceDuration)
  if (!given.length && isUnchanged) {
    return refuse('Add an overlay, or cut, crop or caption the video, before saving.')
  }
  const layers = given.length ? layersOf(given, duration) : []
  return {
    ok: true,
    layers: layers
      .map((layer, index) => {
        const tr = trackOf(given[index], index, layer.item)
        return tr === undefined ? layer : { ...layer, tr }
      })
      .toSorted((a, b) => (a.tr ?? 0) - (b.tr ?? 0)),
    edits: isUnchanged ? null : edits,
    duration,
  }
}

function layersOf(layers: unknown, duration: number) {
  expectLength(duration)
  if (!Array.isArray(layers)) return refuse(LAYERS_WANTED)
  if (!layers.length) return refuse('Add at least one overlay before saving.')
  if (layers.length > DESIGN_LAYERS_MAX) {
    return refuse(
      `A video takes at most ${DESIGN_LAYERS_MAX} overlays; this design has ${layers.length}.`,
    )
  }
  const ids = new Set<string>()
  return layers.map((layer, index) => layerOf(layer, index, duration, ids))
}

function expectLength(duration: number) {
  if (!(duration > 0 && duration <= DESIGN_DURATION_MAX)) refuse(LENGTH_WANTED)
}

const wholeVideo = (sourceDuration: number | null): LibraryTextEdits => ({
  clips: [{ id: 'c0', in: 0, out: sourceDuration ?? refuse(LENGTH_WANTED) }],
  caps: null,
  crop: null,
})

function isWhole({ clips, caps, crop }: LibraryTextEdits, sourceDuration: number | null) {
  const [clip, second] = clips
  return (
    sourceDuration !== null &&
    clip?.in === 0 &&
    Math.abs(clip.out - sourceDuration) <= TIME_TOLERANCE &&
    !second &&
    !caps &&
    !crop
  )
}
