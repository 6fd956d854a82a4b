import { useCallback, useState } from 'react'
import { useMountedRef } from '../kit/watch/mounted-ref.ts'
import { CANVAS } from '../overlays/entry/crop.ts'
import type { OverlayLayer } from '../overlays/entry/layer.ts'
import { useMeasurer } from './catalogue/use-measurer.tsx'
import { withLayer } from './document/tracks.ts'
import { refitColours } from './layers/fit-colours.ts'
import { landingArea } from './layers/landing-area.ts'
import { NO_GUIDES } from './layers/move-layer.ts'
import type { ReadRequest } from './read-request.ts'
import { useBackgroundLightness } from './stage/use-background-lightness.ts'
import { type LayerDraft, useStageGestures } from './stage/use-stage-gestures.ts'
import { addCommands } from './state/add-commands.ts'
import { editCommands } from './state/edit-commands.ts'
import { layerCommands } from './state/layer-commands.ts'
import { useSellerWords } from './state/seller-words.ts'
import type { EditedItem } from './state/unsaved-edits.ts'
import { pictureStrip } from './timeline/picture-strip.ts'
import { useFilmstripSprite } from './timeline/use-filmstrip-sprite.ts'
import type { Tool } from './tool-rail.tsx'
import { useDocument } from './use-document.ts'

interface SessionOptions extends Pick<ReadRequest, 'layers' | 'edits' | 'script'> {
  edited: EditedItem
  src: string
  media: 'video' | 'image'
  /** The slug of the product that the video is for. */
  productId: string | null
}

export type EditorSession = ReturnType<typeof useSession>

/** One visit to the editor: the document, the selection, the open tool and all commands. */
export function useSession(options: SessionOptions) {
  const { edited, src, media, productId, layers, edits, script } = options
  const isPicture = media === 'image'
  const document = useDocument({ edited, src, isPicture, layers, edits })
  const { editor, state, live, fullPicture, isReady, animates } = document
  const { doc, selected } = state
  const { player, sourceDuration, duration } = live

  const [tool, setTool] = useState<Tool | null>(null)
  const isCropping = tool === 'crop'
  /**
   * Shows the fields of the selection. Returns true in a narrow window, where they replace the open
   * tool.
   */
  function showFields() {
    const isNarrow = matchMedia('(width < 960px)').matches
    if (isNarrow) setTool(null)
    return isNarrow
  }
  const words = useSellerWords(productId)
  const { measurer, host: measuringPlace } = useMeasurer()
  const filmstrip = useFilmstripSprite(isPicture ? null : src, sourceDuration)
  const [drafted, setDrafted] = useState<OverlayLayer | null>(null)
  /** The panel in which a message says that the video has no room for more overlays. */
  const [refused, setRefused] = useState<'catalogue' | 'order' | null>(null)
  /** Whether a picture for the video is being uploaded. */
  const [isUploading, setUploading] = useState(false)
  const isShown = useMountedRef()

  /** The part of the canvas that the source covers. */
  const frame = fullPicture ?? CANVAS
  const strip = fullPicture ? pictureStrip(src, fullPicture) : filmstrip
  const ground = useBackgroundLightness({ strip, frame, clips: doc.clips, sourceDuration })

  const edit = editCommands({ editor, player, sourceDuration, isPicture, animates })
  const area = landingArea(doc.crop)
  const onFull = () => setRefused('catalogue')
  const measure = measurer ? measurer.measure : () => null
  const shared = { editor, player, measure, ground }
  const add = addCommands({ ...shared, isPicture, words, area, onFull, isShown })
  async function upload(file: File) {
    setUploading(true)
    await add.uploadPicture(file)
    setUploading(false)
  }
  const layer = layerCommands({ ...shared, duration })

  const selectedId = selected?.kind === 'layer' ? selected.id : null
  const gestures = useStageGestures({
    layers: doc.layers,
    selectedId,
    enabled: isReady && !isCropping,
    time: () => player?.time ?? 0,
    onSelect: (id) => editor.select(id === null ? null : { kind: 'layer', id }),
    onCommit: (moved, how) =>
      editor.change({ change: (now) => withLayer(now, refitColours(moved, ground)), counts: how }),
  })
  const draft: LayerDraft | null =
    gestures.draft ?? (drafted && { layer: drafted, guides: NO_GUIDES })

  return {
    ...document,
    isPicture,
    script,
    frame,
    strip,
    words,
    measurer,
    measuringPlace,
    commands: { edit, add, layer },
    selectedId,
    gestures,
    draft,
    setDraft: useCallback((next: OverlayLayer | null) => setDrafted(next), []),
    tool,
    setTool,
    showFields,
    isCropping,
    refused,
    setRefused,
    isUploading,
    upload,
  }
}
