import { useEffectEvent, useLayoutEffect, useState } from 'react'
import { cropFor } from '../overlays/entry/crop.ts'
import { motionOf, isStill } from '../overlays/entry/motion.ts'
import { pictureFrame } from '../overlays/entry/picture-frame.ts'
import { type EditorDocument, readDocument } from './document/editor-document.ts'
import type { ReadRequest } from './read-request.ts'
import { type EditorState, isChanged } from './state/editor-state.ts'
import { createEditorStore, useEditorState } from './state/editor-store.ts'
import { type EditedItem, forgetEdits, keepEdits, unsavedEdits } from './state/unsaved-edits.ts'
import { usePlayback } from './use-playback.ts'

interface DocumentOptions extends Pick<ReadRequest, 'layers' | 'edits'> {
  edited: EditedItem
  src: string
  /** True for a still picture, false for a video. */
  isPicture: boolean
}

const NOTHING_YET = readDocument([], null, 0)

/** The edited document and its player. The document opens once the length of the file is known. */
export function useDocument({ edited, src, isPicture, layers, edits }: DocumentOptions) {
  const [editor] = useState(() => createEditorStore(NOTHING_YET))
  const state = useEditorState(editor)
  const { doc } = state
  const { live, picture } = usePlayback({ src, isPicture, clips: doc.clips })
  const { sourceDuration, size } = live
  /** The crop that shows all of a picture. */
  const fullPicture = isPicture && size ? pictureFrame(size.width, size.height) : null

  const open = useEffectEvent(() => {
    const read = readDocument(layers, edits, sourceDuration)
    // A picture keeps its own shape unless another one is chosen.
    const crop = read.crop ?? (fullPicture && cropFor('free', null, fullPicture))
    const opened = { ...read, crop }
    const unsaved = unsavedEdits(edited, opened)
    editor.open(opened)
    if (!unsaved) return
    editor.change({ change: () => unsaved })
    // Stores the edits again under this version, as they may have been made on another one.
    keepEdits(edited, editor.now())
  })
  const keep = useEffectEvent((now: EditorState) => keepEdits(edited, now))
  const isKnown = sourceDuration > 0
  // A layout effect, because the timeline would otherwise appear without its parts for a moment.
  useLayoutEffect(() => {
    if (!isKnown) return
    open()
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
    forget: () => forgetEdits(edited.id),
    animates: isPicture && animates(doc, live.duration),
  }
}

/** Whether an overlay on a picture is animated, which turns the picture into a film. */
const animates = ({ layers }: EditorDocument, duration: number) =>
  layers.some((layer) => {
    if (isStill(layer)) return false
    const { entrance, endless } = motionOf(layer, duration)
    return endless || entrance > 0
  })
