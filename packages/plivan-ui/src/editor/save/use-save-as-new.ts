import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useRef, useState } from 'react'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { type EventProperties, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { useStillShown } from '../../kit/watch/still-shown.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import type { EditorStore } from '../state/editor-store.ts'
import { saveCheck } from './save-check.ts'
import { savedDocumentFacts } from './save-facts.ts'

interface SaveAsNew {
  /** The Library item whose text version this becomes. */
  assetId: string
  /** The version of it that the stage shows. A colleague may have changed the item since. */
  version: number | null
  editor: EditorStore
  sourceDuration: number
  suggested: string
  /** The crop that shows a whole still picture; null for a video. */
  fullPicture: Box | null
  /** What every report of this visit says. */
  session: () => EventProperties
  onSaved: (item: LibraryItem) => void
}

/** Saves the document as a new item of the Library. */
export function useSaveAsNew(options: SaveAsNew) {
  const { assetId, version, editor, sourceDuration, suggested, fullPicture, session, onSaved } =
    options
  const [phase, setPhase] = useState<'idle' | 'asking' | 'saving'>('idle')
  const [error, setError] = useState<string | null>(null)
  /** Stops a second press in the same moment. After a success the editor leaves. */
  const underWay = useRef(false)
  /** What was sent without an answer. */
  const unanswered = useRef<string>(null)
  const isShown = useStillShown()

  const check = () => saveCheck(editor.now().doc, sourceDuration, fullPicture)

  function report(result: 'cancelled' | 'succeeded' | 'failed', name?: string) {
    track('editor_saved', {
      result,
      name_changed: name === undefined ? undefined : name !== suggested,
      ...session(),
      ...savedDocumentFacts(editor.now().doc, sourceDuration, fullPicture),
    })
  }

  function ask() {
    const checked = check()
    if (!checked.ok) {
      const layerId = 'layerId' in checked && checked.layerId
      if (layerId) editor.select({ kind: 'layer', id: layerId })
      return showFailure(checked.problem, 'text_editor_save_check')
    }
    setError(null)
    setPhase('asking')
  }

  function cancel() {
    if (phase !== 'asking' || underWay.current) return
    setPhase('idle')
    report('cancelled')
  }

  async function confirm(typed: string) {
    if (underWay.current) return
    const checked = check()
    if (!checked.ok) return setError(checked.problem)
    underWay.current = true
    setPhase('saving')
    setError(null)
    const name = typed.trim() || suggested
    const { duration, edits } = checked
    const layers = checked.layers.map((layer) => ({ ...layer }))
    const body = { name, layers, duration, ...(edits && { edits }), fromVersion: version }
    const sent = JSON.stringify(body)
    try {
      const isAgain = sent === unanswered.current
      const made = isAgain ? await api.library.findTextVersion(assetId, body) : undefined
      const item = made ?? (await api.library.createTextVersion(assetId, body))
      report('succeeded', name)
      if (isShown.current) onSaved(item)
    } catch (failure) {
      underWay.current = false
      if (isUnanswered(failure)) unanswered.current = sent
      setError(isUnanswered(failure) ? TEXT_EDITOR_COPY.save.unanswered : errorMessage(failure))
      setPhase('asking')
      report('failed', name)
    }
  }

  return { open: phase !== 'idle', busy: phase === 'saving', error, ask, cancel, confirm }
}
