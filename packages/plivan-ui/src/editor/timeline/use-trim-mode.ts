import { useState } from 'react'
import type { LivePlayer } from '../../kit/player/live-player.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import type { EditorStore } from '../state/editor-store.ts'
import { partUnder } from '../state/part-under.ts'
import type { Selection } from '../state/selection.ts'

interface TrimModeOptions {
  doc: EditorDocument
  selected: Selection | null
  editor: EditorStore
  player: LivePlayer | null
}

/** Makes the grips of the selected part easier to grab. Other parts show no grips. */
export function useTrimMode({ doc, selected, editor, player }: TrimModeOptions) {
  const [last, setLast] = useState<string | null>(null)
  const trimming = selected?.kind === 'clip' && selected.id === last ? last : null

  function toggleTrimming() {
    if (trimming !== null) return setLast(null)
    const part = selected?.kind === 'clip' ? selected : partUnder(doc, player?.time ?? 0)
    if (!part) return
    editor.select(part)
    setLast(part.id)
  }

  return { trimming, toggleTrimming }
}
