import { useEffect, useEffectEvent, useState } from 'react'
import { createUnsent } from '../core/storage/unsent.ts'
import { cropFor } from '../overlays/entry/crop.ts'
import { motionOf, isStill } from '../overlays/entry/motion.ts'
import { pictureFrame } from '../overlays/entry/picture-frame.ts'
import { type EditorDocument, readDocument } from './document/editor-document.ts'
import type { ReadRequest } from './read-request.ts'
import { isChanged } from './state/editor-state.ts'
import { createEditorStore, useEditorState } from './state/editor-store.ts'
import { usePlayback } from './use-playback.ts'

/** By the id of what is edited. Whoever has to sign in again meanwhile goes on with it. */
const useUnsaved = createUnsent<EditorDocument | null>(null)

interface DocumentOptions extends Pick<ReadRequest, 'layers' | 'edits'> {
  assetId: string
  src: string
  /** A still picture is edited. */
  isPicture: boolean
}

const NOTHING_YET = readDocument([], null, 0)

/** What is edited, and its player. The document opens when the length of the file is known. */
export function useDocument({ assetId, src, isPicture, layers, edits }: DocumentOptions) {
  const [editor] = useState(() => createEditorStore(NOTHING_YET))
  const state = useEditorState(editor)
  const { doc } = state
  const { live, picture } = usePlayback({ src, isPicture, clips: doc.clips })
  const { sourceDuration, size } = live
  /** The crop that shows all of a picture. */
  const fullPicture = isPicture && size ? pictureFrame(size.width, size.height) : null

  const [unsaved, keepUnsaved] = useUnsaved(assetId)

  const open = useEffectEvent(() => {
    const read = readDocument(layers, edits, sourceDuration)
    // A picture keeps its own shape unless another one is chosen.
    const crop = read.crop ?? (fullPicture && cropFor('free', null, fullPicture))
    editor.open({ ...read, crop })
    if (unsaved) editor.change({ change: () => unsaved })
  })
  const keep = useEffectEvent((now: typeof state) =>
    keepUnsaved(() => (isChanged(now) ? now.doc : null)),
  )
  const isKnown = sourceDuration > 0
  useEffect(() => {
    if (!isKnown) return
    open()
    keep(editor.now())
    return editor.store.subscribe((now, before) => {
      if (now.doc !== before.doc) keep(now)
    })
  }, [editor, isKnown])

  return {
    editor,
    state,
    live,
    picture,
    fullPicture,
    isReady: doc !== NOTHING_YET && !live.failed,
    isChanged: isChanged(state),
    /** It was saved, or the operator does not want it. */
    forget: () => keepUnsaved(() => null),
    animates: isPicture && animates(doc, live.duration),
  }
}

/** Whether something on a picture moves, which makes a film of it. */
const animates = ({ layers }: EditorDocument, duration: number) =>
  layers.some((layer) => {
    if (isStill(layer)) return false
    const { entrance, endless } = motionOf(layer, duration)
    return endless || entrance > 0
  })
